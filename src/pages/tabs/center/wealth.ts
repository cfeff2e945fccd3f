import { computed, reactive, shallowRef } from 'vue'
import { useOwnData } from '@/hooks/useOwnData'
import { decoratePromise } from '@/platform/result'
import { useRootStore } from '@/store/root'
import { $api } from '@/utils/api'
import { $http, type GatewayReply, type MallReply, quietly, type Reply } from '@/utils/appRequest'
import { rememberUser } from '@/utils/appRequest/session'
import { getServiceCardListApi } from '@/utils/services/serviceCard'

type Figure = number | string | null | undefined

interface Wealth {
  points?: number
  /** of the stored-value cards, yuan */
  balance?: number
  /** vouchers of the mall */
  productCoupon?: number
  /** coupons of the hospitals */
  shopCoupon?: number
  serviceCard?: number
}
type Counter = keyof Wealth

const usableCards = { cardTypeList: [5, 1, 7, 2], batchStatusList: [0, 1, 4, 5] }

/** How each counter is loaded. An answer that is not a figure leaves the counter as it was. */
const sources: Record<Counter, (telephone?: string) => Promise<Figure>> = {
  async points() {
    const { code, integral } = await $http.local.get<{ code: number; integral: Figure }>($api.getPoints, {
      page: 1,
      curpage: 1,
    })
    return Number(code) === 200 ? integral : undefined
  },
  async balance() {
    const { data } = await $http.scrm.get<Reply<{ balance?: Figure }>>($api.getCardBalance)
    return data.balance ?? 0
  },
  async productCoupon() {
    const query = { voucher_state: 1, curpage: 1, page: 100 }
    const { datas } = await $http.mall.post<MallReply<{ voucher_count?: Figure }>>(
      `${$api.getMyVoucher}&page=11`,
      query,
    )
    return datas.voucher_count ?? 0
  },
  async shopCoupon(telephone) {
    const query = { page: 1, size: 10, telephone, status: 1 }
    const { code, data } = await $http.order.get<Reply<{ total?: Figure }>>($api.getCouponList, query)
    return Number(code) === 0 ? (data.total ?? 0) : undefined
  },
  async serviceCard() {
    const { result } = await getServiceCardListApi<GatewayReply<{ result: unknown[] }>>(usableCards)
    return result.result.length
  },
}

const counters = Object.keys(sources) as Counter[]

/**
 * What the user owns. The counters are loaded one by one: if one fails, the others still show, and it stays undefined.
 * For a signed-out user all of them are 0.
 */
export function useWealth() {
  const root = useRootStore()
  const wealthDetail = reactive<Wealth>({})
  /** nothing has come yet for this user */
  const waits = shallowRef(false)

  async function refresh(counter: Counter) {
    const isSameUser = rememberUser()
    // a counter that could not be loaded says so itself
    const [, figure] = await decoratePromise(quietly(() => sources[counter](root.userinfo.wechatMobile)))
    const value = Number(figure ?? NaN)
    if (!Number.isNaN(value) && isSameUser()) wealthDetail[counter] = value
  }
  async function getWealthDetail() {
    const isSameUser = rememberUser()
    await Promise.all(counters.map(refresh))
    if (isSameUser()) waits.value = false
  }

  function forget() {
    for (const counter of counters) wealthDetail[counter] = root.isLogin ? undefined : 0
    waits.value = root.isLogin
  }
  useOwnData(getWealthDetail, forget)
  return { wealthDetail, waits, healthVal: computed(() => (root.isLogin ? root.memberInfo.health_val : 0)) }
}
