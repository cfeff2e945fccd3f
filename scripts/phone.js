import { spawnSync } from 'node:child_process'
import { installPackages } from './install.js'

/* `npm run phone`: builds the app and brings it, with its plug-ins, into the Android and the iOS project. */
installPackages()
for (const command of ['vite build --logLevel warn', 'cap sync']) {
  const { status } = spawnSync('npx', ['--no-install', ...command.split(' ')], {
    stdio: 'inherit',
    shell: process.platform === 'win32',
  })
  if (status !== 0) process.exit(status ?? 1)
}
