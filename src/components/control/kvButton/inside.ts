import type { InjectionKey } from 'vue'

/**
 * Provided by components that are a button as a whole. A `KvButton` in them is a plain element: buttons cannot nest.
 */
export const INSIDE_BUTTON: InjectionKey<boolean> = Symbol('inside a button')
