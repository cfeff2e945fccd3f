/*
 * The phone's key-value storage. Every value is kept as JSON, so a text comes back as a text and a record as a record.
 * Reading and writing never fail: what cannot be read counts as missing, and what the browser does not store, since it
 * is full or keeps nothing for the app, lasts as long as the app runs.
 */
const unstored = new Map<string, string>()

export function getStorageSync<T = unknown>(key: string): T | undefined {
  try {
    const text = unstored.get(key) ?? localStorage.getItem(key)
    return text === null ? undefined : (JSON.parse(text) as T)
  } catch {
    return undefined
  }
}

export function setStorageSync(key: string, value: unknown) {
  const text = JSON.stringify(value ?? null)
  try {
    localStorage.setItem(key, text)
    unstored.delete(key)
  } catch (error) {
    unstored.set(key, text)
    console.warn(`"${key}" could not be stored`, error)
  }
}

export function removeStorageSync(key: string) {
  unstored.delete(key)
  try {
    localStorage.removeItem(key)
  } catch {
    // nothing is kept there
  }
}

export function storedKeys() {
  try {
    return [...new Set([...unstored.keys(), ...Object.keys(localStorage)])]
  } catch {
    return [...unstored.keys()]
  }
}

/** Calls back with the key of each value that another tab of the browser has changed or removed. */
export const onStoredElsewhere = (listener: (key: string) => unknown) =>
  window.addEventListener('storage', ({ key }) => void (key && listener(key)))
