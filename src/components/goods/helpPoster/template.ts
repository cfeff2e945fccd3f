import type { CanvasAttributes, CanvasNode } from '@/components/picture/drawCanvas/poster'
import type { GoodsDetailAnswer } from '@/domain/goods/mallGoods'
import { hasMemberPrice } from '@/domain/goods/memberPrice'
import type { HelpGoodsInfo } from '@/domain/goods/offers'
import { cdn } from '@/utils/images/hosts'

const text = (text: string, left: number, top: number, fontSize: number, color: string): CanvasNode => ({
  type: 'text',
  text,
  style: { left, top, fontSize, color },
})

/** Asks friends for their help: the goods, what they cost with it, and the code that opens the request. */
export function helpPosterOf(
  { goods_info: info, goods_image_url, help_goods_info }: GoodsDetailAnswer,
  code: string,
): CanvasAttributes {
  const help = (help_goods_info ?? {}) as HelpGoodsInfo
  const name = [...info.goods_name]
  const sold = info.goods_salenum ?? 0
  return {
    width: 290,
    height: 455,
    bg: cdn('new/base/mall/hb.png'),
    children: [
      { type: 'img', src: code, needed: true, style: { left: 175, top: 338, width: 100, height: 100 } },
      { type: 'img', src: goods_image_url, style: { left: 0, top: 42, width: 290, height: 290 } },
      { type: 'bg', style: { left: 0, top: 275, width: 290, height: 57, color: '#F44250' } },
      text('补贴价格￥', 6, 298, 15, '#fff'),
      text(help.ma_product_price ?? '', 82, 298, 19, '#fff'),
      text(`市场价￥${info.goods_marketprice}`, 6, 322, 12, '#fff'),
      text(hasMemberPrice(info) ? `VIP￥${info.member_price}` : '', 153, 297, 11, '#FDDDE0'),
      text(`销量 ${sold}`, 228, 296, 10, '#FDDDE0'),
      text(`￥${info.goods_price}`, 11, 354, 18, '#ECA624'),
      text(`销量: ${sold}`, 13, 372, 10, '#888'),
      text(name.slice(0, 12).join(''), 13, 388, 14, '#333'),
      text(name.slice(12, 22).join('') + (name.length > 22 ? '...' : ''), 13, 402, 14, '#333'),
    ],
  }
}
