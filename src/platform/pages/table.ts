import { tabs } from '../../config/tabs'

type PageTable = typeof import('../../config/pageTable')

let table: PageTable | undefined
let loading: Promise<PageTable> | undefined

/** The table of all pages, once it has loaded. The tabs are known without it. */
export const pageTable = () => table

/** Loads the page table. After a failure the next call tries again. */
export function loadTable() {
  loading ??= import('../../config/pageTable').then(
    loaded => (table = loaded),
    error => {
      loading = undefined
      throw error
    },
  )
  return loading
}

/** The index of a route in the tab bar; -1 for any other page. */
export const tabOf = (route: string) => tabs.findIndex(({ path }) => path === route)

/** Until the page table has loaded, every route counts as known; a page that does not exist is closed again then. */
export const knows = (route: string) => tabOf(route) >= 0 || !table || Object.hasOwn(table.routes, route)
