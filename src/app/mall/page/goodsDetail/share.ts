import { picturesIn } from '@/domain/goods/goodsTexts'
import type { HelpGoodsInfo } from '@/domain/goods/offers'
import type { ShareCard } from '@/platform/pageEvents'
import { useRootStore } from '@/store/root'
import { inviteBg } from '@/utils/images/paths'
import { parseUrl } from '@/utils/router'
import type { Goods } from './useGoods'

/** The card that shares the goods, or the user's request for help to buy them. */
export function shareCard({ goodsDetails, goods_id, activityTrue }: Goods, dis_id = ''): ShareCard {
  const { goods_info, goods_image, help_goods_info } = goodsDetails!
  const help = (help_goods_info ?? {}) as HelpGoodsInfo
  const card = { title: goods_info.goods_name, desc: 'Tavro', imageUrl: picturesIn(goods_image)[0] || inviteBg }
  if (!activityTrue || !Number(help.power_id)) {
    const { userId = '' } = useRootStore().userinfo
    const visit = { goods_id, userid: userId }
    const query = dis_id ? { ...visit, dis_id } : visit
    return { ...card, path: parseUrl({ path: '/app/mall/page/goodsDetail', query }) }
  }
  const path = parseUrl({ path: '/app/mall/page/saleBuyhelp', query: { goods_id, power_id: help.power_id } })
  if (Number(help.ma_share_status) !== 1) return { ...card, path }
  return { ...card, path, imageUrl: help.ma_share_img || inviteBg, title: help.ma_share_title || card.title }
}
