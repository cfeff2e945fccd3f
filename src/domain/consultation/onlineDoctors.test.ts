/*
 * Checks the texts about online doctors against literal results, with cases for missing and
 * unknown input and for values on both sides of a limit.
 */
import { expect, it } from 'vitest'
import { consultCaption, getRateValue, getSkilledText, replyTime, tagsOf } from './onlineDoctors'

const doctor_code = 'D1'

it.each([
  [undefined, '4.00'],
  [35, '4.00'],
  [47, '4.70'],
])('rates %s tenths of a point as %s', (score, text) => expect(getRateValue(score)).toBe(text))

// 601 seconds round up to 11 minutes and then to the next ten, 20, while 600 are exactly 10 and
// stay.
it.each([
  [undefined, '--'],
  [0, '--'],
  [30, '1分钟内'],
  [600, '10分钟内'],
  [601, '20分钟内'],
  [1900, '40分钟内'],
])('says of %s seconds that the answer comes within %s', (seconds, text) => expect(replyTime(seconds)).toBe(text))

// An empty list counts as status 1, while a missing list means that the doctor rests.
it.each([
  [{ button_status: [1] }, '问医生'],
  [{ button_status: [1], doctor_level: 3 }, '问专家'],
  [{ button_status: [], doctor_level: 2 }, '问医生'],
  [{ button_status: [2], doctor_level: 4 }, '可预约'],
  [{ button_status: [3] }, '可留言'],
  [{}, '休息中'],
])('offers with %o: %s', (doctor, text) => expect(consultCaption({ doctor_code, ...doctor })).toBe(text))

it('names the kinds of pets and the tags that it knows, in their order', () => {
  expect(getSkilledText('2,1,9')).toEqual(['猫咪', '狗狗'])
  expect(getSkilledText()).toEqual([])
  expect(tagsOf({ doctor_code, custom_tags: [{ name: '耐心' }], auto_tags: [41, 1, 7, 21] })).toEqual([
    '耐心',
    '快速响应',
    '可开处方',
  ])
  expect(tagsOf({ doctor_code, custom_tags: null })).toEqual([])
})
