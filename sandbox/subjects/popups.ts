import { subject, table } from '../core'
import { LIN } from '../data/users'

/** The mall's tab, as the app's settings name it. */
const MALL = '24c224c23b464b9caf7b272fb2a998e0'

/** What greets a user on a tab until it was seen. */
const popups = [
  {
    moduleCode: MALL,
    users: [LIN],
    popup: {
      popupCode: 'P-MALL-1',
      specialType: 1,
      headImg: '/sandbox-picture/banner/年货囤货节-全场满299减40-cart@586x780.png',
      inputUrl: '/app/mall/page/secondsKill',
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
    seen.push({ userId: me.userId, popupCode: text('popupCode') })
    return null
  },
  'POST /scrm-mini-api/user/userClickPopup': () => [],
})
