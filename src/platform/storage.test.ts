import { expect, test, vi } from 'vitest'
import { getStorageSync, removeStorageSync, setStorageSync } from './storage'

test('a full storage never brings an old value back', () => {
  vi.spyOn(console, 'warn').mockReturnValue()
  setStorageSync('address', 'old')
  const full = vi.spyOn(Storage.prototype, 'setItem').mockImplementation(() => {
    throw new DOMException('full', 'QuotaExceededError')
  })
  setStorageSync('address', 'new')
  expect(getStorageSync('address')).toBe('new')

  full.mockRestore()
  setStorageSync('address', 'newer')
  expect(getStorageSync('address')).toBe('newer')
  expect(localStorage.getItem('address')).toBe('"newer"')
  removeStorageSync('address')
  expect(getStorageSync('address')).toBeUndefined()
})
