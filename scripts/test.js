import { spawn } from 'node:child_process'
import { installBrowser, installPackages } from './install.js'

/*
 * `npm test`: types, style, units, build and journeys. What fails does not stop the rest, so that one run shows all.
 * `npm test journeys` runs only the named steps; further words go to them: `npm test journeys sign-in`.
 */
installPackages()

const steps = {
  types: ['vue-tsc', '--noEmit'],
  lint: ['eslint', '.', '--max-warnings', '0'],
  format: ['prettier', '--check', '--log-level', 'warn', '.'],
  units: ['vitest', 'run', '--pool=threads'],
  build: ['vite', 'build', '--logLevel', 'warn'],
  journeys: ['playwright', 'test'],
}

const [only, ...words] = process.argv.slice(2)
const chosen = only ? Object.keys(steps).filter(name => name === only) : Object.keys(steps)
if (!chosen.length) throw new Error(`No step "${only}"; there are ${Object.keys(steps).join(', ')}.`)
if (chosen.includes('journeys')) process.env.CHROMIUM = installBrowser()

function run(name) {
  const [command, ...args] = steps[name]
  const started = Date.now()
  return new Promise(resolve => {
    let output = ''
    const child = spawn('npx', ['--no-install', command, ...args, ...words], { shell: process.platform === 'win32' })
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
