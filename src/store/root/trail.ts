import { reactive, toRefs } from 'vue'
import { $api } from '@/utils/api'
import { $http } from '@/utils/appRequest'
import { localTime } from '@/utils/localTime'
import { useGoodsStore } from '../goods'
import { setters } from '../setters'
import type { PageCrm, PageLinkStep, PageLinkV2Step, UserInfo } from '../types'
import type { Id } from '@/utils/wire'

/** The user asked for none of these reports: they neither tell of a failure nor close a page's loading indicator. */
const inBackground = { hideError: true }

/**
 * The pages that led the user to an order, in two formats, and the campaign that brought them. Reported with each
 * order.
 */
export function trailState(visitor: { userinfo: UserInfo }) {
  const state = reactive({
    pageLink: [] as PageLinkStep[],
    pageLinkV2: [] as PageLinkV2Step[],
    pageCrm: {} as PageCrm,
    pageScene: '' as Id,
    /** who shared the page that the user came by */
    share_staffid: '',
  })

  return {
    ...toRefs(state),
    ...setters(state, { SET_PAGE_CRM: 'pageCrm', SET_PAGE_SCENE: 'pageScene', SET_SHARE_STAFFID: 'share_staffid' }),
    SET_PAGE_LINK(step: PageLinkStep) {
      state.pageLink.push(step)
    },
    EMPTY__PAGE_LINK() {
      state.pageLink = []
    },
    SET_PAGE_LINK_V2(step: PageLinkV2Step) {
      state.pageLinkV2.push(step)
    },
    CLEAR_PAGE_LINK_V2() {
      state.pageLinkV2 = []
    },
    CLEAT_SHARESTAFFID() {
      state.share_staffid = ''
    },

    /** Reports the pages that led to a new order. After a failure they are kept and reported with the next one. */
    async setPageLink({ order_sn }: { order_sn: string }) {
      const { activityCode = '', channelCode = '', pageId = '' } = state.pageCrm
      const { openId = '', userId = '', unionId = '' } = visitor.userinfo
      const user = { openId, scrmId: userId, unionId }
      const campaign = { activityCode, channelCode, pageId, scanTime: localTime(), ...user }
      const visit = { scene: useGoodsStore().scene || '', link: state.pageLink }
      const step = activityCode || channelCode ? { ...visit, ...campaign } : visit
      await $http.local.post($api.setStepLog, { order_sn, step: JSON.stringify(step) }, inBackground)
      state.pageLink = []
    },

    /** As `setPageLink`, in the second format. The amount is in fen. */
    async reportPageLinkV2({ order_sn = '', product_type = '' as Id, amount = 0 }): Promise<void> {
      const scene = useGoodsStore().scene || ''
      const order = { order_sn, product_type, order_amount: amount || 0 }
      await $http.local.post($api.setPathLink, { scene, steps: state.pageLinkV2, ...order }, inBackground)
      state.pageLinkV2 = []
    },

    /**
     * Reports whether the user wants messages about an order: `answer` is the phone's answer with the order's number.
     */
    async setSubscribeLog(answer: { order_sn: Id; selected?: string[]; [templateId: string]: unknown }) {
      const { $conf } = await import('@/config/subscribe')
      const accepted = answer.selected?.length || $conf.templateId.orderTemplate.some(id => answer[id] === 'accept')
      await $http.local.post(
        $api.setSubscribeLog,
        { order_sn: String(answer.order_sn), status: accepted ? 1 : 2 },
        inBackground,
      )
    },
  }
}
