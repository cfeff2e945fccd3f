import { readdirSync, readFileSync } from 'node:fs'
import { extname, join } from 'node:path'
import { gzipSync } from 'node:zlib'
import { chromium } from '@playwright/test'
import { build, preview } from 'vite'
import { installBrowser } from './install.js'

/*
 * `npm run bench`: how quick the built app is on a slow phone. It prints figures and judges nothing; a change that is
 * meant to make the app quicker, or that may make it slower, is compared with the figures from before.
 */

const HOME = 'pages/tabs/index'
const MALL = 'pages/tabs/mall'
const GOODS = 'app/mall/page/goodsDetail?goods_id=200201'
const CART = 'app/mall/page/buyCar'
const SETTINGS = 'app/center/my-setting'
const ME = 'pages/tabs/center'
const pages = { 'settings page': SETTINGS, 'goods page': GOODS, cart: CART, topic: 'views/topic/index?id=1201' }

/** The tabs from which users mostly open them. */
const tabs = { 首页: ['goods page', 'topic'], 商城: ['cart'], 我的: ['settings page'] }
const tabRoutes = { 首页: HOME, 商城: MALL, 我的: ME }

const RUNS = 3
const SLOWER = 4
const network = { offline: false, latency: 165, downloadThroughput: 1_012_500, uploadThroughput: 168_750 }
const FRAME = 1000 / 60

const median = values => values.toSorted((a, b) => a - b)[Math.floor(values.length / 2)]
const sum = values => values.reduce((total, value) => total + value, 0)
const wait = ms => new Promise(resolve => setTimeout(resolve, ms))
function print(label, unit, value) {
  const size = value / ({ KB: 1e3, MB: 1e6 }[unit] ?? 1)
  const text = String(Number(size.toFixed(Math.abs(size) < 100 ? 1 : 0)))
  console.log(`  ${label.padEnd(46)}${text.padStart(8)} ${unit}`)
}

// ----------------------------------------------------------------------------------------------------- app and browser

const outDir = 'node_modules/.bench'
await build({ logLevel: 'error', build: { outDir } })
const files = readdirSync(outDir, { recursive: true })
  .filter(name => ['.js', '.css'].includes(extname(name)))
  .map(name => ({ name: name.replaceAll('\\', '/'), body: gzipSync(readFileSync(join(outDir, name))) }))

/** Shown in place of the sandbox's drawings, each of which would be laid out by the thread that draws the page. */
const picture = readFileSync('android/app/src/main/res/mipmap-xxxhdpi/ic_launcher.png')

/** Answers as real servers do: scripts and styles travel compressed and are kept by the browser, pictures are pixels. */
const asRealServers = {
  name: 'as-real-servers',
  // before the sandbox
  enforce: 'pre',
  configurePreviewServer: ({ middlewares }) =>
    void middlewares.use(({ url }, response, next) => {
      if (url.startsWith('/sandbox-picture/'))
        return response.writeHead(200, { 'content-type': 'image/png' }).end(picture)
      const file = files.find(({ name }) => url === `/${name}`)
      if (!file) return next()
      response.writeHead(200, {
        'content-type': file.name.endsWith('.js') ? 'text/javascript' : 'text/css',
        'content-encoding': 'gzip',
        'cache-control': 'max-age=31536000, immutable',
      })
      response.end(file.body)
    }),
}
const server = await preview({ logLevel: 'error', build: { outDir }, plugins: [asRealServers] })
const origin = server.resolvedUrls.local[0]
const browser = await chromium.launch({ executablePath: installBrowser(), args: ['--disable-gpu'] })

const phone = { viewport: { width: 375, height: 812 }, isMobile: true, hasTouch: true, reducedMotion: 'reduce' }
const newPhone = async storageState => {
  const context = await browser.newContext({ ...phone, storageState })
  await context.addInitScript(watchPages, HOME)
  return context
}

/** A browser page with the processor and the network of a slow phone, or with the machine's own. */
async function newPage(context, { slow = true } = {}) {
  const page = await context.newPage()
  const devtools = await context.newCDPSession(page)
  if (slow) {
    await devtools.send('Emulation.setCPUThrottlingRate', { rate: SLOWER })
    await devtools.send('Network.enable')
    await devtools.send('Network.emulateNetworkConditions', network)
  }
  return { page, devtools }
}

/** Runs in the browser: `contentOf(route)` tells when the page on top has been painted with something to read. */
function watchPages(home) {
  const isReadable = ({ data, parentElement: element }) => {
    if (!data.trim() || !element || element.closest('header, nav, [data-waiting]')) return false
    if (!element.checkVisibility({ opacityProperty: true, visibilityProperty: true })) return false
    const { top, bottom, left, right } = element.getBoundingClientRect()
    return bottom > 0 && right > 0 && top < innerHeight && left < innerWidth
  }
  const hasText = page => {
    const texts = document.createTreeWalker(page, NodeFilter.SHOW_TEXT)
    while (texts.nextNode()) if (isReadable(texts.currentNode)) return true
    return false
  }
  window.contentOf = route =>
    new Promise(resolve => {
      const look = () => {
        const content = document.querySelector(`.page:not(.covered)[data-route="${route}"] .page-scroll`)
        if (!content || !hasText(content)) requestAnimationFrame(look)
        // a timer set before a frame is painted runs after it
        else setTimeout(() => resolve(performance.now()))
      }
      requestAnimationFrame(look)
    })
  window.firstContent = window.contentOf(home)
}

// ------------------------------------------------------------------------------------------------------------- measures

/** Opens the app and answers with the time until home shows something, and with the files that have come until then. */
async function start(page) {
  await page.goto(origin)
  const time = await page.evaluate(() => window.firstContent)
  await page.waitForLoadState('networkidle')
  const loaded = await page.evaluate(() => performance.getEntriesByType('resource').map(entry => entry.toJSON()))
  return { time, files: loaded.filter(({ responseEnd }) => responseEnd <= time) }
}

/** Opens a page of the app and answers how long it took until there was something to read. */
const open = (page, address) =>
  page.evaluate(async to => {
    const tapped = performance.now()
    location.hash = `#/${to}`
    return (await window.contentOf(to.split('?')[0])) - tapped
  }, address)

/** Taps the first goods that the page shows and answers as `open` does. */
const tapGoods = page =>
  page.evaluate(async route => {
    const tapped = performance.now()
    document.querySelector('.page:not(.covered) .goods .name').click()
    return (await window.contentOf(route)) - tapped
  }, GOODS.split('?')[0])

async function close(page) {
  await page.goBack()
  await wait(300)
}

/** Taps a tab and answers how long it took until its page was there. */
const tapTab = (page, text, route) =>
  page.evaluate(
    async ([text, route]) => {
      const tabs = [...document.querySelectorAll('.page:not(.covered) .tab-bar button')]
      const tapped = performance.now()
      tabs.find(tab => tab.textContent.includes(text)).click()
      return (await window.contentOf(route)) - tapped
    },
    [text, route],
  )

/** Taps as soon as home shows text: most of home is still to be drawn then. The files are on the phone already. */
async function earlyTaps(context) {
  const figures = {}
  for (const [name, address] of Object.entries({ 'me tab': ME, ...pages })) {
    const { page, devtools } = await newPage(context, { slow: false })
    await devtools.send('Emulation.setCPUThrottlingRate', { rate: SLOWER })
    await page.goto(origin, { waitUntil: 'commit' })
    await page.evaluate(() => window.firstContent)
    figures[name] = address === ME ? await tapTab(page, '我的', ME) : await open(page, address)
    await page.close()
  }
  return figures
}

/** One user's way through the app on a slow phone that has never seen it. */
async function journey(signedIn) {
  const context = await newPhone(signedIn)
  const { page, devtools } = await newPage(context)
  const figures = { cold: await start(page), pages: {} }
  for (const [tab, names] of Object.entries(tabs)) {
    if (tabRoutes[tab] !== HOME) await tapTab(page, tab, tabRoutes[tab])
    // the user looks around while the app loads what is likely to come next
    await wait(6000)
    for (const name of names) {
      const openIt = () => (pages[name] === GOODS ? tapGoods(page) : open(page, pages[name]))
      const first = await openIt()
      await wait(1000)
      await close(page)
      figures.pages[name] = { first, second: await openIt() }
      await close(page)
    }
  }

  const changes = []
  for (let round = 0; round < 3; round++) {
    for (const tab of ['首页', '商城']) {
      await wait(500)
      changes.push(await tapTab(page, tab, tabRoutes[tab]))
    }
  }
  figures.tab = median(changes)
  figures.frames = await scroll(page, devtools)
  await page.close()

  figures.warm = await start((await newPage(context)).page)
  figures.early = await earlyTaps(context)
  await context.close()
  return figures
}

/** Swipes down the mall's long list of goods and answers with the time of each frame. */
async function scroll(page, devtools) {
  await page.evaluate(() => {
    window.frameTimes = []
    let last = performance.now()
    const next = now => {
      window.frameTimes.push(now - last)
      last = now
      requestAnimationFrame(next)
    }
    requestAnimationFrame(next)
  })
  const swipe = { x: 180, y: 600, yDistance: -6000, speed: 2500, gestureSourceType: 'touch' }
  await devtools.send('Input.synthesizeScrollGesture', swipe)
  return page.evaluate(() => window.frameTimes)
}

/** Memory that open pages take, and what is left of it when they are closed. */
async function memory(signedIn) {
  const COUNT = 10
  const context = await newPhone(signedIn)
  const { page, devtools } = await newPage(context, { slow: false })
  const read = async () => {
    await wait(1500)
    await devtools.send('HeapProfiler.collectGarbage')
    const { usedSize } = await devtools.send('Runtime.getHeapUsage')
    const { nodes } = await devtools.send('Memory.getDOMCounters')
    return { heap: usedSize, nodes }
  }
  const openAndClose = async () => {
    for (let number = 0; number < COUNT; number++) await open(page, `${GOODS}&n=${number}`)
    const used = await read()
    for (let number = 0; number < COUNT; number++) await close(page)
    return used
  }
  await page.goto(origin)
  await open(page, GOODS)
  await close(page)
  await openAndClose()
  const before = await read()
  const opened = await openAndClose()
  const after = await read()
  await context.close()
  const home = before.heap
  return { home, each: (opened.heap - home) / COUNT, left: after.heap - home, nodes: after.nodes - before.nodes }
}

// -------------------------------------------------------------------------------------------------------------- figures

const visitor = await newPhone()
const first = await visitor.newPage()
await first.goto(`${origin}sandbox/sign-in#/${HOME}`)
await first.waitForLoadState('networkidle')
const signedIn = await visitor.storageState()
await visitor.close()

const runs = []
for (let run = 0; run < RUNS; run++) runs.push(await journey(signedIn))
const heap = await memory(signedIn)
await browser.close()
await server.close()

const printMedian = (label, unit, read) => print(label, unit, median(runs.map(read)))

console.log(`\nFirst screen (processor ${SLOWER} times slower, 4G)`)
const sizeOf = end => run =>
  sum(run.cold.files.filter(file => file.name.endsWith(end)).map(file => file.encodedBodySize))
printMedian('compressed script that has come until then', 'KB', sizeOf('.js'))
printMedian('compressed style', 'KB', sizeOf('.css'))
printMedian('time, first visit', 'ms', run => run.cold.time)
printMedian('time, later visits', 'ms', run => run.warm.time)

console.log('\nFrom the tap to a page with something to read')
for (const name of Object.keys(pages)) {
  printMedian(`${name}, first time`, 'ms', run => run.pages[name].first)
  printMedian(`${name}, again`, 'ms', run => run.pages[name].second)
}
printMedian('tab seen before', 'frames', run => Math.round(run.tab / FRAME))

console.log('\nFrom a tap that comes as soon as home shows text')
for (const name of Object.keys(runs[0].early)) printMedian(name, 'ms', run => run.early[name])

console.log('\nScrolling the mall')
const frames = runs.flatMap(run => run.frames).toSorted((a, b) => a - b)
print('frame time, median', 'ms', median(frames))
print('frame time, 95 of 100 are below', 'ms', frames[Math.floor(frames.length * 0.95)])
print('longest frame', 'ms', frames.at(-1))

console.log('\nMemory')
print('home', 'MB', heap.home)
print('each open goods page', 'KB', heap.each)
print('left after ten goods pages were closed', 'KB', heap.left)
print('elements left', '', heap.nodes)

console.log('\nBuilt app')
print('script and style files', '', files.length)
print('compressed size of all', 'KB', sum(files.map(file => file.body.length)))
