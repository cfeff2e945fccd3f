import { type Component, markRaw } from 'vue'
import type { WidgetConfig } from './types'

/*
 * A widget's type is the name of its file: a new file under `widgets/` is a new type. Each is loaded when a topic first
 * uses it.
 */
const files = import.meta.glob<{ default: Component }>(['./widgets/**/Mp*.vue', './MpSubPage.vue'])
const loaders = new Map(Object.entries(files).map(([path, load]) => [path.replace(/^.*\/|\.vue$/g, ''), load]))
const loaded = new Map<string, Component>()

export const loadedWidget = (type: string) => loaded.get(type)

/** The component of a type; nothing for an unknown one. */
export async function loadWidget(type: string) {
  const file = await loaders.get(type)?.()
  if (file) loaded.set(type, markRaw(file.default))
  return loaded.get(type)
}

/** Loads the code of these widgets and all nested ones at once, so that nested ones do not load one after another. */
export async function prepareWidgets(widgets: WidgetConfig[]) {
  const types = new Set<string>()
  const collect = (list: WidgetConfig[]) => {
    for (const widget of list) {
      if (!widget) continue
      types.add(widget.compName)
      if (Array.isArray(widget.children)) collect(widget.children)
    }
  }
  collect(widgets)
  // code that cannot be loaded is requested again when the widget is drawn
  await Promise.allSettled([...types].filter(type => !loaded.has(type)).map(loadWidget))
}
