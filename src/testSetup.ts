import { vi } from 'vitest'

// Units that open pages need their routes, not what stands on them.
vi.mock('./config/tabs', async importOriginal => {
  const { tabs, ...rest } = await importOriginal<typeof import('./config/tabs')>()
  const load = async () => ({ default: { render: () => null } })
  return { ...rest, tabs: tabs.map(tab => ({ ...tab, load })) }
})

// What a browser shows in place of the phone is there for units too.
if (globalThis.document) document.documentElement.setAttribute('data-sandbox', '')
