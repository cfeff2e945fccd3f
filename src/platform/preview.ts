import { openLayer } from './standIns/layers'

/**
 * Shows pictures over the whole screen, to swipe through and to zoom. `current` is one of the addresses or an index.
 */
export function previewImage({ urls, current = 0 }: { urls: string[]; current?: string | number }) {
  const shown = urls.filter(Boolean)
  if (!shown.length) return
  const start = Math.max(0, shown.indexOf(typeof current === 'number' ? (urls[current] ?? '') : current))
  void openLayer(() => import('./ImagePreview.vue'), { urls: shown, start })
}
