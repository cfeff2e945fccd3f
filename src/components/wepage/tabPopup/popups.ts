import type { Id } from '@/utils/wire'
import { computed, onScopeDispose, shallowReactive, toRefs } from 'vue'
import { decoratePromise } from '@/platform/result'
import { $conf } from '@/config/subscribe'
import { useLatest } from '@/hooks/guards'
import { useRootStore } from '@/store'
import { $api } from '@/utils/api'
import { $http, type GatewayReply } from '@/utils/appRequest'
import { askQuietly } from '@/utils/askFor'

/** The tab pages, and the popup that greets a new user on inner pages. */
export type PopupKind = keyof typeof $conf.userPopupCode | 'registEven'

export interface PopupCoupon {
  couponId: Id
  /** 2 an amount, else a discount */
  templateType?: Id
  templateValue?: Id
  minConsumption?: Id
  couponName?: string
  startTime?: string
  endTime?: string
  /** 2 of the mall, else of the shops */
  couponType?: Id
}
export interface PopupGoods {
  goodsId: Id
  goodsImage?: string
  goodsPrice?: Id
  goodsName?: string
}
export interface UserPopup {
  popupCode?: Id
  /** 1 picture, 3 red packet with coupons, 4 goods */
  specialType?: Id
  headImg?: string
  footImg?: string
  inputUrl?: string
  /** 2: the picture is no link */
  jumpType?: Id
  /** 1: the link is a page of the app */
  jumpLink?: Id
  /** 1: it may come again, so it is not reported as seen */
  frequency?: Id
  couponList?: PopupCoupon[] | null
  productList?: PopupGoods[] | null
}

/** ms between two popups, and until an opened red packet shows its coupons */
const NEXT_DELAY = 500
const PACKET_DELAY = 300

/** The popups that the server has for a user, one after another. `open` says whether one is on the screen. */
export function usePopupChain() {
  const root = useRootStore()
  const latest = useLatest()
  const state = shallowReactive({
    open: false,
    /** the popup on the screen, or the one just closed */
    current: undefined as UserPopup | undefined,
    /** the red packet on the screen shows its coupons */
    isOpenPacke: false,
  })
  let kind: PopupKind = 'home'
  let waiting: UserPopup[] = []
  let timer: ReturnType<typeof setTimeout> | undefined
  const later = (step: () => void, wait: number) => {
    clearTimeout(timer)
    timer = setTimeout(step, wait)
  }
  onScopeDispose(() => clearTimeout(timer))

  const isSealed = computed(() => Number(state.current?.specialType) === 3 && !state.isOpenPacke)

  function mayAsk() {
    const { userId, newUser } = root.userinfo
    if (!userId) return false
    if (kind === 'registEven') return Boolean(newUser) && !root.isOneRegitPopup
    return root.tabPopupIsShow[kind] && !(kind === 'home' && root.isShowPopups)
  }

  function request() {
    const { userId } = root.userinfo
    if (kind === 'registEven') {
      const event = { eventCode: '1000000000001' }
      return $http.post<GatewayReply<UserPopup[]>>($api.UserEventPopup, event, { hideError: true })
    }
    const query = { userId, moduleCode: $conf.userPopupCode[kind] }
    return $http.post<GatewayReply<UserPopup[]>>($api.getUserPopup, query, { hideError: true })
  }

  /** Asks for the popups of a kind and shows them; each tab asks once while the app stays in front. */
  async function show(wanted: PopupKind) {
    kind = wanted
    if (!mayAsk()) return
    const isLatest = latest()
    clearTimeout(timer)
    state.isOpenPacke = false
    const reply = await askQuietly(request())
    const found = Array.isArray(reply?.result) ? reply.result : []
    if (wanted !== 'registEven') root.SET_TABPOPUPISSHOW({ key: wanted, flag: false })
    if (!found.length || !isLatest()) return
    if (wanted === 'registEven') root.SET_ISONEREGITPOPUP(true)
    else root.IS_SHOW_POPUPS()
    waiting = found.slice(1)
    state.current = found[0]
    state.open = true
  }

  /** Called when a popup has closed: reports it as seen and shows the next one. */
  function closed() {
    if (!state.current || isSealed.value) return
    const { popupCode, frequency } = state.current
    const { userId } = root.userinfo
    if (userId && Number(frequency) !== 1 && kind !== 'registEven') {
      void decoratePromise($http.post($api.setUserPopupLog, { userId, popupCode }, { hideError: true }))
    }
    later(() => {
      state.isOpenPacke = false
      state.current = waiting.shift()
      state.open = Boolean(state.current)
      // the tab may have been allowed to ask anew meanwhile
      if (!state.open && kind !== 'registEven') root.SET_TABPOPUPISSHOW({ key: kind, flag: false })
    }, NEXT_DELAY)
  }

  /** The red packet closes and comes back as its coupons. */
  function openPacket() {
    state.open = false
    later(() => {
      state.isOpenPacke = true
      state.open = true
    }, PACKET_DELAY)
  }

  return { ...toRefs(state), isSealed, kind: () => kind, show, closed, openPacket }
}
