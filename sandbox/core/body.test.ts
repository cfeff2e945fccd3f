// @vitest-environment node
import { expect, it } from 'vitest'
import { readFields } from './body'

const form = 'application/x-www-form-urlencoded'

it.each([
  [form, 'a=1&b=%E7%8C%AB', { a: '1', b: '猫' }],
  [
    form,
    'goods[12][score]=5&goods[12][pics][0]=x&goods[12][pics][1]=y',
    { goods: { 12: { score: '5', pics: ['x', 'y'] } } },
  ],
  [form, 'ids[]=3&ids[]=4&rows[0][id]=1&rows[1][id]=2', { ids: ['3', '4'], rows: [{ id: '1' }, { id: '2' }] }],
  ['application/json;charset:utf-8', '{"a":[1,{"b":null}]}', { a: [1, { b: null }] }],
  ['', '', {}],
])('reads %s %s', async (type, text, fields) => {
  expect(await readFields(type, Buffer.from(text))).toEqual(fields)
})

it('keeps field names away from what all records inherit', async () => {
  await readFields(form, Buffer.from('__proto__[admin]=1&constructor[prototype][admin]=1'))
  expect(({} as { admin?: string }).admin).toBeUndefined()
})
