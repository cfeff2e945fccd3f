import { setClipboard } from '@/platform/clipboard'
import { showToast, type ToastOptions } from '@/platform/feedback'

/** Copies a text to the clipboard and says so; `options` are those of the toast. */
export async function copyText(text: string | number, options?: ToastOptions) {
  if (await setClipboard(text)) showToast('复制成功', options)
}
