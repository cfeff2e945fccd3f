import { envConfig } from '@/config/env'
import { readSystemInfo } from '@/platform/device'
import { getNetworkType } from '@/platform/network'
import { showModal, showToast } from '@/platform/feedback'
import { explainLocation, getLocation } from '@/platform/location'
import { chooseImage } from '@/platform/media'
import { launchMiniProgram } from '@/platform/miniProgram'
import { shareCardOf } from '@/platform/pageControls'
import { currentPage } from '@/platform/pages'
import { authorize, getSetting, openSetting } from '@/platform/permission'
import { getLoginCode, getUserProfile } from '@/platform/profile'
import { decoratePromise, type ResultPair } from '@/platform/result'
import { mayShare, shareToChat } from '@/platform/share'
import { getStorageSync, removeStorageSync, setStorageSync } from '@/platform/storage'
import { requestSubscription } from '@/platform/subscription'
import { fileName } from '@/platform/tempFiles'
import { uploadFile } from '@/platform/transfer'
import { useRootStore } from '@/store/root'
import { type ContentToScreen, validateContentApi } from './appRequest'
import { cameraDialog } from './authDialog'
import { imagePath } from './images'

/** Takes the result out of a pair, or rejects with its error. */
async function unwrap<T>(pair: Promise<ResultPair<T>>): Promise<T> {
  const [error, result] = await pair
  if (error) throw error
  return result
}

const isSuccess = (status: number) => status >= 200 && status < 300

// ------------------------------------------------------------------------------------------------------------- uploads

/** Uploads a picture to the file service, which screens it. Answers with its address; tells the user when it fails. */
async function uploadFileFss(filePath: string): Promise<string> {
  const [failure, answer] = await decoratePromise(
    uploadFile({
      url: `${envConfig.VUE_UPLOAD_HOST}/fss/upSafe`,
      filePath,
      name: 'file',
      formData: { apictype: 1 },
      header: { 'Content-Type': 'multipart/form-data' },
    }),
  )
  const reply = readUpload(answer?.data)
  const sound = answer && isSuccess(answer.statusCode)
  if (sound && reply.url) return reply.url
  if (failure || (!sound && !reply.error)) {
    console.error('Upload failed', failure ?? answer)
    // another try with the same picture would end no better
    showToast(answer?.statusCode === 413 ? '图片太大，请换一张' : '上传图片失败，请重试')
    throw failure ?? answer
  }
  showToast(reply.error || '上传的图片带有敏感内容，请重新上传')
  throw reply
}

function readUpload(text = ''): { url?: string; error?: string } {
  try {
    return (JSON.parse(text) as object | null) ?? {}
  } catch {
    return {}
  }
}

/** Uploads to the object storage, with the fields of a policy. Answers with the file's address. */
async function uploadToStorage({ path }: { path: string }, policy: Record<string, unknown> & { key: string }) {
  const { ossPath } = imagePath
  const answer = await uploadFile({ url: ossPath || '/', filePath: path, name: 'file', formData: policy })
  if (!isSuccess(answer.statusCode)) throw { errMsg: `uploadFile:fail status ${answer.statusCode}` }
  return `${ossPath}/${policy.key}`
}

async function uploadImgs(paths: string[]) {
  const [failure, addresses] = await decoratePromise(Promise.all(paths.map(uploadImg)))
  if (addresses) return addresses
  console.error('Upload failed', failure)
  showToast('上传图片失败，请重试')
  throw failure
}

async function uploadImg(path: string) {
  const policy = await useRootStore().getOSSInfo()
  // a record of its own for each upload: they run side by side
  return uploadToStorage({ path }, { ...policy, key: `scrmmini/${fileName(path)}` })
}

// ----------------------------------------------------------------------------------------------------------- locations

/** Locates the phone if it is allowed already; asks nothing. */
async function locateQuietly() {
  const { authSetting } = await getSetting()
  if (!authSetting['scope.userLocation']) throw undefined
  return getLocation()
}

/** Locates the phone, with a note on what for. After a refusal it does not ask again until locating has succeeded. */
async function getAppLocation() {
  if (getStorageSync('getLocation') === 'fail') throw { errMsg: 'getLocation:fail auth deny' }
  const request = getLocation()
  explainLocation(request)
  const [error, position] = await decoratePromise(request)
  setStorageSync('getLocation', error ? 'fail' : 'success')
  if (error) throw error
  return position
}

// ------------------------------------------------------------------------------------------------------- mini programs

/** Original ids of mini programs by application id, from a setting such as "wx1=gh_1,wx2=gh_2". */
const originalIds = new Map(
  envConfig.VUE_APP_ORIGINAL_IDS.split(',').map(pair => pair.trim().split('=') as [string, string]),
)

interface MiniProgramTarget {
  /** application id */
  id: string
  /** path in the mini program */
  url: string
}

function nameOf(id: string) {
  if (!id) return undefined
  if (id === envConfig.VUE_APP_WX_APPID) return 'Tavro宠物小程序'
  if (id === envConfig.VUE_APP_IHD_APPID) return '在线问诊小程序'
  return undefined
}

const open = ({ id, url }: MiniProgramTarget, query = '') =>
  void launchMiniProgram({ id: originalIds.get(id), path: `${url}${query}`, type: 0, name: nameOf(id) })

/** Offers to go on in the mini program, on the same page or on `route`, for what the app does not do itself. */
async function guideMiniProgram(query?: string, route = currentPage()?.route) {
  const answer = await showModal({
    title: '温馨提示',
    content: 'App暂不支持此功能。可前往微信小程序体验',
    confirmText: '前往',
  })
  if (answer === 'confirm' && route) open({ id: envConfig.VUE_APP_WX_APPID, url: route }, query)
}

export interface ShareRecord {
  type?: number
  path?: string
  title?: string
  imageUrl?: string
}

/** Shares a page with a chat. Answers with the outcome as JSON text. */
async function share({ type, path, title, imageUrl }: ShareRecord = {}) {
  const [error, outcome] = await shareToChat({
    type: type || 5,
    title: title || 'Tavro，您身边的养宠管家',
    imageUrl: imageUrl || imagePath.inviteBg,
    miniProgram: { id: envConfig.VUE_APP_ORIGINAL_ID, path: path || '/pages/tabs/index', type: 0 },
    webUrl: envConfig.VUE_APP_SHARE_URL,
  })
  if (error) {
    console.warn('Not shared', error)
    throw undefined
  }
  return JSON.stringify(outcome)
}

// ---------------------------------------------------------------------------------------------------------- interface

/** What the app asks of the phone and of WeChat. These promises reject when the phone or the user refuses. */
export const wechat = {
  getSystemInfo: readSystemInfo,
  getNetworkType,
  getSetting,
  async authorize(scope: string): Promise<void> {
    if (!(await authorize(scope))) throw undefined
  },
  openSetting: () => void openSetting(),
  login: () => unwrap(getLoginCode()),
  /** Rejects when WeChat no longer knows the user. */
  checkSession: async () => void (await unwrap(getLoginCode())),
  /** The user's name and picture for others to see, if they agree. */
  getUserProfile(desc: string) {
    const { userName, userAvatar } = useRootStore().userinfo
    const profile = { nickName: userName || '微信用户', avatarUrl: userAvatar || imagePath.userDefault }
    return getUserProfile({ desc, profile })
  },

  setStorageCall: async (key: string, value: unknown) => setStorageSync(key, value),
  setStorage: setStorageSync,
  removeStorage: removeStorageSync,
  /** The stored value; the fallback for a missing one and for 0, false and an empty text. */
  getStorage: <T = string>(key: string, fallback = '' as T): T => getStorageSync<T>(key) || fallback,

  uploadFile: uploadToStorage,
  uploadImg,
  /** Tells the user when one of them fails. */
  uploadImgs,
  uploadFileFss,
  uploadMultFileFss: (paths: string[]) => Promise.all(paths.map(uploadFileFss)),
  async chooseImg(count: number) {
    if (!(await cameraDialog())) throw '未授权'
    return chooseImage({ count })
  },

  getLocation: locateQuietly,
  getAppLocation,

  // The phone app has no subscription messages: no template counts as accepted, and the calling page goes on.
  subscribeMessage: requestSubscription,
  getSubscribeAlwaysByTemplate: async (_templateIds?: readonly string[]) => true,
  subscribeMsg: async (
    _templates?: readonly { template_id: string; type: number }[],
  ): Promise<{ selected?: string[] }> => ({}),

  /** Whether a text or picture may be shown to others; tells the user when not. */
  async validateContent({ content = '', type = 1, file_url = '' }: Partial<ContentToScreen> = {}) {
    const [error, reply] = await decoratePromise(validateContentApi({ content, type, file_url }))
    if (error) return false
    const passed = Number(reply.code) === 200 && reply.details?.suggestion === 'Pass'
    if (!passed) showToast('内容包含敏感词汇，请重新输入', { duration: 2000 })
    return passed
  },

  launchMiniProgram: open,
  guideMiniProgram: (query?: string, route?: string) => void guideMiniProgram(query, route),
  share,
  /** Shares the page on top with the card that it offers. */
  async sharePage() {
    if (mayShare()) await decoratePromise(share(await shareCardOf()))
  },
}
