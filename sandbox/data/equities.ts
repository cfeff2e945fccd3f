import { levels } from './cards'

/* What the member levels grant. */
const equities: [name: string, picture: string, from: number][] = [
  ['新人礼包', 'gift', 0],
  ['积分抵现', 'points', 1],
  ['会员价', 'coupon', 1],
  ['包邮特权', 'delivery', 2],
  ['生日礼遇', 'present', 2],
  ['免费体检', 'checkup', 3],
  ['洗护优惠', 'bath', 4],
  ['专属客服', 'service', 5],
  ['预约挂号', 'medical', 1],
  ['宠物保险', 'insurance', 4],
  ['线下活动（即将上线）', 'team', 6],
]

const pictureOf = (picture: string) => `/sandbox-picture/icon/${picture}.png`

/** The levels in their order, each with all equities and a mark on those that it grants. */
export const memberLevels = levels.map(level => ({
  ...level,
  level_icon: `/sandbox-picture/icon/level-${level.level_id}.png`,
  background: '',
  center_background: '',
  equity_list: equities.map(([equity_name, picture, from], index) => ({
    id: index + 1,
    equity_name,
    is_select: level.level_id >= from ? 1 : 0,
    // a text, as the service keeps it: a picture for each level that has it, and one for all others
    icon: JSON.stringify([
      { level_id: -1, icon: pictureOf(picture) },
      ...levels
        .filter(({ level_id }) => level_id >= from)
        .map(({ level_id }) => ({ level_id, icon: pictureOf(picture) })),
    ]),
  })),
}))

/** The equities as the page with their details has them. */
export const equityDetails = equities.map(([equity_name, , from], index) => ({
  id: index + 1,
  equity_name,
  equity_info: `V${from}及以上会员可享${equity_name.replace(/（.*/, '')}，升级后立即生效。`,
  equity_rules: '每位会员按当前等级享受。\n等级失效后，未使用的权益随之失效。',
  equity_level: `,${levels.flatMap(({ level_id }) => (level_id >= from ? [level_id] : [])).join()},`,
}))

/** Words that draw the picture of each. */
export const equityPictures = equities.map(([, picture]) => picture)
