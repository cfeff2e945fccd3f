import { expect, test } from 'vitest'
import { decoded, maskPhone, readableAddress, sceneFields, sceneOf, searchWord, sliceText, underline } from './text'

test('keys turn into snake case at every depth, values stay', () => {
  const birthday = new Date(0)
  const form = { petName: 'Mimi', PetKind: 1, birthday, weightList: [{ recordDate: 'aB', tagIds: ['xY'] }], note: null }
  expect(underline(form)).toEqual({
    pet_name: 'Mimi',
    pet_kind: 1,
    birthday,
    weight_list: [{ record_date: 'aB', tag_ids: ['xY'] }],
    note: null,
  })
  expect(underline('petName')).toBe('petName')
})

test('a long text is cut between characters', () => {
  expect(sliceText('一二三四五六七八九十百千')).toBe('一二三四五六七八九十...')
  expect(sliceText('一二三', 3)).toBe('一二三')
  expect(sliceText('一🐱三四', 2)).toBe('一🐱...')
  expect(sliceText(null)).toBe(null)
})

test.each([
  ['猫🐱粮', '猫粮'],
  ['👨‍👩‍👧家庭', '家庭'],
  ['1️⃣号 100%', '号 100%'],
  ['疫苗　驱虫®', '疫苗驱虫'],
  ['85g×12（罐）-A', '85g×12（罐）-A'],
  ['Ⅱ期②栋3−501', 'Ⅱ期②栋3−501'],
])('a search for "%s" asks for "%s"', (typed, word) => expect(searchWord(typed)).toBe(word))

test.each([
  [['北京市 北京市 朝阳区', undefined, '花坞北里8号'], '北京市 朝阳区 花坞北里8号'],
  [['上海 上海市 徐汇区'], '上海市 徐汇区'],
  [['重庆市重庆市渝中区'], '重庆市渝中区'],
  [['天津市 和平区'], '天津市 和平区'],
  [['吉林省 吉林市 船营区', '北京路 北京市场'], '吉林省 吉林市 船营区 北京路 北京市场'],
  [[undefined, ''], ''],
])('the address %j reads "%s"', (parts, text) => expect(readableAddress(...parts)).toBe(text))

test('a badly encoded value stays, unless it is of no use', () => {
  expect([decoded('%E7%8C%AB'), decoded('减 50%'), decoded(undefined)]).toEqual(['猫', '减 50%', ''])
  expect(decoded('%E4%A', '')).toBe('')
})

test.each<[string | undefined, string[]]>([
  ['1001%2C77', ['1001', '77']],
  ['FC01%26%2688', ['FC01', '', '88']],
  ['%26FC01%2688', ['', 'FC01', '88']],
  [encodeURIComponent(encodeURIComponent('12;sid;m')), ['12', 'sid', 'm']],
  ['D2024', ['D2024']],
  ['%E4%A', []],
  [undefined, []],
])('the code %j holds %j', (scene, values) => expect(sceneOf({ scene })).toEqual(values))

test('a code can name its values', () => {
  expect(sceneFields({ scene: 'id%3D12%26from%3D' })).toEqual({ id: '12', from: '' })
  expect(sceneFields({})).toEqual({})
})

test.each([
  ['13800001234', '138****1234'],
  ['0571-8888', '0571-8888'],
  [undefined, ''],
])('%s is shown as %s', (phone, text) => expect(maskPhone(phone)).toBe(text))
