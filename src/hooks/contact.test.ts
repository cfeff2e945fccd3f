import { createHash } from 'node:crypto'
import { beforeEach, expect, it, vi } from 'vitest'
import { getStorageSync } from '@/platform/storage'
import { restart } from '@/store/fakeServices'
import { useRootStore, useVipStore } from '@/store'
import { push } from '@/utils/router'
import { contactWithNote, getSignatrueAndUserInfo, getToContact, toContact } from './contact'

vi.mock('@/utils/router', () => ({ push: vi.fn() }))
vi.mock('@/config/env', async original => {
  const { envConfig } = await original<typeof import('@/config/env')>()
  return { envConfig: { ...envConfig, VUE_APP_CHAT_HOST: 'https://chat.example', VUE_APP_CHAT_KEY: 'key' } }
})

const user = { userId: 'A', openId: 'open', wechatMobile: '138', userName: '林&小=满' }
beforeEach(() => {
  localStorage.clear()
  restart()
  useRootStore().userinfo = user
  useRootStore().memberInfo = { current_level: 3, current_level_name: '黄金' }
})

/** The pairs of a link in their order, decoded as the chat host does it. */
const pairs = (text: string) =>
  text
    .split(/[?&]/)
    .slice(1)
    .map(pair => pair.split('=').map(decodeURIComponent))
const openedLink = () => getStorageSync<string>('adUrl')!

it('tells the chat who asks about what, in the order and with the signature that it expects', async () => {
  await toContact('110333', { orderId: 'O 1' })
  expect(push).toHaveBeenCalledWith('/app/webbox/index')
  expect(openedLink()).toMatch(/^https:\/\/chat\.example\/im_client\/\?web_plugin_id=110333&signature=[0-9A-F]{40}&/)

  const fields = Object.fromEntries(pairs(openedLink()))
  const signed = `nonce=${fields.nonce}&timestamp=${fields.timestamp}&web_token=open&key`
  expect(fields.signature).toBe(createHash('sha1').update(signed).digest('hex').toUpperCase())
  expect(pairs(openedLink()).slice(4)).toEqual([
    ['c_phone', '138'],
    ['c_name', '林&小=满'],
    ['c_cn_openid', 'open'],
    ['c_cn_id', 'A'],
    ['c_tags', 'V3黄金'],
    ['web_token', 'open'],
    ['c_cn_orderid', 'O 1'],
  ])
})

it('sends no personal data of a user without a phone number', async () => {
  useRootStore().userinfo = {}
  const names = pairs(`?${await getSignatrueAndUserInfo({ goodsId: 5 })}`).map(([name]) => name)
  expect(names.filter(Boolean)).toEqual(['signature', 'nonce', 'timestamp', 'c_cn_goodsid'])
})

it('presents card holders in the help centre, and brings the note of a widget', async () => {
  useVipStore().vipCardInfo = { vip_card_state: 1 }
  await getToContact().toContact()
  expect(Object.fromEntries(pairs(openedLink())).c_tags).toBe('V3健康卡会员')

  await contactWithNote('110323', '来自首页')
  const names = pairs(openedLink()).map(([name]) => name)
  expect(names.join()).toBe(
    'web_plugin_id,c_name,c_phone,c_cn_title,c_cn_openid,c_cn_id,signature,nonce,timestamp,web_token',
  )
})
