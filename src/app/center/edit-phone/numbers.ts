import { makePhoneCall } from '@/platform/otherApps'
import { showModal, showToast } from '@/platform/feedback'
import { currentPage } from '@/platform/pages'
import { useRootStore } from '@/store/root'
import { accepted, replyMessage } from '@/utils/accepted'
import { codeOf } from '@/utils/appRequest/outcomes'
import { readReply, sessionEnded } from '@/utils/askFor'
import { verifyMobileNumApi } from '@/utils/services/account'

const LOGIN = 1
const BACKUP = 2
const TAKEN = 4002
/** the customer service can help: its number follows the message, after a "|" */
const NEEDS_SERVICE = 4004

async function showRefusal(reason: unknown, type: number) {
  if (sessionEnded(reason)) return
  const message = replyMessage(reason, '没有检查成功，请稍后重试')
  const status = codeOf(reason, 'statusCode')
  if (status === TAKEN) return showModal({ content: message, showCancel: false, confirmText: '关闭' })
  if (status !== NEEDS_SERVICE || type !== LOGIN) return showToast(message, { duration: 2000, mask: true })
  const [content, phone] = message.split('|')
  const answer = await showModal({ content, showCancel: Boolean(phone), confirmText: phone ? '拨打电话' : '关闭' })
  if (answer === 'confirm' && phone) await makePhoneCall(phone)
}

/** Whether the account can have this number; tells the user why not. */
async function isFree(newMobile: string, type: number) {
  const page = currentPage()
  const call = verifyMobileNumApi({ userId: useRootStore().userinfo.userId, newMobile, type }, { hideError: true })
  const [refusal] = await readReply(call, accepted)
  // nobody who has left the form meanwhile needs to know
  if (refusal && currentPage() === page) void showRefusal(refusal, type)
  return !refusal
}
export const canBeLoginNumber = (phone: string) => isFree(phone, LOGIN)
export const canBeBackupNumber = (phone: string) => isFree(phone, BACKUP)
