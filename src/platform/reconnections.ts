import { shallowRef } from 'vue'

/** Counts how often a lost connection has come back. A watcher can then repeat what failed meanwhile. */
export const reconnections = shallowRef(0)
window.addEventListener('online', () => reconnections.value++)
