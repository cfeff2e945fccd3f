/*
 * The phone's key-value storage. Every value is kept as JSON, so a text comes back as a text and a record as a record.
 * Reading and writing never fail: a full or broken storage costs the value, not the page.
 */

export function getStorageSync<T = unknown>(key: string): T | undefined {
  const text = localStorage.getItem(key)
  if (text === null) return undefined
  try {
    return JSON.parse(text) as T
  } catch {
    return undefined
  }
}

export function setStorageSync(key: string, value: unknown) {
  try {
    localStorage.setItem(key, JSON.stringify(value ?? null))
  } catch (error) {
    console.error(`"${key}" could not be stored`, error)
  }
}

export function removeStorageSync(key: string) {
  localStorage.removeItem(key)
}
