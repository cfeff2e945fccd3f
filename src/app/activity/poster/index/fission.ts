import type { CanvasAttributes } from '@/components/picture/drawCanvas/poster'
import type { Id } from '@/utils/wire'
import type { Reply } from '@/utils/appRequest'
import { figureText } from '@/utils/money'
import { askForPair } from '@/utils/services/endpoint'

/** A campaign that users join, and spread with a poster of their own. */
export interface PosterFissionState {
  /** 10 not started, 20 under way, 30 over */
  state: number
  /** who has joined */
  total?: number
  /** the user's place among them; 0 before they have joined */
  rank?: number
  poster_fission: {
    background_images?: { main: string; share: string }[] | null
    qr_code_image?: string
    /** of the rank on the poster, in rpx */
    share_position_x?: number
    share_position_y?: number
    button_title?: string
    share_title?: string
    share_image?: string
    wepage_id?: Id
  }
}

export const getPosterState = askForPair<Reply<PosterFissionState | null>>(
  'local',
  'get',
  '/activity-api/poster-fission/state',
)
export const joinPosterFission = askForPair<Reply>('local', 'post', '/activity-api/poster-fission/join', {
  hideError: true,
})

export const UNDER_WAY = 20
export const stateTexts: Record<number, string> = { 10: '活动未开始', [UNDER_WAY]: '进行中', 30: '活动已结束' }

/** The line above the button: how many have joined, and the user's place. */
export function countText({ total, rank }: PosterFissionState) {
  if (!total) return ''
  return rank ? `已有${total}人参与，你是第${rank}位` : `已有${figureText(total)}人参与，你愿意成为下一位吗？`
}

export function posterOf(activity: PosterFissionState, bg: string): CanvasAttributes {
  const { qr_code_image = '', share_position_x: left = 40, share_position_y: top = 80 } = activity.poster_fission
  return {
    width: 600,
    height: 840,
    bg,
    children: [
      { type: 'roundedImg', src: qr_code_image, needed: true, style: { left: 20, top: 714, borderRadius: 53 } },
      {
        type: 'text',
        text: activity.rank ? `我是第${activity.rank}位支持者` : '',
        // a text stands on its baseline
        style: { left, top: top + 36, fontSize: 36, color: '#fff' },
      },
    ],
  }
}
