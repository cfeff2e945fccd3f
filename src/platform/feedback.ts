import { reactive } from 'vue'
import { usePage } from './pageEvents'
import { currentPage, takeBackKey } from './pages'

/* Toast, waiting indicator, dialog and action sheet. Showing or hiding one leaves the others as they are. */

export interface ToastOptions {
  icon?: 'none' | 'success' | 'error'
  /** ms */
  duration?: number
  /** keeps taps away from the page while it shows */
  mask?: boolean
}

export interface ModalOptions {
  title?: string
  content?: string
  showCancel?: boolean
  cancelText?: string
  confirmText?: string
  cancelColor?: string
  confirmColor?: string
}
/** `dismiss`: the dialog went away without an answer (back key, page left). It never counts as cancel. */
export type ModalAnswer = 'confirm' | 'cancel' | 'dismiss'

interface OpenModal extends ModalOptions {
  id: number
  answer: (answer: ModalAnswer) => void
}
interface OpenSheet {
  id: number
  title: string
  items: string[]
  choose: (index: number) => void
}

export const feedback = reactive({
  toast: undefined as ({ text: string } & ToastOptions) | undefined,
  modals: [] as OpenModal[],
  sheet: undefined as OpenSheet | undefined,
})

let toastTimer: ReturnType<typeof setTimeout> | undefined

export function showToast(text: string, options: ToastOptions = {}) {
  clearTimeout(toastTimer)
  feedback.toast = text ? { text, ...options } : undefined
  toastTimer = setTimeout(hideToast, options.duration ?? 2000)
}
export function hideToast() {
  clearTimeout(toastTimer)
  feedback.toast = undefined
}

/**
 * The waiting indicator of the calling component's page; with `mask` it keeps taps away. It shows only while this page
 * is in front, so that nobody who has left is held up: call `useWaiting` in `setup`, since after an `await` another page
 * may be on top. One `hideLoading` closes it, however often it was shown.
 */
export function useWaiting() {
  const page = usePage()
  return {
    showLoading(text = '', mask = true) {
      page.waiting = { text, mask }
    },
    hideLoading() {
      page.waiting = undefined
    },
  }
}

let lastId = 0

/** Asks the user. A dialog that is asked for while another one is open shows after it. */
export function showModal(options: ModalOptions): Promise<ModalAnswer> {
  return new Promise(resolve => {
    const id = ++lastId
    const answer = (given: ModalAnswer) => {
      const index = feedback.modals.findIndex(modal => modal.id === id)
      if (index < 0) return
      feedback.modals.splice(index, 1)
      releaseKey()
      resolve(given)
    }
    const releaseKey = takeBackKey(() => answer('dismiss'))
    feedback.modals.push({ ...options, id, answer })
  })
}

/**
 * `showModal` for the calling component's page, for questions that follow an answer of a service: who has left the page
 * meanwhile is not asked, which counts as `dismiss`, and may read a toast instead.
 */
export function useModal() {
  const page = usePage()
  return async (options: ModalOptions, textIfLeft = ''): Promise<ModalAnswer> => {
    if (currentPage() === page) return showModal(options)
    if (textIfLeft) showToast(textIfLeft, { duration: 3000 })
    return 'dismiss'
  }
}

/** Closes open dialogs without an answer. This also happens when the user leaves the page that opened them. */
export function dismissModals() {
  for (const modal of [...feedback.modals]) modal.answer('dismiss')
  feedback.sheet?.choose(-1)
}

/** Offers choices from the bottom of the screen; answers with the index, or -1 for none. */
export function showActionSheet(items: string[], title = ''): Promise<number> {
  feedback.sheet?.choose(-1)
  return new Promise(resolve => {
    const id = ++lastId
    const choose = (index: number) => {
      if (feedback.sheet?.id !== id) return
      feedback.sheet = undefined
      releaseKey()
      resolve(index)
    }
    const releaseKey = takeBackKey(() => choose(-1))
    feedback.sheet = { id, title, items, choose }
  })
}
