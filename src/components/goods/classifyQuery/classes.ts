import type { Id } from '@/utils/wire'

export interface GoodsClass {
  gc_id: Id
  gc_name: string
  /** none: the class is chosen as a whole; they may come later, once it is opened */
  children?: GoodsClass[]
}

export interface GoodsQuery {
  /** '' for all classes */
  gcId: Id
  /** of a class of the second level, else '' */
  parentId: Id
  /** `mixed` as the service likes, by price the cheap or the dear ones first */
  sort: 'mixed' | 'sales' | 'cheap' | 'dear'
}

export const allGoods = (): GoodsQuery => ({ gcId: '', parentId: '', sort: 'mixed' })

export const isSameId = (a: Id, b: Id) => String(a) === String(b)

/** The class that a query names, with the one above it. */
export function findClass(classes: GoodsClass[], { gcId, parentId }: GoodsQuery) {
  const parent = classes.find(({ gc_id }) => isSameId(gc_id, parentId || gcId))
  const child = parentId ? parent?.children?.find(({ gc_id }) => isSameId(gc_id, gcId)) : undefined
  return { parent, child }
}
