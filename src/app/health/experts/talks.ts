import { parseJson } from '@/platform/json'
import type { ExpertTalkRecord } from '@/utils/services/consultations'

/** The video that the address of the player holds; none where it cannot be read. */
export function readTalk(detail = ''): ExpertTalkRecord | undefined {
  try {
    const talk = parseJson(detail) as ExpertTalkRecord | null
    return talk?.material_url ? talk : undefined
  } catch {
    return undefined
  }
}
