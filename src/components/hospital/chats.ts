import { $api } from '@/utils/api'
import type { Reply } from '@/utils/appRequest'
import { askForPair } from '@/utils/services/endpoint'

/** How a hospital can be reached by chat. */
export interface HospitalChats {
  /** picture of a code to scan */
  wechat?: string
  group_list?: { chat_name: string }[] | null
}
export const getChatsApi = askForPair<Reply & HospitalChats>('local', 'get', $api.getGroupChatList)
