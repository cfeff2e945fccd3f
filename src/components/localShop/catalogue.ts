import { computed, shallowRef } from 'vue'
import { newCartLine } from '@/domain/localShop/cartLines'
import { useLatest } from '@/hooks/guards'
import { usePagedList } from '@/hooks/usePagedList'
import { showToast } from '@/platform/feedback'
import { decoratePromise } from '@/platform/result'
import { useLocalMallStore } from '@/store/localMall'
import type { LocalCartLine } from '@/store/types'
import type { Id } from '@/utils/wire'
import { useVipStore } from '@/store/vip'
import { $api } from '@/utils/api'
import { $http, type Reply } from '@/utils/appRequest'
import { askQuietly } from '@/utils/askFor'
import { report } from '@/utils/report'

export interface Category {
  id: Id
  name: string
  /** 1: goods with a discount for a limited time */
  category_type?: number
  children?: Category[] | null
}

/** A category that holds goods itself, and the top category that it stands under; a top one may be both. */
export interface Leaf {
  id: Id
  name: string
  type: number
  top: Category
}

export const leavesOf = (tree: Category[]): Leaf[] =>
  tree.flatMap(top =>
    (top.children?.length ? top.children : [top]).map(({ id, name }) => ({
      id,
      name,
      type: top.category_type ?? 0,
      top,
    })),
  )

/** What a link to a shop wants to see first. */
export interface Wanted {
  category_id?: string
  product_id?: string
}

/** Categories and goods of the shop that is open at the call: one leaf at a time, in the order of the tree. */
export function useCatalogue({ category_id = '', product_id = '' }: Wanted = {}) {
  const store = useLocalMallStore()
  const { finance_code } = store.shopsDetails

  const tree = shallowRef<Category[]>([])
  const state = shallowRef<'loading' | 'failed' | 'ready'>('loading')
  const leaves = computed(() => leavesOf(tree.value))
  const leaf = shallowRef<Leaf>()
  const isWanted = ({ id, top }: Leaf) => [id, top.id].some(own => String(own) === category_id)
  /** the top category that shows what is under it */
  const unfolded = shallowRef<Category>()

  type Answer = Reply<LocalCartLine[] | null> & { is_vip?: unknown }
  const goods = usePagedList<Answer, LocalCartLine>(
    page => {
      const query = {
        finance_code,
        channel_id: 1,
        category_id: leaf.value?.id ?? '',
        product_id: leaf.value && isWanted(leaf.value) ? product_id : '',
        page_index: page,
        page_size: 10,
        category_type: leaf.value?.type ?? 0,
      }
      return decoratePromise($http.local.get<Answer>($api.getCategoryProductList, query))
    },
    {
      read({ data, total, is_vip }) {
        if (is_vip !== undefined) useVipStore().SET_VIP(Boolean(is_vip))
        const { id: categoryId, type: category_type } = leaf.value!
        return { rows: data?.map(item => ({ ...newCartLine(item), categoryId, category_type })), total }
      },
    },
  )

  function show(next: Leaf) {
    leaf.value = next
    unfolded.value = next.top
    return goods.restart()
  }

  const latest = useLatest()
  async function load() {
    const isLatest = latest()
    state.value = 'loading'
    tree.value = []
    leaf.value = undefined
    const query = { category_id: '', channel_id: 1, finance_code }
    const reply = await askQuietly(
      $http.local.get<Reply<Category[] | null>>($api.getCategoryList, query, { hideError: true }),
    )
    if (!isLatest()) return
    state.value = reply ? 'ready' : 'failed'
    tree.value = reply?.data ?? []
    const wanted = leaves.value.find(isWanted)
    if (category_id && !wanted && leaves.value.length) showToast('该商品已下架')
    const first = wanted ?? leaves.value[0]
    if (first) await show(first)
  }
  if (finance_code) void load()

  function choose(next: Leaf) {
    if (next.id === leaf.value?.id) return
    void show(next).then(() => report('到家门店-左侧类目变化', 'click', { categoryId: next.id }))
  }

  return {
    tree,
    state,
    leaf,
    unfolded,
    goods,
    load,
    choose,
    /** Opens a top category with its first leaf; another tap on it folds and unfolds it. */
    chooseTop(top: Category) {
      if (top === leaf.value?.top) unfolded.value = unfolded.value === top ? undefined : top
      else choose(leaves.value.find(item => item.top === top)!)
    },
    neighbour: (step: 1 | -1): Leaf | undefined =>
      leaves.value[leaves.value.findIndex(({ id }) => id === leaf.value?.id) + step],
    show,
    /** pieces in the cart from a category */
    countIn: (id: Id) =>
      store.shopsDetails.shoppingCart.reduce((sum, { categoryId, num }) => sum + (categoryId === id ? num : 0), 0),
  }
}
