import { setClipboard } from '@/platform/device'
import { showToast } from '@/platform/feedback'

/** Copies a text to the clipboard and shows that it is there. */
export async function copyText(text: string) {
  if (await setClipboard(text)) showToast('复制成功', { icon: 'success' })
}
