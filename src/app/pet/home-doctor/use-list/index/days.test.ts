import { expect, it } from 'vitest'
import { byDays } from './days'

it('keeps the order of the uses and joins neighbours of one day', () => {
  const times = ['2026-05-02 18:30:00', '2026-05-02 09:00:00', '2026-05-01 10:00:00', '2026-05-02 08:00:00', '', '']
  const uses = times.map((updated_at, index) => ({
    log_name: '随访',
    updated_at,
    service_id: 3,
    object_id: index,
    sign_id: 1,
  }))
  expect(byDays(uses).map(({ date, uses }) => [date, ...uses.map(({ time }) => time)])).toEqual([
    ['2026-05-02', '18:30', '09:00'],
    ['2026-05-01', '10:00'],
    ['2026-05-02', '08:00'],
    ['', ''],
    ['', ''],
  ])
})
