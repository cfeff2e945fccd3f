/*
 * Keeps charity projects and the gifts made to them, and works out progress afresh from both
 * instead of storing it. A project's total is its base plus its recorded gifts, and stateOf,
 * shownProject and giveTo all rely on that sum. Giving takes coins through changeCoins, records
 * the gift and may reward the inviter. The coin entries written for that reward are read back to
 * keep its daily limit.
 */
import { readTime, table, time, timeText } from '../core/state'
import { changeCoins, coinEntries } from './loveCoins'
import { LIN, type User, users } from './users'

/* Projects that collect love coins, and who has given to them. */

interface Project {
  id: number
  name: string
  description: string
  goods: [count: string, unit: string, name: string]
  target_coin: number
  /** coins given before the recorded gifts */
  base: number
  /** number of users who gave them */
  givers: number
  begin: string
  end: string
}

/**
 * Dates count from the day the table is filled: begins is an offset in days, and a project runs
 * from the start of that day to the end of the day 60 days later. The givers are derived at nine
 * coins each, so a base of 18640 gives 2071.
 */
const project = (
  id: number,
  name: string,
  description: string,
  goods: Project['goods'],
  [base, target_coin]: [number, number],
  begins: number,
): Project => ({
  id,
  name,
  description,
  goods,
  target_coin,
  base,
  givers: Math.round(base / 9),
  begin: timeText(time().add(begins, 'day').startOf('day')),
  end: timeText(
    time()
      .add(begins + 60, 'day')
      .endOf('day'),
  ),
})

const pastNames = ['春季绝育计划', '老年犬体检日', '猫咪雨棚', '救助站净水器', '小动物过冬毯', '街猫喂食站']

/**
 * Project 3 lacks 12 coins, so one gift of that size completes it. Among the past ones, indexes 0
 * and 3 stopped at 7420 and end in state 2, the others in state 1.
 */
export const projects = table<Project>('charityProjects', () => [
  project(1, '流浪猫的冬日口粮', '每一枚爱心币，都会变成它们的一顿饭。', ['300', '袋', '猫粮'], [18640, 30000], -20),
  project(
    3,
    '给街猫做一次绝育',
    '少一窝在冬天出生的小猫，多一只安稳的大猫。',
    ['60', '台', '绝育手术'],
    [23988, 24000],
    -41,
  ),
  project(2, '救助站的新棉窝', '旧毯子已经补了三次，换一批干燥暖和的窝。', ['120', '个', '棉窝'], [0, 12000], 3),
  ...pastNames.map((name, index) =>
    project(
      11 + index,
      name,
      '谢谢每一位参与的朋友。',
      ['100', '份', '救助物资'],
      [index % 3 ? 10000 : 7420, 10000],
      -100 - index * 60,
    ),
  ),
])

interface Gift {
  userId: string
  project: number
  num: number
  at: string
}
/**
 * Oldest first, as giveTo appends; shownProject depends on this order to find the latest gifts.
 */
export const gifts = table<Gift>('charityGifts', () =>
  [
    [1, 30, 9],
    [1, 12, 1],
  ].map(([project, num, daysAgo]) => ({
    userId: LIN,
    project: project!,
    num: num!,
    at: timeText(time().subtract(daysAgo!, 'day')),
  })),
)

/** Users who came by another user's link. The inviter is rewarded for their first gift. */
export const invitations = table<{ userId: string; inviter: string }>('charityInvitations', () => [])

export const FIRST_GIFT = 20
export const INVITER_GIFT = 10
export const DAILY_LIMIT = 50

const given = (id: number) => gifts.filter(gift => gift.project === id)
const sum = (list: Gift[]) => list.reduce((total, { num }) => total + num, 0)

/** 1 the target is reached, 2 it ended without, 3 under way. */
export function stateOf({ id, base, target_coin, end }: Project) {
  // Checked before the date, so a project that reached its target stays at 1 after its end. A gift
  // may overshoot the target.
  if (base + sum(given(id)) >= target_coin) return 1
  // Times are compared as text. A project that has not begun also gives 3; giveTo checks the
  // beginning itself.
  return end < timeText() ? 2 : 3
}
export const isPast = (project: Project) => stateOf(project) !== 3 || project.end < timeText()

const ago = (at: string) => {
  // At least one minute, so a gift made just now never shows 0. Later, 90 minutes show as 1 hour
  // and 1500 as 1 day.
  const minutes = Math.max(1, time().diff(time(readTime(at)), 'minute'))
  if (minutes < 60) return `${minutes}分钟前`
  return minutes < 1440 ? `${Math.floor(minutes / 60)}小时前` : `${Math.floor(minutes / 1440)}天前`
}
/**
 * Spreading splits by code point, so a first character outside the basic plane stays whole. A
 * missing or empty name becomes 热***.
 */
const hidden = (name = '') => `${[...name][0] ?? '热'}***`

export function shownProject(project: Project) {
  const { id, name, description, goods, target_coin, base, givers, begin, end } = project
  const own = given(id)
  const latest = own.slice(-3).reverse()
  const picture = `/sandbox-picture/story/${name}-cat`
  return {
    id,
    name,
    description,
    icon_img: `${picture}.png`,
    poster_img: `/sandbox-picture/story/cat-food-${id}@660x1220.png`,
    share_img: `${picture}@500x400.png`,
    goods_count: goods[0],
    goods_unit: goods[1],
    goods_name: goods[2],
    target_coin,
    my_coin: base + sum(own),
    begin_date: begin,
    end_date: end,
    complete_status: stateOf(project),
    user_num: givers + new Set(own.map(({ userId }) => userId)).size,
    detail: `<p>${description}</p><p>目标达成后，我们会在两周内把${goods.join('')}送到救助站，并在这里公示。</p>`,
    remark: isPast(project) ? `<p>物资已全部送达，感谢 ${givers} 位朋友。</p><img src="${picture}-dog.png"/>` : '',
    coin_log_list: [
      ...latest.map(({ userId, num, at }) => ({
        username: hidden(users.find(user => user.userId === userId)?.userName),
        num,
        when: ago(at),
      })),
      ...['糯米妈妈', '阿柴', '橘子汽水'].map((username, index) => ({
        username: hidden(username),
        num: 5 + index * 3,
        when: `${index + 2}小时前`,
      })),
    ],
  }
}

/**
 * Both the title written for the reward and the key by which givenToday finds it; entries under
 * another title would not count towards the limit.
 */
const FRIEND_GAVE = '好友首次献爱心'
/** Coins that a user has got today for friends. */
const givenToday = (user: User) =>
  coinEntries(user, true)
    .filter(({ title, at }) => title === FRIEND_GAVE && at.startsWith(timeText().slice(0, 10)))
    .reduce((total, { amount }) => total + amount, 0)

/** Gives coins to a project; returns the reason if that is not possible. */
export function giveTo(id: number, num: number, user: User): string | undefined {
  const project = projects.find(entry => entry.id === id)
  if (!project || project.begin > timeText()) return '活动还未开始'
  if (isPast(project)) return '活动已结束，感谢您的爱心'
  // A negative number would turn the charge below into a credit.
  if (!Number.isInteger(num) || num < 1) return '请输入要投的爱心币数量'
  // Comes after the other checks because it takes the coins; if it fails, no gift is recorded.
  if (!changeCoins(user, -num, `捐赠 ${project.name}`)) return '爱心币不足，先去获取一些吧'
  // Must be read before the push, or the new gift would count as an earlier one. It looks at gifts
  // to all projects, not just this one.
  const isFirst = !gifts.some(({ userId }) => userId === user.userId)
  gifts.push({ userId: user.userId, project: id, num, at: timeText() })
  const inviter = users.find(({ userId }) =>
    invitations.some(link => link.userId === user.userId && link.inviter === userId),
  )
  // The reward is paid whole or not at all: with 40 coins today the inviter still gets 10, with 50
  // nothing. The gift itself stands either way.
  if (isFirst && inviter && givenToday(inviter) + INVITER_GIFT <= DAILY_LIMIT)
    changeCoins(inviter, INVITER_GIFT, FRIEND_GAVE)
}
