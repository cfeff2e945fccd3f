export interface DialogOptions {
  /** `noTitle`: one centred text in place of title and body */
  mode?: 'dialog' | 'noTitle'
  title?: string
  /** markup in mode `dialog`, plain text in mode `noTitle` */
  content?: string
  cancelText?: string
  confirmText?: string
  /** Each handler takes the place of closing the dialog: it closes it itself. */
  cancelHandler?: () => unknown
  confirmHandler?: () => unknown
  closeIconHandler?: () => unknown
  showCloseIcon?: boolean
  showCancelButton?: boolean
  confirmButtonColor?: string
  cancelButtonColor?: string
  /** a tap beside the dialog closes it */
  maskClick?: boolean
}

export const dialogDefaults = (close: () => void): Required<DialogOptions> => ({
  mode: 'dialog',
  title: '提示',
  content: '',
  cancelText: '取消',
  confirmText: '确定',
  cancelHandler: close,
  confirmHandler: close,
  closeIconHandler: close,
  showCloseIcon: false,
  showCancelButton: true,
  confirmButtonColor: 'var(--health-text)',
  cancelButtonColor: '#0E0E0E',
  maskClick: false,
})

/** What a call leaves out stays as the last call set it. */
export function withOptions(current: Required<DialogOptions>, given: DialogOptions): Required<DialogOptions> {
  const set = Object.entries(given).filter(([, value]) => value !== undefined)
  return { ...current, ...Object.fromEntries(set) }
}
