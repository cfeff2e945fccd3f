import { envConfig } from '@/config/env'
import type { Id } from '@/utils/wire'

/** Whether goods of the mall are a membership card, which users buy one at a time. */
export const isMemberCard = (goodsId: Id) => envConfig.VUE_APP_MALL_GOODSID.split(',').includes(String(goodsId))
