import type { Reply } from '@/utils/appRequest'
import type { Id } from '@/store/types'
import { askForPair } from '@/utils/services/endpoint'

/** A video in which an expert explains something. */
export interface Talk {
  id?: Id
  material_name?: string
  /** cover */
  material_face?: string
  material_url?: string
}

export const getTalks = askForPair<Reply<Talk[] | null> & { page_count?: number }>(
  'online',
  'get',
  '/user-api/doctor/get-expert-interview',
)

/** The video that the address of the player holds; none where it is broken. */
export function readTalk(detail = ''): Talk | undefined {
  try {
    const talk = JSON.parse(detail) as Talk | null
    return talk?.material_url ? talk : undefined
  } catch {
    return undefined
  }
}
