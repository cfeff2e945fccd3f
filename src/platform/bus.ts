import { getCurrentInstance, onUnmounted } from 'vue'

type Listener = (...payload: never[]) => void

const listeners = new Map<string, Set<Listener>>()

/** App-wide events by name. `on` answers with the function that removes this one listener. */
export const bus = {
  on(name: string, listener: Listener) {
    let set = listeners.get(name)
    if (!set) listeners.set(name, (set = new Set()))
    set.add(listener)
    return () => bus.off(name, listener)
  },
  once(name: string, listener: Listener) {
    const off = bus.on(name, (...payload) => {
      off()
      listener(...payload)
    })
    return off
  },
  off(name: string, listener: Listener) {
    const set = listeners.get(name)
    set?.delete(listener)
    if (set?.size === 0) listeners.delete(name)
  },
  emit(name: string, ...payload: unknown[]) {
    for (const listener of [...(listeners.get(name) ?? [])]) {
      try {
        ;(listener as (...payload: unknown[]) => void)(...payload)
      } catch (error) {
        console.error(`Listener of "${name}" failed`, error)
      }
    }
  },
}

/** Listens to an app-wide event for as long as the calling component lives. */
export function useBus(name: string, listener: Listener) {
  const off = bus.on(name, listener)
  if (getCurrentInstance()) onUnmounted(off)
  return off
}
