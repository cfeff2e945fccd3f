/*
 * Lets a user ask friends for help with goods that have a campaign, and lets other users give that
 * help. The first mall handler finds or creates a request and returns its id; the second looks the
 * request up by that id and adds a friend. Both work on the shared helpRequests list, where status
 * goes from 0 to 1 once enough friends have helped, or to 3 after the time has run out. The other
 * two entries serve the poster background and the address of a code picture.
 */
import { type Call, newId, subject, time, timeText } from '../core'
import { findSku, findSpu } from '../data/goods'
import { type HelpRequest, helpRequests } from '../data/promotions'
import { textFont } from '../pictures/drawings'
import { campaignOf } from '../shop/prices'

/* Asking friends for help to buy, and helping them. */

const isOpen = ({ status, until }: HelpRequest) => status === 0 && until > time().unix()

function wantedCampaign({ text, refuse }: Call) {
  const spu = findSku(text('goods_id'))?.spu
  const campaign = spu && campaignOf(spu)
  if (!campaign) throw refuse('助力补贴活动已结束')
  return campaign
}

export default subject({
  'mall power/powerGoodsAdd': call => {
    const { me } = call
    const { spu } = wantedCampaign(call)
    const own = helpRequests.filter(request => request.userId === me.userId && request.spu === spu)
    // Expiry is recorded only when the owner asks again. Without this step an overdue request
    // would keep status 0 and be returned below, although isOpen already turns helpers away.
    for (const request of own) if (request.status === 0 && !isOpen(request)) request.status = 3
    // Status 1 counts too, so a completed request is returned instead of a second one being
    // started for the same goods.
    const running = own.find(({ status }) => status < 2)
    if (running) return { power_id: running.id }
    const until = time().add(1, 'day').unix()
    const request: HelpRequest = { id: newId(), userId: me.userId, spu, status: 0, until, friends: [] }
    helpRequests.push(request)
    return { power_id: request.id }
  },

  'mall power/powerShareAdd': ({ me, text, number, refuse }) => {
    const request = helpRequests.find(({ id }) => id === number('power_id'))
    const campaign = request && campaignOf(findSpu(request.spu)!)
    // An unknown id and goods without a campaign both leave campaign undefined, so they end in the
    // same refusal as an overdue request.
    if (!campaign || !isOpen(request)) return refuse('助力活动已结束')
    if (request.userId === me.userId) return refuse('不能为自己助力')
    if (request.friends.some(({ userId }) => userId === me.userId)) return refuse('您已经助力过了')
    request.friends.push({
      userId: me.userId,
      name: text('wx_name') || me.userName || '微信用户',
      portrait: text('wx_img') || me.userAvatar || `/sandbox-picture/avatar/cat-${me.userId}.png`,
      at: timeText(),
    })
    // If the campaign asks for 3 friends, the third push makes the length 3 and sets status 1.
    // isOpen then fails, so a fourth friend is refused.
    if (request.friends.length >= campaign.friends) request.status = 1
    return { data: '助力成功' }
  },

  // the background of the app's poster
  'GET /scrmmini/new/base/mall/hb.png': ({ file }) =>
    file(
      `<svg xmlns="http://www.w3.org/2000/svg" width="580" height="910"><rect width="580" height="910" fill="#fff"/><rect width="580" height="84" fill="#f44250"/><text x="290" y="55" font-size="34" font-weight="600" fill="#fff" text-anchor="middle" font-family="${textFont.replaceAll('"', "'")}">帮我助力一下，好物低价带回家</text></svg>`,
      'image/svg+xml',
    ),
  /** The code in a printed or shared picture, which opens a page of the mini program. */
  'POST /scrm-mini-api/qrcode/getPageQrCode': ({ text }) =>
    `/sandbox-picture/code/${encodeURIComponent(text('parameter'))}.png`,
})
