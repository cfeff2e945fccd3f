import { describe, expect, it } from 'vitest'
import { evalEx } from './evaluate'
import { complie, findEx, getBooleanVal, template } from './template'

const cat = { name: '糯米', age: 3, tags: ['乖', '"橘"\n\\'], owner: { name: '林' }, none: null, price: '9.9' }

describe('expressions', () => {
  it.each<[string, unknown]>([
    ['name', '糯米'],
    [' owner.name ', '林'],
    ['tags[age - 3]', '乖'],
    ['owner["name"] + age * 2', '林6'],
    ['age > 2 && !none ? "大" : "小"', '大'],
    ['none ?? price', '9.9'],
    ['age == "3"', true],
    ['tags.length', 2],
    ['missing.deep.field', undefined],
    ['none.field', undefined],
  ])('%s', (text, value) => expect(evalEx(text, cat)).toEqual(value))

  it.each([
    'constructor',
    'owner.constructor',
    'owner["__proto__"]',
    'name["constructor"]["constructor"]',
    'tags.map',
    'window',
    'globalThis',
    'toString',
    'age.constructor',
  ])('%s reaches nothing that the record does not hold', text => expect(evalEx(text, cat)).toBeUndefined())

  it.each([
    'name.constructor("x")()',
    'age = 4',
    'age++',
    '(() => 1)()',
    'new Date',
    'this',
    'name; age',
    '`${name}`',
    '[1, 2]',
    '1 +',
    '',
    '('.repeat(900),
    '1+'.repeat(5000) + '1',
  ])('%.30s is refused', text => expect(() => evalEx(text, cat)).toThrow())
})

describe('texts', () => {
  it('finds what stands between the marks', () => {
    expect(findEx('a<%= x %>b<%=\ny%>c<%= z')).toEqual([
      { expression: '<%= x %>', content: ' x ' },
      { expression: '<%=\ny%>', content: '\ny' },
    ])
    expect(findEx('<%=%>')).toEqual([])
    // no end to look for again and again
    expect(findEx('<%='.repeat(200_000))).toEqual([])
  })

  it('puts values in their place and leaves them alone there', () => {
    expect(template('<%=name%>和<%=name%>，<%=age%>岁<%=none%>', cat)).toBe('糯米和糯米，3岁')
    expect(template('<%=a%><%=b%>', { a: '$&<%=b%>', b: '2' })).toBe('$&<%=b%>2')
    expect(template('没有 %> 标记', cat)).toBe('没有 %> 标记')
  })

  it('judges by the first expression', () => {
    expect(getBooleanVal('<%= age > 5 %><%= true %>', cat)).toBe(false)
    expect(getBooleanVal('<%= age %>', cat)).toBe(true)
    expect(getBooleanVal('true', cat)).toBe(false)
  })

  it('fills a configuration without changing its form', () => {
    const widget = {
      compName: 'MpText',
      hidden: false,
      attributes: { text: '<%= tags[1] %>', count: 2, link: null },
      children: [{ compName: 'MpImage', attributes: { src: '/<%= owner["name"] %>.png' } }],
    }
    expect(complie(widget, cat)).toEqual({
      ...widget,
      attributes: { text: '"橘"\n\\', count: 2, link: null },
      children: [{ compName: 'MpImage', attributes: { src: '/林.png' } }],
    })
  })
})
