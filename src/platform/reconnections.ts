import { shallowRef } from 'vue'

/** How often a lost connection has come back: what failed meanwhile is worth another try. */
export const reconnections = shallowRef(0)
window.addEventListener('online', () => reconnections.value++)
