import { decoratePromise } from '@/platform/result'

/** What another store holds of the signed-in user. */
export interface UserRecords {
  /** Loads what pages need right after the sign-in. */
  load?(): Promise<unknown>
  /** Drops what the services have said of the user. */
  empty(): void
}

let connected: UserRecords[] = []

/** The root store loads and empties these with the user, and need not know the stores that hold them. */
export function connectUserRecords(records: UserRecords[]) {
  connected = records
}

export function loadUserRecords() {
  for (const { load } of connected) if (load) void decoratePromise(load())
}

export function emptyUserRecords() {
  for (const { empty } of connected) empty()
}
