import { filePath } from '@/utils/images/hosts'
import { push } from '@/utils/router'

/** A tile that opens a category of goods. */
export interface CategoryTile {
  title: string
  /** key of the category */
  id: string
  /** which of its lists, 0 for all */
  index?: number
  picture: string
  /** an animated hint beside the title */
  hint?: string
}

const folder = `${filePath}/tavro/mall/202303`
export const tilePicture = (name: string) => `${folder}/${name}`

export const tapItem = ({ id, index = 0 }: Pick<CategoryTile, 'id' | 'index'>) =>
  push({ path: '/app/mall/category/index', query: { id, index } })
