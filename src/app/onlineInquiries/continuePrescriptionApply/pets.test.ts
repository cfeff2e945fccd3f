import { afterEach, expect, test, vi } from 'vitest'
import { applicantOf } from './pets'

afterEach(() => void vi.useRealTimers())

test.each([
  ['2025-02-28', '2024-02-29 00:00:00', '1岁'],
  ['2024-03-01', '2024-01-31', '1个月1天'],
  ['2026-02-28', '2024-08-31', '1岁6个月'],
  ['2027-01-01', '2026-12-31', '1天'],
  ['2027-01-01', '2027-01-01', '1天'],
])('on %s a pet born on %s is %s old', (today, petBirthday, age) => {
  for (const hour of ['00:10', '23:50']) {
    vi.useFakeTimers({ now: Date.parse(`${today}T${hour}+08:00`) })
    expect(applicantOf({ petId: 'P1', petBirthday }).pet_age).toBe(age)
  }
})
