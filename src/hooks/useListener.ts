import { getCurrentInstance } from 'vue'

/** Whether the caller listens for an event: what nobody hears is no button. */
export function useListener(event: string) {
  const instance = getCurrentInstance()
  const name = `on${event[0]!.toUpperCase()}${event.slice(1)}`
  return () => Boolean(instance?.vnode.props?.[name])
}
