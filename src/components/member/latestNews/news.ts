import { computed, shallowReactive, shallowRef, watch } from 'vue'
import { useLatest } from '@/hooks/guards'
import { useToday } from '@/hooks/useCountdown'
import { whenSignedIn } from '@/hooks/whenSignedIn'
import { decoratePromise } from '@/platform/result'
import { getStorageSync, setStorageSync } from '@/platform/storage'
import { useRootStore } from '@/store/root'
import { $api } from '@/utils/api'
import { postRequest, quietly, type Reply } from '@/utils/appRequest'
import { demand } from '@/utils/askFor'
import { localTime } from '@/utils/localTime'
import { figureText } from '@/utils/money'
import type { RouteArgument } from '@/utils/router'
import { getMemberNewMessageApi } from '@/utils/services/member'

export interface News {
  type: string
  /** as it is shown; entries without it are left out */
  datetime?: string
  content?: string
  /** of a bill */
  orderNumber?: string
  paidAt?: string
}

interface StoreBill {
  orderNumber: string
  /** "YYYY-MM-DD HH:mm:ss" */
  createdDate?: string
  /** yuan */
  totalAmount?: number | string
}

const kinds: Record<string, { label: string; page: (news: News) => RouteArgument } | undefined> = {
  bill: {
    label: '门店账单',
    page: ({ orderNumber }) => ({
      path: '/app/center/shop-consume-detail/index',
      query: { orderNumber, rmaNumber: orderNumber, status: 'payed' },
    }),
  },
  health: { label: '会员健康值', page: () => '/app/center/member-center/health-value-detail/index' },
  med_record: { label: '我的病历', page: () => '/app/onlineInquiries/historyCaseList' },
  integral: { label: '积分发放', page: () => '/app/points/center/my' },
}
export const labelOf = ({ type }: News) => kinds[type]?.label ?? ''
/** The page with more about an entry; undefined for kinds that the app does not know. */
export const pageOf = (news: News) => kinds[news.type]?.page(news)

/** The latest of the bills that the user has paid today in a hospital, whose cash system has customers of its own. */
async function findBill(scrmId: string): Promise<News[]> {
  const [, customerIdList] = await quietly(() => postRequest<unknown[]>($api.qureyzluserid, { scrmId }))
  if (!customerIdList) return []
  const today = localTime().slice(0, 10)
  const period = { startDate: `${today} 00:00:00`, endDate: `${today} 23:59:59`, pageIndex: 1, pageSize: 10 }
  const query = { customerIdList, ...period }
  const [, bills] = await quietly(() => postRequest<StoreBill[]>($api.queryPayedList, query))
  return (bills ?? []).slice(0, 1).map(({ createdDate, totalAmount, orderNumber }) => ({
    type: 'bill',
    paidAt: createdDate ?? today,
    content: `-￥${figureText(totalAmount)}`,
    orderNumber,
  }))
}

/** "今天 09:05", on later days "12-31 09:05". */
const dated = (bill: News, today: string): News => {
  const [day = '', time = ''] = bill.paidAt?.split(/[ T]/) ?? []
  return { ...bill, datetime: `${day === today ? '今天' : day.slice(5)} ${time.slice(0, 5)}` }
}

async function findMessages(): Promise<News[]> {
  const reply = await demand(
    getMemberNewMessageApi<Reply<Record<string, Omit<News, 'type'> | null> | null>>({}, { hideError: true }),
  )
  return Object.entries(reply.data ?? {}).map(([type, message]) => ({ ...message, type }))
}

/** Storage key of the number of entries shown last: the card keeps room for as many while it loads. */
const COUNT = 'latestNewsCount'
const USUAL = 3

/** The latest events of the signed-in user's account, and how many are expected while they load. */
export function useNews() {
  const root = useRootStore()
  const latest = useLatest()
  const found = shallowReactive({ bills: [] as News[], messages: [] as News[] })
  const today = useToday()
  const news = computed(() =>
    [...found.bills.map(bill => dated(bill, today.value)), ...found.messages].filter(({ datetime }) => datetime),
  )
  const expected = shallowRef(0)
  let hasFailed = false
  /** what failed is asked for again when the page shows */
  const retries = shallowRef(0)
  whenSignedIn(() => hasFailed && retries.value++)

  watch(
    [() => root.userinfo, today, retries] as const,
    async ([{ userId }, day, retry], [before, dayBefore, retryBefore]) => {
      const isLatest = latest()
      if (userId !== before?.userId) Object.assign(found, { bills: [], messages: [] })
      if (userId !== before?.userId || hasFailed) {
        expected.value = userId ? (getStorageSync<number>(COUNT) ?? USUAL) : 0
      }
      hasFailed = false
      if (!userId) return
      const show = async (kind: keyof typeof found, search: Promise<News[]>) => {
        const [failure, events = []] = await decoratePromise(search)
        if (failure && isLatest()) hasFailed = true
        // after midnight, and when only the messages had failed, the last bill stays until there is a newer one
        const isOutdated = events.length > 0 || kind !== 'bills' || (day === dayBefore && retry === retryBefore)
        if (isLatest() && isOutdated) found[kind] = events
      }
      await Promise.all([show('bills', findBill(userId)), show('messages', findMessages())])
      if (!isLatest()) return
      expected.value = 0
      if (!hasFailed) setStorageSync(COUNT, news.value.length)
    },
    { immediate: true },
  )
  return { news, expected }
}
