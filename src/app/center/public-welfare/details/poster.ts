import type { CanvasAttributes, CanvasNode } from '@/components/picture/drawCanvas/poster'
import { type CharityActivity, progressOf } from '@/components/goods/publicWelfareList/activity'
import { sliceText } from '@/utils/text'
import { goodsText } from '../charity'

const text = (text: string, left: number, top: number, fontSize: number, color = '#fff'): CanvasNode => ({
  type: 'text',
  text,
  style: { left, top, fontSize, color },
})
const bar = (width: number, color: string): CanvasNode => ({
  type: 'radiusBg',
  style: { left: 32, top: 1110, width, height: 12, borderRadius: 6, color },
})

/** The poster of a project; `code` is the picture of a code that opens the app. */
export function posterOf(activity: CharityActivity, code: string): CanvasAttributes {
  const percent = progressOf(activity)
  return {
    width: 660,
    height: 1220,
    bg: activity.poster_img,
    children: [
      // a dark ground, so that the text can be read on any picture
      { type: 'bg', style: { left: 0, top: 900, width: 660, height: 320, color: 'rgba(60, 24, 0, 0.5)' } },
      text(activity.name, 32, 970, 36),
      text(sliceText(activity.description, 15), 32, 1020, 28),
      text(`【本期目标】${goodsText(activity)}`, 25, 1088, 28),
      bar(398, 'rgba(0, 0, 0, 0.5)'),
      ...(percent ? [bar(3.98 * percent, '#ffb414'), text(`已完成${percent}%，快来献爱心`, 32, 1160, 24)] : []),
      { type: 'radiusBg', style: { left: 500, top: 1000, width: 118, height: 160, borderRadius: 9, color: '#fff' } },
      { type: 'img', src: code, needed: true, style: { left: 507, top: 1010, width: 106, height: 106 } },
      text('扫码献爱心', 510, 1150, 20, '#0e0e0e'),
    ],
  }
}
