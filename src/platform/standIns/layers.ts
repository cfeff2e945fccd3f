import { type Component, markRaw, ref, shallowReactive } from 'vue'
import { coverApp } from '../app'
import { takeBackKey } from '../pages'

/*
 * Layers over the whole app: what the phone or another app would show. Each is loaded when it is first needed.
 */

interface Layer {
  id: number
  component: Component
  props: object
  otherApp: boolean
  answer: (value?: unknown) => void
}

export const layers = shallowReactive<Layer[]>([])
/** Turns true when the first layer opens: until then the app does not load the component that shows them. */
export const layersUsed = ref(false)

let lastId = 0

/**
 * Shows a layer until it answers; closing it with the back key answers with nothing. While a layer stands for another
 * app, this app and its page are hidden, as if the user had really gone there.
 */
export async function openLayer<Answer = void>(
  load: () => Promise<{ default: Component }>,
  props: object = {},
  { otherApp = false } = {},
): Promise<Answer | undefined> {
  const file = await load().catch((error: unknown) => console.error('A layer could not be loaded', error))
  if (!file) return undefined
  layersUsed.value = true
  return new Promise(resolve => {
    const layer: Layer = {
      id: ++lastId,
      component: markRaw(file.default),
      props,
      otherApp,
      answer(value) {
        const index = layers.indexOf(layer)
        if (index < 0) return
        layers.splice(index, 1)
        releaseKey()
        if (otherApp) coverApp(layers.some(other => other.otherApp))
        resolve(value as Answer | undefined)
      },
    }
    const releaseKey = takeBackKey(() => layer.answer())
    layers.push(layer)
    if (otherApp) coverApp(true)
  })
}
