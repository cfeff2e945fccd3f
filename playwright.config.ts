import { existsSync } from 'node:fs'
import { defineConfig } from '@playwright/test'

const browsers = ['/usr/bin/chromium-headless-shell', '/usr/bin/chromium']
/** `BROWSER=webkit` plays the journeys in the engine of every iPhone. */
const isWebKit = process.env.BROWSER === 'webkit'

export default defineConfig({
  testDir: 'tests',
  fullyParallel: true,
  // 6 of 8 cores: the browsers need some beside them
  workers: '75%',
  timeout: 60_000,
  expect: { timeout: 10_000 },
  // a busy machine may miss a moment; what fails three times is broken
  retries: 2,
  reporter: 'list',
  forbidOnly: Boolean(process.env.CI),
  use: {
    browserName: isWebKit ? 'webkit' : 'chromium',
    viewport: { width: 375, height: 812 },
    isMobile: true,
    hasTouch: true,
    locale: 'zh-CN',
    timezoneId: 'Asia/Shanghai',
    contextOptions: { reducedMotion: 'reduce' },
    screenshot: 'only-on-failure',
    launchOptions: isWebKit
      ? {}
      : {
          executablePath: process.env.CHROMIUM || browsers.find(existsSync),
          args: ['--disable-gpu', '--disable-quic', '--disable-background-networking', '--disable-component-update'],
        },
  },
})
