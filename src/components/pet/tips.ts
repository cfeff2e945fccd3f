import type { Id } from '@/utils/wire'
import { $api } from '@/utils/api'
import type { Reply } from '@/utils/appRequest'
import { askForPair } from '@/utils/services/endpoint'

/* Written tips on pet care. */

export interface PetTip {
  pet_tips_id?: Id
  /** in lists */
  name?: string
  pic?: string
  /** of the tip itself */
  title?: string
  content?: string
  tags?: { tagValues: string }[] | null
  reading?: number
}

export const getPetTipsDetails = askForPair<Reply<PetTip | null>>('pet', 'get', $api.getPetTipsDetails)
export const setPetTipsReading = askForPair('pet', 'post', $api.setPetTipsReading, { hideError: true })

export type TipList = Omit<Reply, 'details'> & { details?: PetTip[] | null }
export const getRecommendTips = askForPair<TipList>('pet', 'get', $api.getRecommendTips)
