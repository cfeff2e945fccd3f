import { getCurrentInstance } from 'vue'

/** Whether the parent of the calling component listens for an event: only then should its element be a button. */
export function useListener(event: string) {
  const instance = getCurrentInstance()
  const name = `on${event[0]!.toUpperCase()}${event.slice(1)}`
  return () => Boolean(instance?.vnode.props?.[name])
}
