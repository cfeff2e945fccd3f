import { oneAtATime } from '@/hooks/guards'
import { showModal } from '@/platform/feedback'
import { askToSignIn } from '@/utils/login'
import { push } from '@/utils/router'
import type { PointsGoods, PointsGoodsExtra } from '@/utils/services/points'
import { showToast } from '@/utils/showToast'
import { useExchanging } from '../../exchange'
import { turnNoticesOn } from '../../notices'

/** Why goods cannot be exchanged, by their `goods_state`. */
const closed: Record<number, string | undefined> = { 0: '商品已过期', 1: '活动即将开始', 3: '商品库存不足' }
const POSTED = 1

/** Exchanges points for goods once the user has confirmed. Goods sent by post need an address first. */
export function useExchange() {
  const exchange = useExchanging(push)
  return oneAtATime(
    async ({ id, name = '', points, image, type, goods_state = -1 }: PointsGoods & PointsGoodsExtra) => {
      const refusal = closed[goods_state]
      if (refusal) return void showToast(refusal)
      if (points === undefined) return void showToast('所需积分没有加载出来，请稍后重试')
      if (!(await askToSignIn())) return
      const answer = await showModal({
        content: `您将要兑换${name},花费${points}积分,请确认。`,
        showCancel: true,
        confirmText: '确定',
        confirmColor: '#eaa525',
      })
      if (answer !== 'confirm') return
      if (type === POSTED) {
        const query = { type, goods_id: id, goods_title: name, pgoods_points: points, pgoods_image: image }
        return push({ path: '/app/points/center/order-confirm', query })
      }
      await turnNoticesOn()
      await exchange({ goods_id: id, type: type ?? '' })
    },
  )
}
