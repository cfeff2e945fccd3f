import { execFileSync, spawnSync } from 'node:child_process'
import { existsSync, statSync } from 'node:fs'

const run = (command, ...args) => execFileSync(command, args, { stdio: 'inherit', shell: process.platform === 'win32' })

/** Installs the project's packages when they are missing or older than the list of them. */
export function installPackages() {
  const installed = 'node_modules/.package-lock.json'
  if (existsSync(installed) && statSync(installed).mtimeMs >= statSync('package-lock.json').mtimeMs) return
  console.log('Installing packages …')
  run('npm', 'ci', '--no-audit', '--no-fund', '--loglevel=error')
}

const answers = (command, ...args) => {
  const { status, stdout } = spawnSync(command, args, { encoding: 'utf8' })
  return status === 0 ? stdout.trim() : ''
}

const places = [
  '/Applications/Google Chrome.app/Contents/MacOS/Google Chrome',
  '/Applications/Chromium.app/Contents/MacOS/Chromium',
  'C:\\Program Files\\Google\\Chrome\\Application\\chrome.exe',
]
function findBrowser() {
  if (process.env.CHROMIUM) return process.env.CHROMIUM
  // the headless shell is the quickest: it draws nothing for a desktop
  const names = ['chromium-headless-shell', 'chromium', 'chromium-browser', 'google-chrome', 'google-chrome-stable']
  return names.map(name => answers('which', name)).find(Boolean) ?? places.find(existsSync) ?? ''
}

/** Answers with the path of a Chromium for the journeys; on a Debian machine it is installed with the fonts it needs. */
export function installBrowser() {
  const debian = existsSync('/usr/bin/apt-get')
  const missing = findBrowser() ? [] : ['chromium-headless-shell']
  if (debian && !answers('fc-list', ':lang=zh')) missing.push('fonts-noto-cjk')
  if (debian && !answers('fc-list', 'Noto Color Emoji')) missing.push('fonts-noto-color-emoji')
  if (debian && missing.length) {
    console.log(`Installing ${missing.join(', ')} …`)
    const sudo = process.getuid?.() === 0 ? [] : ['sudo']
    const [command, ...args] = [...sudo, 'env', 'DEBIAN_FRONTEND=noninteractive', 'apt-get']
    run(command, ...args, 'update', '-qq')
    run(command, ...args, 'install', '-y', '-qq', '--no-install-recommends', ...missing)
  }
  const browser = findBrowser()
  if (!browser) throw new Error('No Chromium found. Install one, or name its path in CHROMIUM.')
  return browser
}
