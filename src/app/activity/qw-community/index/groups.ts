import type { Position } from '@/store/types'
import { $api } from '@/utils/api'
import type { Reply } from '@/utils/appRequest'
import { askRepeatable } from '@/utils/askFor'
import { askForPair } from '@/utils/services/endpoint'

/** An administrative area; the country's provinces have level 0. */
export interface RegionNode {
  id: number | string
  level?: number
  name: string
  parent_id?: number | string
  child?: RegionNode[] | null
}
export const getRegions = askForPair<Reply<RegionNode[] | null>>('local', 'get', $api.getRegionalDivisionApi, {
  hideError: true,
})

/** A chat group of pet owners who live in one place. */
export interface QwGroupChat {
  chat_name: string
  province_name?: string
  city_name?: string
  area_name?: string
  street_name?: string
}
export interface GroupReply extends Reply<QwGroupChat[] | null> {
  total_count?: number
}
export const getGroups = askForPair<GroupReply>('local', 'get', $api.getQwGroupChatApi)

/** The area that a place lies in, if the service knows one; nothing, after a toast, when it did not answer. */
export async function areaAt({ ad_info }: Position, type: string): Promise<{ area?: RegionNode } | undefined> {
  const names = [ad_info?.province, ad_info?.city, ad_info?.district].filter(Boolean)
  // a municipality is its own province
  const keywords = [...new Set(names)]
  const reply = await askRepeatable(getRegions({ keyword_multistage: 1, keyword: keywords.join(), type }))
  if (!reply) return
  let area = reply.data?.[0]
  for (let depth = 1; depth < keywords.length; depth++) area = area?.child?.[0]
  return { area }
}

/** The place of a group within the chosen area: one level below it. */
export function placeOf(group: QwGroupChat, { level }: RegionNode) {
  const names = [group.city_name, group.area_name, group.street_name]
  return (level === undefined ? group.province_name : names[level]) || '无需审核 立即通过'
}
