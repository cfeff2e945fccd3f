import { computed, shallowRef } from 'vue'

/**
 * Lets popups onto the screen one at a time, in the order in which they asked. Each brings what it shows; one that asks
 * again keeps its place.
 */
export function useTurns<Popups extends object>() {
  type Turn = { [Name in keyof Popups]: { name: Name; shows: Popups[Name] } }[keyof Popups]
  const waiting = shallowRef<Turn[]>([])
  return {
    turn: computed(() => waiting.value[0]),
    ask<Name extends keyof Popups>(name: Name, shows: Popups[Name]) {
      if (!waiting.value.some(turn => turn.name === name)) waiting.value = [...waiting.value, { name, shows } as Turn]
    },
    leave(name: keyof Popups) {
      waiting.value = waiting.value.filter(turn => turn.name !== name)
    },
  }
}
