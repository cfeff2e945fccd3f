import type { Template } from '@/config/subscribe'
import { decoratePromise } from '@/platform/result'
import { useRootStore } from '@/store/root'
import type { Id } from '@/utils/wire'
import { $api } from '@/utils/api'
import { $http } from '@/utils/appRequest'
import { wechat } from '@/utils/wechat'

/**
 * Asks the user which notices they want about an order, and registers those. Never rejects: what the notices belong to
 * goes on without them.
 */
export async function registerNotices(templates: readonly Template[], order_sn: Id = '') {
  if (!templates.length) return
  const [, answer] = await decoratePromise(wechat.subscribeMsg(templates))
  const wx_info = templates.filter(({ template_id }) => answer?.selected?.includes(template_id))
  if (!wx_info.length) return
  const { openId: open_id, userId: user_id } = useRootStore().userinfo
  const order = { order_sn, open_id, user_id, wx_info }
  await decoratePromise($http.scrm.post($api.pinOrderSetSubscribeMessage, order, { hideError: true }))
}
