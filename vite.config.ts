import { fileURLToPath } from 'node:url'
import vue from '@vitejs/plugin-vue'
import { defineConfig } from 'vitest/config'
import { rpx } from './scripts/rpx.ts'
import { sandbox } from './scripts/sandboxPlugin.ts'

const port = Number(process.env.PORT) || 5173

/*
 * The controls and hooks that pages are made of come as one file in place of dozens, and so does what draws the server's
 * pages, home among them. Everything else is split by the pages that use it.
 */
const files = [
  // the home page comes with the app's own code: one round trip to the first screen
  { name: 'app', test: /src.(main\.ts|pages.tabs.index\.vue)/, priority: 1 },
  // what both of the others need: home shows its topic before the kit has come
  { name: 'basics', test: /@vant.use|vant.es.(composables|swipe|utils)|platform.elements/, priority: 1 },
  {
    name: 'kit',
    test: /src.(components.(control.\w+|goods.(GoodsCard|GoodsTile|PriceText))\.vue|(hooks.\w+|utils.(dates|images|timer|wechat))\.ts)/,
  },
  {
    name: 'topic',
    test: /src.components.wepage.(TopicBody|WidgetItem|WidgetList|widgets.base.Mp(Image|Swiper|Text|View))/,
  },
]

export default defineConfig({
  plugins: [vue({ features: { optionsAPI: false } }), sandbox()],
  resolve: { alias: { '@': fileURLToPath(new URL('src', import.meta.url)) } },
  css: { postcss: { plugins: [rpx()] } },
  // servers on different ports can run side by side
  cacheDir: `node_modules/.vite/${port}`,
  // Build settings of the app, see .env.example
  envPrefix: 'VUE_',
  server: { port, strictPort: true },
  preview: { port, strictPort: true },
  build: {
    target: 'es2022',
    reportCompressedSize: false,
    rolldownOptions: {
      // endpoint paths stand in the pages that use them, not in one table that everybody loads
      optimization: { inlineConst: true },
      // some parts come with one page and on demand with another
      checks: { ineffectiveDynamicImport: false },
      output: { codeSplitting: { groups: files } },
    },
  },
  test: {
    environment: 'happy-dom',
    include: ['{src,sandbox,scripts}/**/*.test.ts'],
    // processes of their own would each load the app anew
    pool: 'threads',
    restoreMocks: true,
    setupFiles: ['src/testSetup.ts'],
    testTimeout: 20_000,
  },
})
