/** How long a call to a server may take unless the caller says otherwise, in ms. */
export const TIMEOUT = 60_000

/**
 * Runs a call within the time allowed for it, reading the answer included; after that it rejects with "timeout". The
 * timer is our own, since a phone's native bridge ignores the abort signal.
 */
export async function withinTime<T>(call: (signal: AbortSignal) => Promise<T>, limit = TIMEOUT): Promise<T> {
  const controller = new AbortController()
  let timer: ReturnType<typeof setTimeout> | undefined
  const timeout = new Promise<never>((_, reject) => {
    timer = setTimeout(() => {
      reject(new Error('timeout'))
      controller.abort()
    }, limit)
  })
  try {
    return await Promise.race([call(controller.signal), timeout])
  } finally {
    clearTimeout(timer)
  }
}
