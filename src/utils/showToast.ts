import { showToast as toast, type ToastOptions } from '@/platform/feedback'

/** As the toast of `platform/feedback`, but it keeps taps away, and resolves after the wait. */
export function showToast(title: string, options: ToastOptions = {}, wait = 2000): Promise<void> {
  toast(title, { duration: 2000, mask: true, ...options })
  return wait ? new Promise(resolve => setTimeout(resolve, wait)) : Promise.resolve()
}
