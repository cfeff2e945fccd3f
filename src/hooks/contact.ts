import { setStorageSync } from '@/platform/storage'
import { envConfig } from '@/config/env'
import { useRootStore, useVipStore } from '@/store'
import type { UserInfo } from '@/store/types'
import type { Id } from '@/utils/wire'
import { getSr } from '@/utils/report'
import { push } from '@/utils/router'

/** Desk of the mall and its after-sale service. */
const MALL_DESK = envConfig.VUE_APP_MALL_CHAT_ID || '110333'

/** What the user asks about. */
interface Subject {
  orderId?: Id
  goodsId?: Id
}

type LinkRecord = Record<string, Id | undefined>

/** A text of digits and lower-case letters. */
export const getRandomStr = (length: number) =>
  Array.from({ length }, () => Math.floor(Math.random() * 36).toString(36)).join('')

const currentUser = () => useRootStore().userinfo as UserInfo & { avatarUrl?: string }

/** The fields by which the chat host verifies the user. */
async function signature() {
  const nonce = getRandomStr(16)
  const timestamp = Date.now()
  const [{ sha1 }, { bytesToHex, utf8ToBytes }] = await Promise.all([
    import('@noble/hashes/legacy.js'),
    import('@noble/hashes/utils.js'),
  ])
  const token = currentUser().openId ?? ''
  const text = `nonce=${nonce}&timestamp=${timestamp}&web_token=${token}&${envConfig.VUE_APP_CHAT_KEY}`
  return { signature: bytesToHex(sha1(utf8ToBytes(text))).toUpperCase(), nonce, timestamp }
}

/** The fields that an entry has, each with "&" before it. */
const joined = (record: LinkRecord) =>
  Object.entries(record)
    .filter(([, value]) => value !== undefined && value !== '')
    .map(([name, value]) => `&${name}=${encodeURIComponent(value!)}`)
    .join('')

/**
 * The link holds a signature, so it reaches the web page through the storage and never stands in an address or a log.
 */
function openChat(pluginId: Id, fields: string) {
  setStorageSync('adUrl', `${envConfig.VUE_APP_CHAT_HOST}/im_client/?web_plugin_id=${pluginId}${fields}`)
  push('/app/webbox/index')
}

async function linkFields({ orderId, goodsId }: Subject, memberTitle?: string) {
  const { wechatMobile, userName, openId, userId, avatarUrl } = currentUser()
  const { current_level = '', current_level_name = '' } = useRootStore().memberInfo
  const user: LinkRecord = wechatMobile
    ? {
        c_phone: wechatMobile,
        c_name: userName,
        c_cn_openid: openId,
        c_cn_id: userId,
        c_tags: `V${current_level}${memberTitle ?? current_level_name}`,
        web_token: openId,
      }
    : {}
  const signed = await signature()
  return joined({ ...signed, ...user, c_cn_avatar: avatarUrl, c_cn_orderid: orderId, c_cn_goodsid: goodsId })
}

/** The part of the chat's address that says who asks, and about which order or goods. */
export const getSignatrueAndUserInfo = (subject: Subject = {}) => linkFields(subject)

const contactAs =
  (memberTitle?: () => string | undefined) =>
  async (pluginId: Id = MALL_DESK, subject: Subject = {}) => {
    getSr().track('start_consult', { action_type: 'consult_online' })
    openChat(pluginId, await linkFields(subject, memberTitle?.()))
  }

/** Opens the customer service's web chat. */
export const toContact = contactAs()

/** `toContact` for the help centre, which tells the customer service whether the user holds a health card. */
export const getToContact = () => ({
  toContact: contactAs(() => (useVipStore().vipCardInfo.vip_card_state ? '健康卡会员' : undefined)),
})

/** `toContact` for the contact widget of micro pages, which can add a note. */
export async function contactWithNote(pluginId: Id, note?: string) {
  const { wechatMobile, userName, openId, userId, avatarUrl } = currentUser()
  const user = { c_name: userName, c_phone: wechatMobile, c_cn_title: note, c_cn_openid: openId }
  const signed = await signature()
  openChat(pluginId, joined({ ...user, c_cn_avatar: avatarUrl, c_cn_id: userId, ...signed, web_token: openId }))
}
