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
