import { useMallStore } from '@/store/mall'
import { useRootStore } from '@/store/root'
import { $api } from '@/utils/api'
import { $http, type MallReply } from '@/utils/appRequest'
import { askFor } from '@/utils/askFor'
import { userDefault } from '@/utils/images/paths'
import { report } from '@/utils/report'
import type { Goods } from '../useGoods'

/** Registers the user's request for help with these goods, and loads the page again to show its progress. */
export async function requestHelp(goods: Goods) {
  report('商城商品详情-分享商品', 'click')
  const { userName, userAvatar } = useRootStore().userinfo
  const request = {
    key: useMallStore().user.key,
    goods_id: goods.goods_id,
    wx_name: userName,
    wx_img: userAvatar || userDefault,
  }
  const call = $http.mall.post<MallReply>($api.getHelpShareAdd, request, { hideError: true })
  const reply = await askFor(call, goods.reload)
  if (reply) await goods.reload()
  return Boolean(reply)
}
