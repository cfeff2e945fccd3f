import type { InjectionKey } from 'vue'

/** Set by what is a button as a whole: a button drawn in it is only its face. */
export const INSIDE_BUTTON: InjectionKey<boolean> = Symbol('inside a button')
