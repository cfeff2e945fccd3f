import { computed, watch } from 'vue'
import { currentPage } from '@/platform/pages'
import { decoratePromise } from '@/platform/result'
import { useMallStore } from '@/store/mall'
import type { MallCartGoods } from '@/store/types'
import type { Id } from '@/utils/wire'
import { $api } from '@/utils/api'
import { quietly } from '@/utils/appRequest'
import { sessionEnded, tellRefusal } from '@/utils/askFor'
import { openCheckout } from '@/domain/order/purchase'
import { report } from '@/utils/report'
import { askForPair } from '@/utils/services/endpoint'
import { type CartStore, inStock, isAllSelected, orderOf } from './lines'

const saveSelectionApi = askForPair('mall', 'post', $api.getCartCheck, { hideError: true })

/** The new quantity is saved this long after the last tap, in ms. */
const SAVE_DELAY = 1000

type Change = Partial<Pick<MallCartGoods, 'cart_state' | 'goods_num'>>

/** The cart as the user sees it: the mall's copy with what they have changed since. */
export function useCart() {
  const mall = useMallStore()

  /** Changes that the mall has not saved yet, by line. They are applied again to every new copy of the cart. */
  const unsaved = new Map<Id, Change>()
  watch(
    () => mall.cart,
    ({ cart_list }) => {
      for (const store of cart_list) {
        for (const line of store.goods) Object.assign(line, unsaved.get(line.cart_id))
        store.checked = isAllSelected(store)
      }
    },
    { immediate: true, flush: 'sync' },
  )
  function change(line: MallCartGoods, fields: Change) {
    Object.assign(line, fields)
    unsaved.set(line.cart_id, { ...unsaved.get(line.cart_id), ...fields })
  }
  function saved(id: Id, name: keyof Change, value: unknown) {
    const left = { ...unsaved.get(id) }
    if (left[name] === value) delete left[name]
    if (Object.keys(left).length) unsaved.set(id, left)
    else unsaved.delete(id)
  }

  /* Changes and reads of the cart are sent one after another, so that no answer is older than the last change. */
  let queue: Promise<unknown> = Promise.resolve()
  function inTurn<T>(work: () => Promise<T>): Promise<T> {
    const done = queue.then(work)
    queue = decoratePromise(done)
    return done
  }

  async function readCart() {
    const [error] = await decoratePromise(quietly(() => mall.refreshCart()))
    if (!error) return true
    // an empty page shows the failure itself
    if (mall.cart.cart_list.length) tellRefusal(error)
    else sessionEnded(error)
    return false
  }
  const refresh = () => inTurn(readCart)
  /** how many changes have failed */
  let failures = 0
  /** Changes the cart. If that fails, after words of its own, the cart is read again: the user sees its true state. */
  const act = (work: () => Promise<void>) =>
    inTurn(async () => {
      const [error] = await decoratePromise(work())
      if (!error) return
      await decoratePromise(quietly(() => mall.refreshCart()))
      failures++
    })

  async function select(lines: MallCartGoods[], isSelected: boolean) {
    const cart_state = isSelected ? '1' : '0'
    const changed = lines.filter(line => line.cart_state !== cart_state)
    for (const line of changed) change(line, { cart_state })
    await inTurn(() =>
      Promise.all(
        changed.map(async ({ goods_id, cart_id }) => {
          await saveSelectionApi({ goods_id, cart_id, cart_state, check_all: 0 })
          saved(cart_id, 'cart_state', cart_state)
        }),
      ),
    )
  }
  function selectStore(store: CartStore, isSelected: boolean) {
    store.checked = isSelected
    void select(store.goods.filter(inStock), isSelected)
  }
  function selectLine(store: CartStore, line: MallCartGoods, isSelected: boolean) {
    void select([line], isSelected)
    store.checked = isAllSelected(store)
  }

  /** The quantity and the variant of a line are saved together. After a refusal the cart shows again what holds. */
  async function saveLine(cart_id: Id, goods_id: Id, quantity: number) {
    const [error] = await decoratePromise(mall.changeCartGoodsCount({ cart_id, goods_id, quantity }))
    saved(cart_id, 'goods_num', quantity)
    if (error) throw error
  }

  const waiting = new Map<Id, { send: () => Promise<void>; timer: ReturnType<typeof setTimeout> }>()
  function changeCount(line: MallCartGoods, quantity: number) {
    const { cart_id } = line
    change(line, { goods_num: quantity })
    clearTimeout(waiting.get(cart_id)?.timer)
    const send = () => {
      report('商城购物车-增加或减少购物车商品数量', 'click')
      waiting.delete(cart_id)
      return act(async () => {
        // since the tap the line may have got another variant, or have been removed
        const now = mall.cart.cart_list.flatMap(({ goods }) => goods).find(other => other.cart_id === cart_id)
        if (now) await saveLine(cart_id, now.goods_id, quantity)
        else saved(cart_id, 'goods_num', quantity)
      })
    }
    waiting.set(cart_id, { send, timer: setTimeout(send, SAVE_DELAY) })
  }

  const order = computed(() => orderOf(mall.cart.cart_list))
  /** Opens the checkout once the mall has made all changes. After a refusal the user sees what holds before they go on. */
  async function toPay() {
    const page = currentPage()
    const before = failures
    for (const { send, timer } of waiting.values()) {
      clearTimeout(timer)
      void send()
    }
    await queue
    if (failures > before || currentPage() !== page) return
    const { cartIdStr } = order.value
    if (cartIdStr && mall.cart.cart_count > 0) openCheckout({ cart_id: cartIdStr, ifcart: 1 })
  }

  return {
    order,
    refresh,
    selectStore,
    selectLine,
    changeCount,
    remove: ({ cart_id }: MallCartGoods) => act(() => mall.removeCart(cart_id)),
    /** Replaces the SKU of a line. */
    changeSku({ cart_id, goods_num }: MallCartGoods, goods_id: Id) {
      clearTimeout(waiting.get(cart_id)?.timer)
      waiting.delete(cart_id)
      return act(() => saveLine(cart_id, goods_id, Number(goods_num)))
    },
    toPay,
  }
}
