import { oneAtATime } from '@/hooks/guards'
import type { Loaded } from '@/hooks/useLoad'
import { useIsInFront } from '@/hooks/whenInFront'
import { useModal } from '@/platform/feedback'
import { askToSignIn } from '@/utils/login'
import { push } from '@/utils/router'
import type { PointsGoods, PointsGoodsExtra } from '@/utils/services/points'
import { showToast } from '@/utils/showToast'
import { useExchanging } from '../../exchange'
import { turnNoticesOn } from '../../notices'

/** Why goods cannot be exchanged, by their `goods_state`. */
const closed: Record<number, string | undefined> = { 0: '商品已过期', 1: '活动即将开始', 3: '商品库存不足' }
const POSTED = 1

/** The user's `integral_state`. */
export const TOO_FEW = 0
export const ENOUGH = 1

const NOT_LOADED = '所需积分没有加载出来，请稍后重试'

function refusalOf({ goods_state = -1, integral_state, points }: PointsGoods & PointsGoodsExtra) {
  if (closed[goods_state]) return closed[goods_state]
  if (points === undefined) return NOT_LOADED
  return integral_state === TOO_FEW ? '积分不足' : undefined
}

/** Exchanges points for the goods once the user has confirmed. Goods sent by post need an address first. */
export function useExchange(goods: Loaded<PointsGoods & PointsGoodsExtra>) {
  const { answer, state, load } = goods
  const exchange = useExchanging(push, goods)
  const showModal = useModal()
  const isInFront = useIsInFront()

  const refuse = (refusal?: string) => {
    if (refusal) void showToast(refusal)
    return Boolean(refusal)
  }
  /** What a visitor saw says nothing about the points of the user who has come. */
  async function lookAgain() {
    await load()
    const found = state.value === 'ready' && answer.value
    return !refuse(found ? refusalOf(found) : NOT_LOADED)
  }
  return oneAtATime(async () => {
    if (!answer.value || refuse(refusalOf(answer.value)) || !(await askToSignIn(lookAgain))) return
    const { id, name = '', points, image, type } = answer.value
    const choice = await showModal({
      content: `您将要兑换${name},花费${points}积分,请确认。`,
      showCancel: true,
      confirmText: '确定',
      confirmColor: '#eaa525',
    })
    if (choice !== 'confirm') return
    if (type === POSTED) {
      const query = { type, goods_id: id, goods_title: name, pgoods_points: points, pgoods_image: image }
      return push({ path: '/app/points/center/order-confirm', query })
    }
    await turnNoticesOn()
    if (isInFront()) await exchange({ goods_id: id, type: type ?? '', points })
  })
}
