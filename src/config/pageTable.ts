import type { Component } from 'vue'
import { routes } from './routes'

/* Components that belong to one page stand beside it under names in upper camel case; every other file is a page. */
const files = {
  ...import.meta.glob<{ default: Component }>(['../{pages,app,views}/**/*.vue', '!**/[A-Z]*.vue']),
  // a page whose route is written so
  ...import.meta.glob<{ default: Component }>('../app/mall/page/BuyService.vue'),
}

// The shared components in all their states, to look at while developing.
if (import.meta.env.DEV) {
  routes['dev/components'] = { title: '组件', bar: true }
  files['../dev/components.vue'] = () => import('../dev/components.vue')
}

export { routes }

/** Loads the page of a route; nothing when there is none. */
export function pageLoader(route: string) {
  return files[`../${route}.vue`]
}
