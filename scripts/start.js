import { installPackages } from './install.js'

installPackages()
const { createServer } = await import('vite')
// this machine alone, unless somebody wants to try the app on a phone: `npm start -- --host`
const server = await createServer({ server: { host: process.argv.includes('--host') || 'localhost' } })
await server.listen()
server.printUrls()
