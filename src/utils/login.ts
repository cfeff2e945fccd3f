import { exitApp } from '@/platform/app'
import { bus } from '@/platform/bus'
import { type ModalOptions, showModal, showToast } from '@/platform/feedback'
import { onUnload } from '@/platform/pageEvents'
import { currentPage, currentPages } from '@/platform/pages'
import type { PhoneNumberEvent } from '@/platform/profile'
import { decoratePromise } from '@/platform/result'
import { useMallStore } from '@/store/mall'
import { putAwayThings } from '@/store/persistence'
import { useRootStore } from '@/store/root'
import type { UserInfo } from '@/store/types'
import { useVipStore } from '@/store/vip'
import { $api } from './api'
import { $http, type Reply, type RequestOptions } from './appRequest'
import { $sr } from './report'
import { back, push } from './router'

/*
 * Who is signed in, and the ways to sign in and out. The names exported here are an interface that others rely on: they
 * stay, also where the app itself has no caller.
 */

const LOGIN_PAGE = '/app/authorize/miniLogin'

export const toHome = () => push({ path: '/pages/tabs/index', isTab: true })
export const toLogin = () => push(LOGIN_PAGE)

/** Leaves the app where the phone lets it, else the page. */
export async function leaveApp() {
  await exitApp()
  toHome()
}

// -------------------------------------------------------------------------------------------------------------- guards

/** Whether the user is signed in. If not, the sign-in page opens, unless `redirect` is false. */
export function checkLogin(redirect = true) {
  const { isLogin } = useRootStore()
  if (!isLogin && redirect) toLogin()
  return isLogin
}

/** Whether the user is signed in, once a sign-in that is on its way has ended. */
export async function checkLogin2(): Promise<boolean> {
  const root = useRootStore()
  if (!root.hasLoginRequest)
    await new Promise<void>(resolve => {
      const off = bus.on('loginRequest', (done: boolean) => {
        if (!done) return
        off()
        resolve()
      })
    })
  return root.isLogin
}

export interface LoginOffer extends ModalOptions {
  onCancel?: () => void
}

/** Answers whether the user has gone to the sign-in page. */
async function offerLogin({ onCancel, ...options }: LoginOffer) {
  const content = '您当前未登录,是否去登录?'
  const answer = await showModal({ title: '提示', content, showCancel: false, ...options })
  if (answer === 'confirm') toLogin()
  else if (answer === 'cancel') onCancel?.()
  return answer === 'confirm'
}

/**
 * Answers whether the user is signed in. If not, it offers the sign-in page, or opens it at once when `ask` is false;
 * the answer does not wait for what the user does there.
 */
export async function loginConfirm2(ask = true, options: LoginOffer = {}) {
  if (await checkLogin2()) return true
  if (ask) void offerLogin(options)
  else toLogin()
  return false
}

/** As `loginConfirm2`, with a way to say no. */
export const loginConfirmCancel = (ask = true, options: LoginOffer = { showCancel: true }) =>
  loginConfirm2(ask, options)

/**
 * Whether the user is signed in. A visitor is sent to the sign-in page, or asked first with an `offer`; the answer waits
 * until that page closes, so that what they have tapped goes on by itself:
 *
 *     if (await askToSignIn()) push('/app/coupon/index')
 *
 * What a visitor has tapped may be different for the user who has come: `lookAgain` loads what holds for them before they
 * go on, and keeps them from it when it answers `false`.
 *
 *     if (await askToSignIn(load)) claim()
 *
 * What spends or submits something uses `checkLogin`: there the user looks at the page again before they go on.
 */
export async function askToSignIn(lookAgain?: () => unknown, offer?: LoginOffer): Promise<boolean> {
  if (await checkLogin2()) return true
  const page = currentPage()
  if (!offer) toLogin()
  else if (!(await offerLogin(offer))) return false
  if (page) page.isAwaited = true
  // the sign-in page is on top now
  const hasCome = await new Promise<boolean>(resolve =>
    onUnload(() => {
      if (page) page.isAwaited = false
      resolve(useRootStore().isLogin)
    }),
  )
  if (!hasCome || !lookAgain) return hasCome
  // who has left while the page was looking goes on with something else
  return (await lookAgain()) !== false && currentPage() === page
}

/** Resolves for a signed-in user; otherwise opens the sign-in page and rejects. */
export const loginConfirm = () => (checkLogin() ? Promise.resolve() : Promise.reject())

/** Resolves for a signed-in user; otherwise says that a sign-in is needed and rejects. */
export function loginToast() {
  if (useRootStore().isLogin) return Promise.resolve()
  showToast('请登录后继续操作')
  return Promise.reject()
}

export const loginGuards = () => ({
  loginConfirm,
  loginConfirm2: (ask = true, options: LoginOffer = {}) =>
    loginConfirm2(ask, { content: '您当前未进行登录,是否去登录?', ...options }),
})

// ------------------------------------------------------------------------------------------------------------ sign-out

const signOut = (token?: string | null, options?: RequestOptions) =>
  decoratePromise($http.login.get<Reply>($api.mallExit, { token }, options))

/** Signs the user out at the server, and here only if the server did so. */
export async function logout(goLogin = false) {
  const root = useRootStore()
  const [error] = await signOut(root.userinfo.token)
  if (error) return
  await root.logout()
  if (goLogin) toLogin()
}

let opening = false
/** pages that have led a visitor to the sign-in: who comes back without signing in may stay there */
const invited = new WeakSet<object>()

/**
 * Ends a session here that the server has ended, even if the sign-out at the server fails. The user's things stay on the
 * phone, since they will sign in again. Several calls that fail together, or calls that fail while the user is signing
 * in, open no second sign-in page.
 */
export function endSession() {
  const root = useRootStore()
  const { token } = root.userinfo
  const page = currentPage()
  if (token) {
    root.USER_EXIT()
    void signOut(token, { hideError: true })
  } else if (page && invited.has(page)) return
  if (page) invited.add(page)
  if (opening || currentPages().some(({ route }) => `/${route}` === LOGIN_PAGE)) return
  opening = true
  push(LOGIN_PAGE, () => (opening = false))
  // the sign-in page is on top now; whoever leaves it without signing in must not see the user's things
  onUnload(putAwayThings)
}

/**
 * Sends a visitor to the sign-in page as a page loads that is for signed-in users only. After the end of a session the
 * page loads anew when the user comes back without signing in; then they may stay.
 */
export async function signInOnLoad() {
  const page = currentPage()
  if (!(await checkLogin2()) && !(page && invited.has(page))) toLogin()
}

/** Opens the sign-in page after a service did not know the user, and ends the session if the app still has one. */
export const signInAgain = () => (useRootStore().isLogin ? endSession() : toLogin())

// ------------------------------------------------------------------------------------------- sign-in through WeChat

const ATTEMPTS = 3

async function signInByCode() {
  const { getLoginCode } = await import('@/platform/profile')
  const [refused, login] = await getLoginCode()
  if (refused) throw refused
  const { data } = await $http.login.post<Reply<UserInfo>>($api.preLogin, { jscode: login.code })
  useRootStore().USER_LOGIN(data)
  $sr.track('login_wxapp')
  $sr.track('startReport')
}

/** Signs in with WeChat's code. A failed attempt is repeated a few times before it rejects. */
export async function reLogin() {
  for (let attempt = 1; ; attempt++) {
    const [error] = await decoratePromise(signInByCode())
    if (!error) return
    if (attempt === ATTEMPTS) throw error
  }
}

/**
 * Signs in with the phone number that WeChat hands over. Rejects when the user refused the number or it could not
 * be read. What belongs to the user is loaded afterwards; then the page goes back if wanted.
 */
export async function rePhoneNumber({ detail }: PhoneNumberEvent, goBack = true) {
  const root = useRootStore()
  if (root.isLogin) {
    if (goBack) back()
    return
  }
  await reLogin()
  const { errMsg, encryptedData, iv, code } = detail
  if (errMsg !== 'getPhoneNumber:ok') throw detail

  const { token } = root.userinfo
  const [unreadable, reply] = await decoratePromise(
    $http.login.post<Reply<object>>($api.getPhoneNumber, { encryptedData, iv, code, token }),
  )
  if (unreadable) {
    showToast('手机号解析出了一些问题,请重新点击登录按钮')
    void decoratePromise(reLogin())
    throw unreadable
  }
  root.USER_LOGIN_INFO(reply.data)
  await reLogin()
  void decoratePromise($http.local.post($api.grantAuthorization, {}, { hideError: true }))
  void loadAccount(goBack)
  return reply
}

async function loadAccount(goBack: boolean) {
  const root = useRootStore()
  await useMallStore().initMallUser()
  void useVipStore().getVipCardInfo()
  void decoratePromise(root.getIsNewPerson())
  await decoratePromise(root.fetchPetList({ reload: true }))
  if (goBack) back()
}
