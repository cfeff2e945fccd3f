import { expect, it } from 'vitest'
import { countJoin } from './joins'

const join = (day: string) => countJoin(new Date(`${day}T12:00:00+08:00`))

it('stops after five group chats a day and ten a month', () => {
  localStorage.clear()
  const first = Array.from({ length: 6 }, () => join('2026-05-07'))
  expect(first).toEqual([...Array<undefined>(5).fill(undefined), '今天加群太多了 , 请明天再来尝试'])
  for (let count = 0; count < 5; count++) expect(join('2026-05-08')).toBeUndefined()
  expect(join('2026-05-09')).toBe('本月加群太多了 , 请下月再来尝试')
  expect(join('2026-06-01')).toBeUndefined()
})
