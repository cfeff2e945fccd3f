import { onUnmounted, watch } from 'vue'
import { useLatest } from '@/hooks/guards'
import { onShow } from '@/platform/pageEvents'
import { decoratePromise } from '@/platform/result'
import { useRootStore } from '@/store/root'
import type { Id } from '@/utils/wire'
import { $api } from '@/utils/api'
import { $http, type GatewayReply, type MallReply, type Reply } from '@/utils/appRequest'
import { rememberUser } from '@/utils/appRequest/session'
import { askQuietly } from '@/utils/askFor'
import { checkLogin2 } from '@/utils/login'
import { usePopupQueue } from './popupQueue'

/** A voucher that the home page offers. */
export interface OfferedVoucher {
  voucher_t_id: Id
  /** 1: for the whole mall */
  voucher_t_type: Id
  voucher_t_title: string
  /** "0": it holds between two dates, in seconds; else `voucher_day_text` says how long */
  voucher_start_day: Id
  voucher_t_start_date?: Id
  voucher_t_end_date?: Id
  voucher_day_text?: string
  /** yuan */
  voucher_t_price: Id
  voucher_t_limit: Id
}
export interface VoucherOffer {
  show?: boolean | number
  /** the picture behind the vouchers, and the page that it opens */
  img_url?: string
  wx_path?: string
  voucher?: OfferedVoucher[] | null
}

/** The agreement that lets the user pay from their deposit without a password. */
export interface DepositAgreement {
  protocolType: Id
  /** 2: its terms have changed since it was signed */
  protocolStatus: Id
  protocolCode: Id
  protocolLevel: Id
}

/** Goods at a price for new users; in yuan. */
export interface NewcomerGoods {
  goods_id: Id
  goods_image_url?: string
  goods_short_name?: string
  goods_price: Id
  goods_normal_price: Id
}

interface HomePopups {
  vouchers: VoucherOffer
  agreement: DepositAgreement
  newcomer: NewcomerGoods[]
  /** its component asks the server itself */
  server: undefined
}

/** The server's popups are asked for so many ms after the last change of the user's records. */
const SERVER_DELAY = 1000

/**
 * Finds out which popups the home page has to show. `wasNewPerson` is the store's `isNewPerson` when the page opened:
 * only a user who turns out to be new while the page is open is greeted.
 */
export function useHomePopups(wasNewPerson: number) {
  const root = useRootStore()
  const popups = usePopupQueue<HomePopups>()
  const { current, add, remove } = popups

  async function findVouchers() {
    const call = $http.mall.post<MallReply<VoucherOffer>>($api.getIndexVoucher, { con_type: 1 }, { hideError: true })
    const reply = await askQuietly(call)
    if (reply?.datas?.show) add('vouchers', reply.datas)
  }
  void findVouchers()

  /** Once each time the app comes to the front. */
  async function checkAgreement() {
    const { userId } = root.userinfo
    if (!userId || !root.protocolIsShow) return
    const isSameUser = rememberUser()
    const query = { customerId: userId, protocolType: 1, source: 1 }
    const reply = await askQuietly(
      $http.post<GatewayReply<DepositAgreement[] | null>>($api.userDepositAgreement, query, { hideError: true }),
    )
    if (!Array.isArray(reply?.result) || !isSameUser()) return
    const agreement = reply.result.find(({ protocolType }) => Number(protocolType) === 1)
    if (Number(agreement?.protocolStatus) === 2) add('agreement', agreement!)
    else if (agreement) remove('agreement')
    root.SET_PROTOCOLISSHOW(false)
  }
  onShow(checkAgreement)
  function renewAgreement() {
    root.SET_PROTOCOLISSHOW(true)
    return checkAgreement()
  }

  async function greetNewcomer(now: number, before: number) {
    if (now !== 1) return remove('newcomer')
    void decoratePromise(root.getNewPersonConfig())
    const query = { from: 'index', page: 1, page_size: 4 }
    const reply = await askQuietly(
      $http.local.get<Reply<NewcomerGoods[] | null>>($api.getNewPeopleGoodsList, query, { hideError: true }),
    )
    const goods = reply?.data ?? []
    const isWelcome = before === 0 && root.isNewPerson === 1 && root.newPersonActive
    if (isWelcome && goods.length && !root.isShowPopups) add('newcomer', goods)
  }
  watch(() => root.isNewPerson, greetNewcomer)
  if (root.isNewPerson !== wasNewPerson) void greetNewcomer(root.isNewPerson, wasNewPerson)
  watch(
    () => root.newPersonActive,
    active => active || remove('newcomer'),
  )
  // until the app restarts, the user sees either this greeting or the server's popups, not both
  watch(current, now => {
    if (now?.name !== 'newcomer') return
    if (root.isShowPopups) remove('newcomer')
    else root.IS_SHOW_POPUPS()
  })

  const latest = useLatest()
  let timer: ReturnType<typeof setTimeout> | undefined
  async function askServer() {
    clearTimeout(timer)
    const isLatest = latest()
    if ((await checkLogin2()) && isLatest()) timer = setTimeout(() => add('server', undefined), SERVER_DELAY)
  }
  watch([() => root.userinfo, () => root.petList], askServer, { immediate: true })
  onUnmounted(() => clearTimeout(timer))

  return { ...popups, renewAgreement }
}
