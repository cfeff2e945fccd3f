import { expect, it } from 'vitest'
import { serviceRows } from './rows'
import type { HomeDoctorPackage, PackServiceGroup } from './services'

const pack: HomeDoctorPackage = { pack_id: 1, pack_sku_id: 2, pack_name: '季度' }
const sign = (sign_status: number) => ({ ...pack, sign_id: 3, sign_status })
const group: PackServiceGroup = {
  service_type: 2,
  service_type_name: '问诊',
  services: [
    { service_id: 5, service_name: '在线咨询', is_no_limited: true },
    { service_id: 6, service_name: '快速问诊', service_freq: 3, service_used_freq: 1 },
    { service_id: 8, service_name: '续方', service_freq: 2, service_used_freq: 2 },
    { service_id: 7, service_name: '提醒', service_freq: 0 },
  ],
}
const shown = (of: HomeDoctorPackage) =>
  serviceRows(of, group).map(({ title, limit, button }) => [title, limit, button && !button.disabled])

it('shows what a package on sale holds, without anything to tap', () => {
  expect(shown(pack)).toEqual([
    ['在线咨询', '', undefined],
    ['快速问诊 x3次', '', undefined],
    ['续方 x2次', '', undefined],
    ['提醒', '', undefined],
  ])
})

it('lets the owner use what is left, while the package runs', () => {
  expect(shown(sign(3))).toEqual([
    ['在线咨询', '', true],
    ['快速问诊 x3次', '剩余2次', true],
    ['续方 x2次', '剩余0次', false],
    ['提醒', '剩余0次', undefined],
  ])
  for (const state of [1, 2, 4]) expect(shown(sign(state)).every(([, , canUse]) => !canUse)).toBe(true)
})
