import { envConfig } from '@/config/env'
import { showToast } from '@/platform/feedback'
import { decoratePromise } from '@/platform/result'
import { $api } from '@/utils/api'
import { $http, type GatewayReply } from '@/utils/appRequest'
import { askRepeatable } from '@/utils/askFor'

/**
 * Address of a picture with the code that opens a page of the mini program; `parameter` reaches the page as its
 * `scene`. Answers with nothing when the service failed; a toast has said so.
 */
export async function getQrCode(parameter: string, pagePath: string) {
  const request = { parameter, pagePath, companyCode: envConfig.VUE_APP_COMPANY_CODE }
  const call = $http.post<GatewayReply<string>>($api.getQrCode, request, { hideError: true })
  const reply = await askRepeatable(decoratePromise(call))
  if (reply && !reply.result) showToast('图片生成失败，请重试')
  return reply?.result
}
