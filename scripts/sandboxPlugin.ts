import type { IncomingMessage, ServerResponse } from 'node:http'
import { type Connect, type Plugin, runnerImport } from 'vite'

type Sandbox = typeof import('../sandbox/index')

/** Serves the stand-in for the group's services beside the app, in development and for the built app alike. */
export function sandbox(): Plugin {
  let loading: Promise<Sandbox> | undefined
  const load = () => (loading ??= runnerImport<Sandbox>('./sandbox/index.ts').then(({ module }) => module))
  const middleware = async (request: IncomingMessage, response: ServerResponse, next: Connect.NextFunction) => {
    try {
      const { handle } = await load()
      if (!(await handle(request, response))) next()
    } catch (error) {
      next(error)
    }
  }
  return {
    name: 'sandbox',
    configureServer(server) {
      server.middlewares.use(middleware)
      server.watcher.add('sandbox')
      server.watcher.on('all', (_event, file) => {
        if (/(^|[\\/])sandbox[\\/]/.test(file)) loading = undefined
      })
    },
    configurePreviewServer(server) {
      server.middlewares.use(middleware)
    },
  }
}
