import { onUnmounted, watch } from 'vue'
import { useLatest } from '@/hooks/guards'
import { onShow, usePage } from '@/platform/pageEvents'
import { decoratePromise } from '@/platform/result'
import { useRootStore } from '@/store/root'
import { rememberUser } from '@/store/root/user'
import type { Id } from '@/store/types'
import { $api } from '@/utils/api'
import { $http, type GatewayReply, type MallReply, type Reply } from '@/utils/appRequest'
import { askQuietly } from '@/utils/askFor'
import { checkLogin2 } from '@/utils/login'
import { useTurns } from './turns'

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
  /** what the vouchers lie on, and the page that it leads to */
  img_url?: string
  wx_path?: string
  voucher?: OfferedVoucher[] | null
}

/** The user's leave to pay from their deposit without a password. */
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
  /** what the server has for this tab is known to its own component */
  server: undefined
}

/** ms after the sign-in and the last change of the user's records */
const CALM = 1000

/**
 * Finds out what has to rise over the home page. `wasNewPerson` is the user's standing when the page was opened: only
 * who becomes a new user while it is open is greeted as one.
 */
export function useHomePopups(wasNewPerson: number) {
  const root = useRootStore()
  const turns = useTurns<HomePopups>()
  const { turn, ask, leave } = turns

  async function findVouchers() {
    const call = $http.mall.post<MallReply<VoucherOffer>>($api.getIndexVoucher, { con_type: 1 }, { silent: true })
    const reply = await askQuietly(call)
    if (reply?.datas?.show) ask('vouchers', reply.datas)
  }
  void findVouchers()

  /** Once each time the app comes to the front. */
  async function checkAgreement() {
    const { userId } = root.userinfo
    if (!userId || !root.protocolIsShow) return
    const isSameUser = rememberUser()
    const query = { customerId: userId, protocolType: 1, source: 1 }
    const reply = await askQuietly(
      $http.post<GatewayReply<DepositAgreement[] | null>>($api.userDepositAgreement, query, { silent: true }),
    )
    if (!Array.isArray(reply?.result) || !isSameUser()) return
    const agreement = reply.result.find(({ protocolType }) => Number(protocolType) === 1)
    if (Number(agreement?.protocolStatus) === 2) ask('agreement', agreement!)
    else if (agreement) leave('agreement')
    root.SET_PROTOCOLISSHOW(false)
  }
  onShow(checkAgreement)
  if (usePage().phase === 'shown') void checkAgreement()

  async function greetNewcomer(now: number, before: number) {
    if (now !== 1) return leave('newcomer')
    void decoratePromise(root.getNewPersonConfig())
    const query = { from: 'index', page: 1, page_size: 4 }
    const reply = await askQuietly(
      $http.local.get<Reply<NewcomerGoods[] | null>>($api.getNewPeopleGoodsList, query, { silent: true }),
    )
    const goods = reply?.data ?? []
    const isWelcome = before === 0 && root.isNewPerson === 1 && root.newPersonActive
    if (isWelcome && goods.length && !root.isShowPopups) ask('newcomer', goods)
  }
  // the first question may have failed
  onShow(() => root.isLogin && !root.isNewPerson && void decoratePromise(root.getIsNewPerson()))
  watch(() => root.isNewPerson, greetNewcomer)
  if (root.isNewPerson !== wasNewPerson) void greetNewcomer(root.isNewPerson, wasNewPerson)
  watch(
    () => root.newPersonActive,
    active => active || leave('newcomer'),
  )
  // this greeting and the server's popups don't follow one another in one run of the app
  watch(turn, now => {
    if (now?.name !== 'newcomer') return
    if (root.isShowPopups) leave('newcomer')
    else root.IS_SHOW_POPUPS()
  })

  const latest = useLatest()
  let timer: ReturnType<typeof setTimeout> | undefined
  async function askServer() {
    clearTimeout(timer)
    const isLatest = latest()
    if ((await checkLogin2()) && isLatest()) timer = setTimeout(() => ask('server', undefined), CALM)
  }
  watch([() => root.userinfo, () => root.petList], askServer, { immediate: true })
  onUnmounted(() => clearTimeout(timer))

  return turns
}
