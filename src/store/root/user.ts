import { reactive, toRefs } from 'vue'
import { bus } from '@/platform/bus'
import { decoratePromise } from '@/platform/result'
import { $api } from '@/utils/api'
import { $http, quietly } from '@/utils/appRequest'
import { rememberUser, session } from '@/utils/appRequest/session'
import { $sr } from '@/utils/report'
import { getUserSearchApi } from '@/utils/services/account'
import { forgetUser, welcomeUser } from '../persistence'
import { setters } from '../setters'
import type { UserInfo } from '../types'
import { emptyUserRecords, loadUserRecords } from '../userRecords'
import type { memberState } from './member'
import type { petState } from './pets'

interface SignIn {
  data?: UserInfo
  /** signs in to the mall as well */
  initMallUser?: boolean
}

/** Nobody yet, as at the first start. */
export const newUser = () =>
  reactive({
    /** the only record of the user that survives a restart; `isLogin` follows from it at the next start */
    userinfo: {} as UserInfo,
    isLogin: false,
    /** false while a sign-in is on its way; guards wait for its end */
    hasLoginRequest: true,
    /** the home page has asked the user to sign in */
    isShowLogin: false,
    userLoginInfo: {} as object,
    wxJsCode: '',
    wxUnionid: '',
    scrmToken: '',
  })

interface Belongings {
  member: ReturnType<typeof memberState>
  pets: ReturnType<typeof petState>
}

/** The signed-in user, with sign-in and sign-out. */
export function userState(state: ReturnType<typeof newUser>, { member, pets }: Belongings) {
  /** Drops what the services have said of the user. What the user has chosen or typed is kept, see `forgetUser`. */
  function dropRecords() {
    pets.EMPTY_PET()
    member.forgetMember()
    emptyUserRecords()
  }

  function USER_LOGIN(user: UserInfo) {
    const { userId = '' } = state.userinfo
    if (user.userId) welcomeUser(user.userId)
    if ((user.userId || '') !== userId) dropRecords()
    state.userinfo = { ...user }
    if (user.wechatMobile) state.isLogin = true
  }
  function UPDATE_USERINFO(fields: UserInfo) {
    state.userinfo = { ...state.userinfo, ...fields }
  }
  /** Ends the session. Whoever signs in next finds what they have left, unless it is somebody else's. */
  function USER_EXIT() {
    state.isLogin = false
    state.userinfo = {}
    dropRecords()
  }

  async function setLoginRequest(done: boolean) {
    state.hasLoginRequest = done
    bus.emit('loginRequest', done)
  }

  async function getUserSearch() {
    const isSameUser = rememberUser()
    const before = state.userinfo
    const [, reply] = await getUserSearchApi({ userMobile: state.userinfo.wechatMobile }, { hideError: true })
    if (!reply?.data || !isSameUser()) return
    const { userName, userAvatar } = reply.data
    // the user may have changed them meanwhile
    if (before.userName !== state.userinfo.userName || before.userAvatar !== state.userinfo.userAvatar) return
    UPDATE_USERINFO({ userName, userAvatar })
  }

  return {
    ...toRefs(state),
    ...setters(state, {
      IS_LOGIN: 'isLogin',
      LOGIN_REQUEST: 'hasLoginRequest',
      IS_SHOW_LOGIN: 'isShowLogin',
      USER_LOGIN_INFO: 'userLoginInfo',
      SET_SCRM_TOKEN: 'scrmToken',
    }),
    SET_WX_JS_CODE({ jscode }: { jscode: string }) {
      state.wxJsCode = jscode
    },
    SET_WX_UNIONID({ unionid }: { unionid: string }) {
      state.wxUnionid = unionid
    },
    USER_LOGIN,
    UPDATE_USERINFO,
    MERGE_COMPLATE() {
      UPDATE_USERINFO({ syncStatus: 2 })
    },
    USER_EXIT,
    EMPTY_ALL: forgetUser,

    /** Callers wait for this before they read the sign-in state. There is nothing to do: it is known from the start. */
    async initUserState() {},
    setLoginRequest,
    getUserSearch,

    /**
     * Signs in the given user, or the one whom the phone remembers, and starts to load what belongs to them. Only the
     * mall's sign-in is waited for. Answers with the user, or with nothing when no token is held.
     */
    async getUserInfo({ data, initMallUser = false }: SignIn = {}): Promise<UserInfo | undefined> {
      const user = data ?? state.userinfo
      USER_LOGIN(user)
      if (user.userId)
        void decoratePromise($http.pet.get($api.getQuerypettag, { userid: user.userId }, { hideError: true }))
      if (!user.token) return

      // What could not be loaded stays empty, and the pages that need it show the failure.
      quietly(() => {
        loadUserRecords()
        void decoratePromise(member.getMemberInfo())
        void decoratePromise(pets.fetchPetList({ reload: true }))
        void decoratePromise(getUserSearch())
        void decoratePromise(member.getIsNewPerson())
      })
      void setLoginRequest(true)
      $sr.track('login_wxapp')
      $sr.track('startReport')
      if (initMallUser) await session.initMallUser()
      return user
    },

    /**
     * Signs the user out on this phone, which keeps nothing of theirs. `logout` in `utils/login` also signs out at the
     * server.
     */
    async logout() {
      USER_EXIT()
      forgetUser()
    },
  }
}
