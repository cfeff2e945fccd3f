import { type ShallowRef, shallowRef, watch } from 'vue'
import { showModal, showToast } from '@/platform/feedback'
import { onShow } from '@/platform/pageEvents'
import { getStorageSync, setStorageSync } from '@/platform/storage'
import { useRootStore } from '@/store/root'
import type { LocalShopFacts } from '@/store/types'
import type { Id } from '@/utils/wire'
import { $api } from '@/utils/api'
import { $http, type Reply } from '@/utils/appRequest'
import { askQuietly } from '@/utils/askFor'
import { wechat } from '@/utils/wechat'

/** Somebody who has joined a group of the shop, or opened one. */
export interface Participant {
  nick_name: string
  profile: string
  /** "YYYY-MM-DD HH:mm:ss" */
  time: string
  /** 1 joined */
  type: number
}

export interface OpenGroup {
  id: Id
  profile: string
  nick_name: string
  /** fen that are still missing */
  amount: number
  /** seconds left */
  time: Id
}

const ask = <T>(path: string, query: object = {}) =>
  askQuietly($http.local.get<Reply<T | null> & { total?: number }>(path, query, { hideError: true }))

/** The groups of neighbours that order from a shop; asked for only while `wanted`. */
export function useGroups(shop: ShallowRef<LocalShopFacts | undefined>, wanted: () => boolean) {
  const news = shallowRef<Participant[]>([])
  const open = shallowRef<OpenGroup[]>([])
  const total = shallowRef(0)
  /** the service lets the user open groups */
  const canOpenGroup = shallowRef(true)

  async function load() {
    const { finance_code, promotion_group_activity } = shop.value ?? {}
    if (!wanted()) return
    const query = { finance_code, page_size: 100, sort_type: 0 }
    void ask<Participant[]>($api.getScrollList, query).then(reply => reply && (news.value = reply.data ?? []))
    if (promotion_group_activity?.is_show !== 1) return
    const reply = await ask<OpenGroup[]>($api.getGrouponList, query)
    if (!reply) return
    open.value = reply.data ?? []
    total.value = reply.total ?? open.value.length
  }
  watch(shop, load, { flush: 'post' })
  onShow(load)

  const root = useRootStore()
  watch(
    () => wanted() && root.userinfo.wechatMobile,
    async mobile => {
      const reply = mobile && (await ask<{ is_show_open_btn?: unknown }>('/mall/community-group/is-group'))
      if (reply) canOpenGroup.value = Number(reply.data?.is_show_open_btn) === 1
    },
    { immediate: true },
  )
  return { news, open, total, canOpenGroup, load }
}

const PROFILE = 'wx_userinfo'

/**
 * Asks once for the name and picture that other members see. Answers whether the user can go on: opening a group needs
 * them (`required`), joining one does not.
 */
export async function ensureProfile({ required = false } = {}): Promise<boolean> {
  if (getStorageSync<{ avatarUrl?: string }>(PROFILE)?.avatarUrl) return true
  const [refused, answer] = await wechat.getUserProfile('用于完善会员资料')
  if (answer?.errMsg === 'getUserProfile:ok') {
    setStorageSync(PROFILE, answer.userInfo)
    return true
  }
  if (!refused) showToast('获取用户信息失败，请重试')
  if (!refused || !required) return Boolean(refused)
  const choice = await showModal({
    title: '提示',
    content: '您已拒绝授权，系统获取不到您的昵称和头像，无法生成后续的海报',
    confirmText: '授权',
  })
  return choice === 'confirm' && ensureProfile({ required })
}
