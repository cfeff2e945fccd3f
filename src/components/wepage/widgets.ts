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

/** Loads what these widgets and all within them are drawn by, at one go: nested ones don't wait in turn. */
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
  // one that cannot be loaded is asked for again when it is drawn
  await Promise.allSettled([...types].filter(type => !loaded.has(type)).map(loadWidget))
}
