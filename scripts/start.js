import { installPackages } from './install.js'

installPackages()
const { createServer } = await import('vite')
const server = await createServer()
await server.listen()
server.printUrls()
