import { computed, shallowRef } from 'vue'

/**
 * Popups that show one at a time, in the order in which they were added. Each comes with the data that it shows. Adding
 * a popup that is in the queue already changes nothing.
 */
export function usePopupQueue<Popups extends object>() {
  type Popup = { [Name in keyof Popups]: { name: Name; data: Popups[Name] } }[keyof Popups]
  const queue = shallowRef<Popup[]>([])

  return {
    current: computed(() => queue.value[0]),
    add<Name extends keyof Popups>(name: Name, data: Popups[Name]) {
      if (!queue.value.some(popup => popup.name === name)) queue.value = [...queue.value, { name, data } as Popup]
    },
    remove(name: keyof Popups) {
      queue.value = queue.value.filter(popup => popup.name !== name)
    },
  }
}
