import { computed, shallowRef } from 'vue'
import { useLatest } from '@/hooks/guards'
import { showModal, showToast } from '@/platform/feedback'
import { onLoad, onShow } from '@/platform/pageEvents'
import { decoratePromise } from '@/platform/result'
import { useRootStore } from '@/store/root'
import { accepted, replyMessage } from '@/utils/accepted'
import { $api } from '@/utils/api'
import { $http } from '@/utils/appRequest'
import { sessionEnded } from '@/utils/askFor'
import { checkLogin } from '@/utils/login'
import type { PaymentListQuery } from '@/utils/payment/types'
import { getValueCards, type ValueCard } from '@/utils/payment/valueCards'

/** What the user can pay an order with: the cards that the service chose for it, and whether there is a pay password. */
export function useMeans(query: Partial<PaymentListQuery>, amount: number) {
  /** nothing until the service has answered */
  const cards = shallowRef<ValueCard[]>()
  const hasPassword = shallowRef<boolean>()
  const failed = shallowRef(false)
  const latest = useLatest()
  /** the user has been told of this failure; further ones show on the page only, or there would be no way past them */
  let told = false

  async function loadPassword() {
    const who = { mobile: useRootStore().userinfo.wechatMobile }
    const call = $http.scrm.post<{ is_pwd?: unknown }>($api.hasCardpwd, who, { hideError: true })
    const [error, reply] = await decoratePromise(call)
    if (!accepted(reply)) return sessionEnded(error) || fail()
    hasPassword.value = Boolean(reply.is_pwd)
  }

  async function loadCards() {
    const { orderType, finance_code: financeCode } = query
    const isLatest = latest()
    const [error, reply] = await getValueCards({ orderType, amount, financeCode })
    if (!isLatest()) return
    if (!accepted(reply)) return sessionEnded(error) || fail(replyMessage(error ?? reply, ''))
    cards.value = reply.data?.cards ?? []
  }

  function load() {
    failed.value = false
    void loadPassword()
    void loadCards()
  }

  async function fail(reason = '') {
    failed.value = true
    if (told) return reason && showToast(reason)
    told = true
    const answer = await showModal({
      title: '提示',
      content: ['数据未加载完全', reason].filter(Boolean).join('\n'),
      showCancel: false,
      confirmText: '关闭',
      confirmColor: '#ECA624',
    })
    if (answer === 'confirm') load()
  }

  onLoad(() => checkLogin())
  onShow(() => {
    told = false
    if (useRootStore().isLogin) load()
  })

  return {
    hasPassword,
    failed,
    load,
    cards,
    chosen: computed(() => cards.value?.filter(card => card.is_checked)),
  }
}
