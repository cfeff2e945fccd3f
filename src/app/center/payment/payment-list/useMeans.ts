import { computed, watch } from 'vue'
import type { PaymentListQuery } from '@/domain/payment/pageQueries'
import { type LoadState, useLoad } from '@/hooks/useLoad'
import { useModal } from '@/platform/feedback'
import { onShow } from '@/platform/pageEvents'
import { useRootStore } from '@/store/root'
import { replyMessage } from '@/utils/accepted'
import { $api } from '@/utils/api'
import { $http } from '@/utils/appRequest'
import { readReply } from '@/utils/askFor'
import { getValueCards } from '@/domain/payment/valueCards'

/** What the user can pay an order with: the cards that the service chose for it, and whether there is a pay password. */
export function useMeans({ orderType, finance_code: financeCode }: Partial<PaymentListQuery>, amount: number) {
  /** why there are no cards, in the service's words */
  let reason = ''
  const cards = useLoad(
    async () => {
      const reply = await readReply(getValueCards({ orderType, amount, financeCode }))
      reason = replyMessage(reply[0], '')
      return reply
    },
    ({ data }) => data?.cards ?? [],
  )
  const password = useLoad(
    () => $http.scrm.post<{ is_pwd?: unknown }>($api.hasCardpwd, { mobile: useRootStore().userinfo.wechatMobile }),
    ({ is_pwd }) => Boolean(is_pwd),
  )
  const load = () => Promise.all([cards.load(), password.load()])
  /** One state for both requests, so that the user reads about a failure once. */
  const state = computed<LoadState>(() => {
    const states = [cards.state.value, password.state.value]
    return (['loading', 'signedOut', 'failed'] as const).find(one => states.includes(one)) ?? 'ready'
  })

  const showModal = useModal()
  /** The dialog has been shown. Later failures only show on the page, or the user could never get past the dialog. */
  let told = false
  watch(state, async now => {
    if (now !== 'failed' || told) return
    told = true
    const content = ['数据未加载完全', reason].filter(Boolean).join('\n')
    const answer = await showModal({
      title: '提示',
      content,
      showCancel: false,
      confirmText: '关闭',
      confirmColor: '#ECA624',
    })
    if (answer === 'confirm') void load()
  })
  onShow(() => {
    told = false
    void load()
  })

  return {
    cards: cards.answer,
    chosen: computed(() => cards.answer.value?.filter(card => card.is_checked)),
    hasPassword: password.answer,
    state,
    load,
  }
}
export type Means = ReturnType<typeof useMeans>
