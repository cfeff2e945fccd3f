import { spawn } from 'node:child_process'
import { existsSync, readdirSync, statSync } from 'node:fs'
import { join } from 'node:path'
import { installBrowser, installPackages } from './install.js'

/*
 * `npm test`: types, style, units, build and journeys. What fails does not stop the rest, so that one run shows all.
 * `npm test journeys` runs one step alone, and builds the app first if it has changed; further words go to that step:
 * `npm test journeys signIn`.
 */
installPackages()

const steps = {
  types: ['vue-tsc', '--noEmit'],
  lint: ['eslint', '.', '--max-warnings', '0'],
  format: ['prettier', '--check', '--log-level', 'warn', '.'],
  units: ['vitest', 'run'],
  build: ['vite', 'build', '--logLevel', 'warn'],
  journeys: ['playwright', 'test'],
}

/** When the latest of these files was written, in ms; folders count with all that they hold. */
const writtenAt = (...paths) =>
  Math.max(
    0,
    ...paths.filter(existsSync).map(path => {
      const names = statSync(path).isDirectory() ? readdirSync(path, { recursive: true }) : []
      return Math.max(...['', ...names].map(name => statSync(join(path, name)).mtimeMs))
    }),
  )
const sources = ['src', 'public', 'scripts', 'index.html', 'vite.config.ts', 'package-lock.json', '.env.local']

const [only, ...words] = process.argv.slice(2)
const chosen = Object.keys(steps).filter(name => !only || name === only)
if (!chosen.length) throw new Error(`No step "${only}"; there are ${Object.keys(steps).join(', ')}.`)
// journeys go through the built app
if (only === 'journeys' && writtenAt(...sources) > writtenAt('dist/index.html')) chosen.unshift('build')
if (chosen.includes('journeys')) process.env.CHROMIUM = installBrowser()

function run(name) {
  const [command, ...args] = steps[name]
  const started = Date.now()
  return new Promise(resolve => {
    let output = ''
    const child = spawn('npx', ['--no-install', command, ...args, ...(name === only ? words : [])], {
      shell: process.platform === 'win32',
    })
    for (const stream of [child.stdout, child.stderr]) stream.on('data', text => (output += text))
    child.on('close', code => {
      console.log(`\n── ${name}: ${code === 0 ? 'ok' : 'FAILED'} (${((Date.now() - started) / 1000).toFixed(1)} s)`)
      if (output.trim()) console.log(output.trimEnd())
      resolve(code === 0)
    })
  })
}

const early = chosen.filter(name => name !== 'journeys')
const results = await Promise.all(early.map(run))
if (chosen.includes('journeys')) results.push(await run('journeys'))

const passed = results.filter(Boolean).length
console.log(`\n${passed} passed, ${results.length - passed} failed`)
process.exit(passed === results.length ? 0 : 1)
