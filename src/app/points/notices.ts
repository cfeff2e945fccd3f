import { $conf } from '@/config/subscribe'
import { decoratePromise } from '@/platform/result'
import { useNoticeStore } from '@/store/notice'
import { callSubscribe, handleSubscribe, handleSubscribeMsg } from '@/utils/subscribe'
import { wechat } from '@/utils/wechat'

const ON = 1
const OFF = 2

/** Turns on notices about the user's points; false when none was allowed. */
export async function turnNoticesOn() {
  const answers = await callSubscribe('templateId.integral', true)
  if (!answers.some(({ isAccept }) => isAccept)) return false
  await handleSubscribe('integral', ON)
  for (const { isAccept, templateId } of answers)
    await decoratePromise(handleSubscribeMsg([templateId], isAccept ? 1 : 0))
  return true
}

async function turnNoticesOff() {
  await handleSubscribe('integral', OFF)
  await decoratePromise(handleSubscribeMsg($conf.templateId.integral, 0))
}

export async function switchNotices() {
  if (useNoticeStore().integral === ON) await turnNoticesOff()
  // where the app cannot ask, the mini program can
  else if (!(await turnNoticesOn())) wechat.guideMiniProgram()
}
