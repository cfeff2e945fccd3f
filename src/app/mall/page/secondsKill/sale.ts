import { computed, shallowRef, watch } from 'vue'
import { firstToShow, type SaleSession, whenSessionBegins } from '@/components/goods/saleSessions'
import { usePagedList } from '@/hooks/usePagedList'
import { useLoad } from '@/hooks/useLoad'
import { useRootStore } from '@/store/root'
import type { Id } from '@/utils/wire'
import { $api } from '@/utils/api'
import { $http, type Reply } from '@/utils/appRequest'
import { askFor } from '@/utils/askFor'
import { checkLogin } from '@/utils/login'
import { callSubscribe } from '@/utils/subscribe'
import { wechat } from '@/utils/wechat'

/* A flash sale: its sessions, the goods of the chosen session, and reminders for sessions to come. */

export interface SaleGoods {
  cid: Id
  sku_id: Id
  product_name: string
  product_img: string
  /** fen */
  seckill_price: number
  original_price?: number
  stock_total: number
  stock_surplus: number
  /** 2: a reminder is set */
  sub_state: Id
}

const REMINDED = 2

/** How many whole percent of the goods are sold; 100 only when none is left. */
export function soldShare({ stock_total, stock_surplus }: Pick<SaleGoods, 'stock_total' | 'stock_surplus'>) {
  const sold = stock_total - Math.max(0, stock_surplus)
  return stock_total > 0 && sold > 0 ? Math.floor((sold / stock_total) * 100) : 0
}

/** A sale with the sessions whose ids `getSessionIds` finds. */
export function useSale(getSessionIds: () => Promise<Id | undefined>, page_size: number) {
  const buyer = () => {
    const { userId, openId } = useRootStore().userinfo
    return { user_id: userId, open_id: openId }
  }
  const chosenId = shallowRef<Id>()
  const sessions = useLoad(
    async () => {
      const cids = await getSessionIds()
      return $http.localNew.get<Reply<SaleSession[] | null>>($api.seckillList, { cids }, { hideError: true })
    },
    ({ data }) => data,
  )
  const chosen = computed(() => {
    const found = sessions.answer.value ?? []
    const index = found.findIndex(({ cid }) => cid === chosenId.value)
    // another day has other sessions
    return index < 0 ? firstToShow(found) : index
  })
  const session = computed(() => sessions.answer.value?.[chosen.value])
  const goods = usePagedList(
    page_index => {
      const query = { page_index, page_size, cids: session.value?.cid, ...buyer() }
      return $http.localNew.get<Reply<SaleGoods[] | null>>($api.seckillProductList, query)
    },
    { read: ({ data }) => ({ rows: data }), size: page_size, key: ({ sku_id }) => sku_id },
  )

  const idOf = () => session.value?.cid
  watch(idOf, cid => {
    chosenId.value = cid
    if (cid !== undefined) void goods.restart()
  })
  async function load() {
    const before = idOf()
    await sessions.load()
    if (before !== undefined && idOf() === before) await goods.reload()
  }
  function choose(index: number) {
    chosenId.value = sessions.answer.value?.[index]?.cid
    // a session may have begun or ended since
    void sessions.load()
  }
  whenSessionBegins(() => (sessions.state.value === 'loading' ? undefined : sessions.answer.value), load)

  /** Sets or cancels the reminder for goods. It is sent by WeChat, where the user has to allow such messages. */
  async function remind({ cid, sku_id, sub_state }: SaleGoods) {
    if (!checkLogin()) return
    const setsReminder = Number(sub_state) !== REMINDED
    if (setsReminder) {
      wechat.guideMiniProgram()
      if (!(await callSubscribe('templateId.secondsKill')).length) return
    }
    const notice = { cid, sku_id, ...buyer(), type: setsReminder ? 1 : 2 }
    const call = $http.localNew.post<Reply>($api.seckillProductNotice, notice, { hideError: true })
    if (!(await askFor(call, goods.reload))) return
    goods.rows.value = goods.rows.value.map(one =>
      one.sku_id === sku_id ? { ...one, sub_state: setsReminder ? REMINDED : 1 } : one,
    )
  }
  return { sessions, session, chosen, goods, load, choose, remind }
}
