import jsep from 'jsep'

/*
 * Expressions that operators write into topics, such as `price > 100 && !sold`. They read the given record and nothing
 * else: no code runs, and only what the record itself holds can be reached.
 */

/** Longer expressions are refused, which limits the work of reading them. */
const MAX_LENGTH = 1000

type Operator = (left: never, right: never) => unknown

const binary: Record<string, Operator | undefined> = {
  // services write numbers as texts too
  '==': (left, right) => left == right,
  '!=': (left, right) => left != right,
  '===': (left, right) => left === right,
  '!==': (left, right) => left !== right,
  '<': (left, right) => left < right,
  '>': (left, right) => left > right,
  '<=': (left, right) => left <= right,
  '>=': (left, right) => left >= right,
  '+': (left, right) => left + right,
  '-': (left, right) => left - right,
  '*': (left, right) => left * right,
  '/': (left, right) => left / right,
  '%': (left, right) => left % right,
}
const unary: Record<string, ((value: never) => unknown) | undefined> = {
  '!': value => !value,
  '-': value => -value,
  '+': value => +value,
}

/** A field of the record itself, never one that all records inherit. */
const fieldOf = (record: unknown, name: unknown): unknown =>
  record != null && Object.hasOwn(Object(record), name as string) ? (record as never)[name as never] : undefined

function valueOf(tree: jsep.Expression, item: unknown): unknown {
  const node = tree as jsep.CoreExpression
  const value = (part: jsep.Expression) => valueOf(part, item)
  switch (node.type) {
    case 'Literal':
      return node.value
    case 'Identifier':
      return fieldOf(item, node.name)
    case 'MemberExpression':
      return fieldOf(value(node.object), node.computed ? value(node.property) : node.property.name)
    case 'ConditionalExpression':
      return value(value(node.test) ? node.consequent : node.alternate)
    case 'UnaryExpression': {
      const operator = unary[node.operator]
      if (operator) return operator(value(node.argument) as never)
      break
    }
    case 'BinaryExpression': {
      const { operator: sign, left, right } = node
      if (sign === '&&') return value(left) && value(right)
      if (sign === '||') return value(left) || value(right)
      if (sign === '??') return value(left) ?? value(right)
      const operator = binary[sign]
      if (operator) return operator(value(left) as never, value(right) as never)
    }
  }
  throw new SyntaxError(`Not allowed in an expression: ${node.type}`)
}

const trees = new Map<string, jsep.Expression>()

function read(expression: string) {
  if (expression.length > MAX_LENGTH) throw new SyntaxError('The expression is too long')
  const tree = trees.get(expression) ?? jsep(expression)
  trees.set(expression, tree)
  return tree
}

/** The value of an expression over a record. Throws when it is not one. */
export const evalEx = (expression: string, item: unknown) => valueOf(read(expression), item)
