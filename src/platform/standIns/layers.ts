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
/** A layer has been opened, so that the app needs the place where they stand. */
export const layersUsed = ref(false)

let lastId = 0

/**
 * Shows a layer until it answers; closing it with the back key answers with nothing. One that stands for another app
 * hides this one: page and app hear it as if the user had really gone there and come back.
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
