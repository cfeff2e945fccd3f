import { levels } from './cards'

/* What the member levels grant, each from one level on; the first only as long as a member has no higher one. */
const equities: [name: string, picture: string, from: number, until?: number][] = [
  ['新人礼包', 'gift', 0, 0],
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
const levelsWith = ([, , from, until = Infinity]: (typeof equities)[number]) =>
  levels.map(({ level_id }) => level_id).filter(id => from <= id && id <= until)

/** The levels in their order, each with all equities and a mark on those that it grants. */
export const memberLevels = levels.map(level => ({
  ...level,
  level_icon: `/sandbox-picture/icon/level-${level.level_id}.png`,
  background: '',
  center_background: '',
  equity_list: equities.map((equity, index) => ({
    id: index + 1,
    equity_name: equity[0],
    is_select: levelsWith(equity).includes(level.level_id) ? 1 : 0,
    // a text, as the service keeps it: a picture for each level that has it, and one for all others
    icon: JSON.stringify([...[-1, ...levelsWith(equity)].map(level_id => ({ level_id, icon: pictureOf(equity[1]) }))]),
  })),
}))

/** The equities as the page with their details has them. */
export const equityDetails = equities.map((equity, index) => ({
  id: index + 1,
  equity_name: equity[0],
  equity_info:
    equity[3] === undefined
      ? `V${equity[2]}及以上会员可享${equity[0].replace(/（.*/, '')}，升级后立即生效。`
      : `V${equity[2]}会员可享${equity[0]}，升级前领取有效。`,
  equity_rules: '每位会员按当前等级享受。\n等级失效后，未使用的权益随之失效。',
  equity_level: `,${levelsWith(equity).join()},`,
}))

/** Words that draw the picture of each. */
export const equityPictures = equities.map(([, picture]) => picture)
