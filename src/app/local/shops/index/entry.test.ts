/*
 * Checks how an entry is read from a scanned code or plain fields, and which fields survive in the
 * shared address.
 */
import { expect, it } from 'vitest'
import { readEntry, sharedPath } from './entry'

it('reads a scanned code, whose distributor wins over that of the link', () => {
  // The third part of the code is the distributor, the fourth the campaign.
  const query = { scene: encodeURIComponent('FC01&x&88&1'), dis_member_id: '5' }
  const { finance_code, dis_member_id, dis_type, fromSaveMoney } = readEntry(query)
  expect([finance_code, dis_member_id, dis_type, fromSaveMoney]).toEqual(['FC01', '88', 2, true])
  // The fourth part is cut off, so friends do not inherit the campaign.
  expect(sharedPath(query)).toBe(`app/local/shops/index?scene=${encodeURIComponent('FC01&x&88')}`)
})

it.each([
  [{ scene: 'FC01&x&88' }, 'scene=FC01%26x%2688'],
  [{ is_dis: '1', finance_code: 'FC01' }, 'finance_code=FC01'],
  [{ finance_code: 'FC01', fromSaveMoney: '1', dis_member_id: '5' }, 'finance_code=FC01&dis_member_id=5'],
])('shares %o without what concerns the sharer only', (query, shared) => {
  expect(sharedPath(query)).toBe(`app/local/shops/index?${shared}`)
})
