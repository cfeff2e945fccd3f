/** Why a call failed. Texts and other reasons come as they were given; an empty reason becomes `true`. */
export type Failure = object | true

/** Answer of a call that never rejects: `[error, result]`, of which exactly one is set. */
export type ResultPair<T> = [error: undefined, result: T] | [error: Failure, result: undefined]

/** Turns a promise that may reject into one that always answers with a pair. */
export function decoratePromise<T>(promise: PromiseLike<T>): Promise<ResultPair<T>> {
  return Promise.resolve(promise).then(
    result => [undefined, result] as ResultPair<T>,
    (reason: unknown) => [reason || true, undefined] as ResultPair<T>,
  )
}

/** The text that a failure carries for the user, if any. */
export function failureText(error: unknown, fallback = ''): string {
  if (typeof error === 'string') return error || fallback
  if (typeof error !== 'object' || error === null) return fallback
  const { message, msg, errMsg } = error as Record<string, unknown>
  for (const text of [message, msg, errMsg]) if (typeof text === 'string' && text) return text
  return fallback
}
