import { fileURLToPath } from 'node:url'
import vue from '@vitejs/plugin-vue'
import { defineConfig } from 'vitest/config'
import { rpx } from './scripts/rpx.ts'
import { sandbox } from './scripts/sandboxPlugin.ts'

const port = Number(process.env.PORT) || 5173

export default defineConfig({
  plugins: [vue(), sandbox()],
  resolve: { alias: { '@': fileURLToPath(new URL('src', import.meta.url)) } },
  css: { postcss: { plugins: [rpx()] } },
  // servers on different ports can run side by side
  cacheDir: `node_modules/.vite/${port}`,
  // Build settings of the app, see .env.example
  envPrefix: 'VUE_',
  server: { host: true, port, strictPort: true },
  preview: { host: true, port, strictPort: true },
  build: {
    target: 'es2022',
    reportCompressedSize: false,
    // endpoint paths stand in the pages that use them, not in one table that everybody loads
    rolldownOptions: { optimization: { inlineConst: true } },
  },
  test: {
    environment: 'happy-dom',
    include: ['{src,sandbox,scripts}/**/*.test.ts'],
    restoreMocks: true,
  },
})
