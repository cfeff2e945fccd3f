import { MEMBER_TAB } from '@/config/tabs'
import type { EntryOptions } from '@/platform/app'
import { getSystemInfo } from '@/platform/device'
import { showModal } from '@/platform/feedback'
import { getNetworkType, onNetworkStatusChange } from '@/platform/network'
import { hideTabBarItem } from '@/platform/pageControls'
import { decoratePromise } from '@/platform/result'
import { removeStorageSync } from '@/platform/storage'
import { useGoodsStore } from '@/store/goods'
import { useMallStore } from '@/store/mall'
import { putAwayThings } from '@/store/persistence'
import { useRootStore } from '@/store/root'
import { $api } from '@/utils/api'
import { $http, type MallReply } from '@/utils/appRequest'
import { localTime } from '@/utils/localTime'
import { decoded, LONGEST_ID, sceneFields } from '@/utils/text'

const newId = () => `${Date.now().toString(36)}-${Math.random().toString(36).slice(2)}`

/** The app has started. Nothing here is waited for: the first page opens meanwhile. */
export function launch({ path, query }: EntryOptions) {
  const root = useRootStore()
  root.setGlobalRequestId(newId())
  const isIos = measurePhone()
  if (isIos) hideTabBarItem(MEMBER_TAB)
  void root.setGlobalSwitch()
  if (query.gdt_vid && query.gdt_vid.length <= LONGEST_ID) root.SET_CLICK_ID(query.gdt_vid)
  if (path === 'views/topic/index') void root.setWePageMode(query.mode === 'draft' ? 'draft' : 'content')
  putAwayThings()
  if (root.userinfo.wechatMobile) void checkNewUser()
  void root.getUserInfo({ initMallUser: true })
  if (isIos) watchNetwork()
  removeStorageSync('videoCache')
}

/** Takes over what the phone says of itself; one that says nothing counts as an unknown phone without a status bar. */
function measurePhone() {
  const root = useRootStore()
  try {
    const { platform, statusBarHeight, model, brand } = getSystemInfo()
    const name = model.toLowerCase()
    const isIphonex = name.includes('iphone x') || (name.includes('unknown') && /iphone/i.test(brand))
    root.SET_BAR_HEIGHT({ statusBarHeight, isIphonex })
    root.SET_SYSTEM_NAME(platform)
  } catch (error) {
    console.error('No system information', error)
    root.SET_BAR_HEIGHT({ statusBarHeight: 0 })
  }
  return root.systemName === 'ios'
}

async function checkNewUser() {
  const [, reply] = await decoratePromise(
    $http.mall.post<MallReply<{ show?: boolean }>>($api.checkNewUser, {}, { hideError: true }),
  )
  if (reply) useRootStore().UPDATA_NEW_USER({ isNewUser: Boolean(reply.datas?.show) })
}

// ------------------------------------------------------------------------------------------------------------- network

/** Tells the user when the connection is lost. Pages stay as they are: each offers to load again what it lacks. */
function watchNetwork() {
  let lost = false
  void getNetworkType().then(({ isConnected }) => (lost ||= !isConnected))

  return onNetworkStatusChange(({ isConnected }) => {
    const wasLost = lost
    lost = !isConnected
    if (isConnected) void useRootStore().setGlobalSwitch()
    else if (!wasLost) void showModal({ title: '系统提示', content: '当前设备无网络或网络较差', showCancel: false })
  })
}

// ----------------------------------------------------------------------------------------------------------------- show

/** The app has come to the front: the entry's scene tells who or what brought the user here. */
export function show({ scene, query }: EntryOptions) {
  const root = useRootStore()
  void root.setGlobalSwitch()
  // another phone or a hospital may have changed the pets since; at the start they are being read already
  void decoratePromise(root.fetchPetList({ reload: !root.isPetListStale, isCheck: true }))
  useGoodsStore().SET_SCENE(scene)
  root.SET_PROTOCOLISSHOW(true)
  for (const key of ['home', 'hospital', 'mall', 'mine'] as const) root.SET_TABPOPUPISSHOW({ key, flag: true })

  const distributor = sceneFields(query).dis_id
  if (distributor) useMallStore().SET_DIS_ID(distributor)
  setTimeout(() => void reportScan(query.scene), 2000)
}

/** Tells the campaign service that somebody came by a scanned code. */
async function reportScan(scene?: string) {
  const text = decoded(scene, '')
  if (!text.includes('m_a=') && !text.includes('m_c=')) return
  const codes = Object.fromEntries(text.split('&').map(part => part.split('='))) as Record<string, string | undefined>
  const { m_a: activityCode, m_c: channelCode, id: pageId = '', sid: ds_uid = '' } = codes
  const root = useRootStore()
  root.SET_PAGE_CRM({ activityCode, channelCode, pageId, ds_uid })

  const { openId = '', userId: scrmId = '', unionId = '' } = root.userinfo
  const scan = { activityCode, channelCode, pageId, openId, scrmId, unionId, externalUserId: '', scanTime: localTime() }
  await decoratePromise($http.crm.post($api.getCrmUpload, scan, { hideError: true }))
}
