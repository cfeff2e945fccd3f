/*
 * Offers each tab's popups to the users they are meant for until they have been seen. The app asks
 * with a tab's code and reports a popup back by its own code; the row this leaves in `seen` keeps
 * that popup out of later answers for that user.
 */
import { subject, table } from '../core'
import { LIN } from '../data/users'

/** The tabs, as the app's settings name them. */
const HOME = '36f901fae20e4434b1941d5e4873b5cf'
const MALL = '24c224c23b464b9caf7b272fb2a998e0'

/**
 * Type is 1 unless given, and the start and end times are left blank.
 */
const coupon = (couponId: string, templateValue: number, minConsumption: number, couponName: string, type = 1) => ({
  couponId,
  templateType: 2,
  templateValue,
  minConsumption,
  couponName,
  startTime: '',
  endTime: '',
  couponType: type,
})

/** The popups of a tab, each shown until the user has seen it. */
const popups = [
  {
    moduleCode: HOME,
    users: [LIN],
    popup: {
      popupCode: 'P-HOME-1',
      specialType: 3,
      frequency: 2,
      couponList: [
        coupon('C1', 20, 199, '驱虫药品满减券', 2),
        coupon('C2', 50, 300, '全面体检到店券'),
        coupon('C3', 15, 88, '洗护美容到店券'),
      ],
    },
  },
  {
    moduleCode: MALL,
    users: [LIN],
    popup: {
      popupCode: 'P-MALL-1',
      specialType: 1,
      headImg: '/sandbox-picture/banner/年货囤货节-主粮满299减40-cart@586x780.png',
      inputUrl: '/app/mall/category/index?id=2',
      jumpType: 1,
      jumpLink: 1,
      frequency: 2,
    },
  },
]

interface Seen {
  userId: string
  popupCode: string
}
const seen = table<Seen>('seenPopups')

export default subject({
  'POST /scrm-mini-api/user/userPopup': ({ me, text }) =>
    popups
      .filter(({ moduleCode, users }) => moduleCode === text('moduleCode') && users.includes(me.userId))
      .map(({ popup }) => popup)
      .filter(({ popupCode }) => !seen.some(row => row.userId === me.userId && row.popupCode === popupCode)),
  'POST /scrm-mini-api/user/insertPopupLog': ({ me, text }) => {
    // Stored per user, so one user's view hides nothing from another. A repeated report adds a row
    // but changes no answer, as one match is enough.
    seen.push({ userId: me.userId, popupCode: text('popupCode') })
    return null
  },
  'POST /scrm-mini-api/user/userClickPopup': () => [],
})
