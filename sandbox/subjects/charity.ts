/*
 * Serves a charity campaign in which users receive coins and give them to projects. The open
 * routes show projects and fixed amounts to everyone alike, while the api routes work for the user
 * behind the call. Coin entries, gifts and invitations are shared data from the imports;
 * statistics are added up from the gifts on each request, so no separate totals need to be kept in
 * step.
 */
import { subject, type Call } from '../core'
import {
  DAILY_LIMIT,
  FIRST_GIFT,
  gifts,
  giveTo,
  INVITER_GIFT,
  invitations,
  isPast,
  projects,
  shownProject,
} from '../data/charity'
import { changeCoins, coinEntries, coinsOf } from '../data/loveCoins'

/**
 * This title doubles as the mark that the first visit was rewarded. Checking and crediting must
 * use the same text, or an earlier reward would not be found.
 */
const FIRST_VISIT = '首次访问赠送'

const paged = <Row>(call: Call, list: Row[]) => {
  const { rows, total } = call.page(list)
  return call.answer(rows, { total })
}

export default subject({
  'GET /activity-center/open/charity-activity/list': call =>
    paged(call, projects.filter(project => isPast(project) === (call.number('flag', 1) === 2)).map(shownProject)),
  'GET /activity-center/open/charity-activity/detail': ({ number, refuse }) => {
    const found = projects.find(({ id }) => id === number('id'))
    return found ? shownProject(found) : refuse('活动不存在')
  },
  'GET /activity-center/open/charity-activity/query-global-config': () => ({
    g_first_access_charity_coin: FIRST_GIFT,
    g_invite_friend_coin: INVITER_GIFT,
    g_everyday_max_coin: DAILY_LIMIT,
  }),

  'GET /activity-center/api/charity-activity/check-access-get-coin': ({ me }) =>
    coinEntries(me, true).some(({ title }) => title === FIRST_VISIT) ? 'done' : 'ok',
  'GET /activity-center/api/charity-activity/first-access-get-coin': ({ me }) => {
    // Has to come before the credit: the entry that changeCoins writes is what makes a second call
    // end here.
    if (coinEntries(me, true).some(({ title }) => title === FIRST_VISIT)) return 'done'
    changeCoins(me, FIRST_GIFT, FIRST_VISIT)
    return 'ok'
  },
  'GET /activity-center/api/charity-activity/binding-inviter': ({ me, text }) => {
    // A user who has already given counts as no longer new, so no inviter is recorded. The first
    // inviter stays, and users cannot invite themselves; the reply is null in all these cases.
    const isNew = !gifts.some(({ userId }) => userId === me.userId)
    const isKnown = invitations.some(({ userId }) => userId === me.userId)
    if (isNew && !isKnown && text('inviter') !== me.userId)
      invitations.push({ userId: me.userId, inviter: text('inviter') })
    return null
  },

  'GET /activity-center/api/charity-activity/query-user-statistic': ({ me }) => {
    const own = gifts.filter(({ userId }) => userId === me.userId)
    // Gifts of 5 and 3 to one project and 2 to another make activity_num 2 and vote_num 10.
    return {
      activity_num: new Set(own.map(({ project }) => project)).size,
      vote_num: own.reduce((sum, { num }) => sum + num, 0),
      coin_num: coinsOf(me),
    }
  },
  'GET /activity-center/api/charity-activity/list-my-activity': call => {
    const own = gifts.filter(({ userId }) => userId === call.me.userId)
    // A sum of 0 is falsy, which is how the filter below drops projects without a gift from this
    // user.
    const given = (id: number) => own.filter(({ project }) => project === id).reduce((total, { num }) => total + num, 0)
    return paged(
      call,
      projects
        .filter(({ id }) => given(id))
        .map(project => ({ ...shownProject(project), my_vote_coin: given(project.id) })),
    )
  },
  'GET /activity-center/api/charity-activity/list-coin-log': call =>
    paged(
      call,
      coinEntries(call.me, call.number('alter_type', 1) === 1).map(({ title, amount, at }) => ({
        remark: title,
        create_time: at,
        num: Math.abs(amount),
      })),
    ),
  'POST /activity-center/api/charity-activity/vote-coin': ({ me, number, refuse }) => {
    const refused = giveTo(number('activity_id'), number('num'), me)
    return refused ? refuse(refused) : null
  },
})
