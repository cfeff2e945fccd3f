import { getStorageSync, setStorageSync } from '@/platform/storage'

/** What the user tells, and keeps until it is sent. */
export interface Feedback {
  content: string
  /** addresses, with commas between them */
  images: string
  phone: string
  /** 0 a proposal, 1 a question, 2 a complaint */
  type: number
}

const KEY = 'feedbackForm'
export const emptyFeedback = (): Feedback => ({ content: '', images: '', phone: '', type: 0 })

export function readDraft(): Feedback {
  const { content = '', images = '', phone = '', type = 0 } = getStorageSync<Partial<Feedback>>(KEY) ?? {}
  return { content, images, phone, type }
}
export const keepDraft = (feedback: Feedback) => setStorageSync(KEY, feedback)
