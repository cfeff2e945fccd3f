import { readFile } from 'node:fs/promises'
import type { IncomingMessage, ServerResponse } from 'node:http'
import { resolve } from 'node:path'
import { type Connect, type Plugin, runnerImport } from 'vite'

type Sandbox = typeof import('../sandbox/index')

/** Tells the app that the sandbox answers: only then does it show stand-ins for the phone and for other apps. */
const markPage = (html: string) => html.replace('<html', '<html data-sandbox')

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
    // a build has no server and stays without the mark
    transformIndexHtml: (html, { server }) => (server ? markPage(html) : html),
    configureServer(server) {
      server.middlewares.use(middleware)
      server.watcher.add('sandbox')
      server.watcher.on('all', (_event, file) => {
        if (/(^|[\\/])sandbox[\\/]/.test(file)) loading = undefined
      })
    },
    configurePreviewServer({ config, middlewares }) {
      const page = resolve(config.root, config.build.outDir, 'index.html')
      middlewares.use(async ({ url = '' }, response, next) => {
        if (!/^\/(index\.html)?(\?|$)/.test(url)) return next()
        const html = await readFile(page, 'utf8').catch(() => undefined)
        if (!html) return next()
        response.setHeader('content-type', 'text/html; charset=utf-8')
        response.end(markPage(html))
      })
      middlewares.use(middleware)
    },
  }
}
