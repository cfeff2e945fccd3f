import { readdirSync, readFileSync, writeFileSync } from 'node:fs'
import { join } from 'node:path'
import { chromium } from '@playwright/test'
import { installBrowser, installPackages } from './install.js'

/*
 * `node scripts/icons.js` draws the app's logo anew into every icon and start picture of the phone projects, each in
 * the size that it has. Newer Android phones draw theirs from `drawable/logo.xml`.
 */
installPackages()

const logo = readFileSync('public/static/logo.svg', 'utf8')
const BRAND = '#ffb414'

const pictures = ['android/app/src/main/res', 'ios/App/App/Assets.xcassets'].flatMap(folder =>
  readdirSync(folder, { recursive: true })
    .filter(file => file.endsWith('.png'))
    .map(file => join(folder, file)),
)

/** The phone rounds the corners of an icon by itself, a start picture shows the logo in its middle. */
const looks = {
  icon: { ground: BRAND, share: 1 },
  round: { ground: 'transparent', share: 1, radius: '50%' },
  legacy: { ground: 'transparent', share: 1, radius: '20%' },
  start: { ground: BRAND, share: 0.2 },
}
const lookOf = file =>
  /splash/i.test(file)
    ? looks.start
    : /round/.test(file)
      ? looks.round
      : /AppIcon/.test(file)
        ? looks.icon
        : looks.legacy

const browser = await chromium.launch({ executablePath: installBrowser() })
const page = await browser.newPage()
for (const file of pictures) {
  // a PNG tells its size in its first bytes
  const [width, height] = [16, 20].map(place => readFileSync(file).readUInt32BE(place))
  const { ground, share, radius = 0 } = lookOf(file)
  const side = Math.round(Math.min(width, height) * share)
  await page.setViewportSize({ width, height })
  await page.setContent(
    `<style>
      body { display: grid; place-items: center; height: 100vh; margin: 0; background: ${ground} }
      div { width: ${side}px; height: ${side}px; overflow: hidden; border-radius: ${radius}; background: ${BRAND} }
      svg { display: block }
    </style><div>${logo}</div>`,
  )
  writeFileSync(file, await page.screenshot({ omitBackground: ground === 'transparent' }))
  console.log(`${file} ${width} × ${height}`)
}
await browser.close()
