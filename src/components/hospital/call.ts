import { envConfig } from '@/config/env'
import { makePhoneCall } from '@/platform/otherApps'
import { showActionSheet, showToast } from '@/platform/feedback'

/** Calls a hospital; where it has several numbers, the user chooses one. */
export async function callHospital({ hospitalPhone }: { hospitalPhone?: string }) {
  const numbers = (hospitalPhone ?? '')
    .split('/')
    .map(number => number.trim())
    .filter(Boolean)
  if (!numbers.length) return showToast('服务未开通，稍等片刻')
  const index = numbers.length > 1 ? await showActionSheet(numbers) : 0
  const number = numbers[index]
  if (number) await makePhoneCall(number)
}

/** Calls the group's customer service. */
export async function callHotline() {
  if (envConfig.VUE_APP_HOTLINE) await makePhoneCall(envConfig.VUE_APP_HOTLINE)
  else showToast('客服电话暂未开通')
}
