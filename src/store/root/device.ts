import { reactive, toRefs } from 'vue'
import { showTabBarItem } from '@/platform/pageControls'
import { decoratePromise } from '@/platform/result'
import { MEMBER_TAB } from '@/config/tabs'
import { $api } from '@/utils/api'
import { $http, type Reply } from '@/utils/appRequest'
import { setters } from '../setters'
import type { Position } from '../types'

type TabPopup = 'home' | 'hospital' | 'mall' | 'mine'

/** The phone, what the server lets the app show on it, and what has been shown in this run. */
export function deviceState() {
  const state = reactive({
    /** "ios", "android" or another system's name */
    systemName: '',
    /** px */
    statusBarHeight: 0,
    /** px: status bar and navigation bar */
    navHeight: 0,
    /** the phone has a home indicator */
    isIphonex: false,
    userAuthSetting: {} as Record<string, boolean | undefined>,
    latitude: '' as string | number,
    longitude: '' as string | number,
    realTimePosition: null as Position | null,
    /** 1 shows paid and in-store features */
    globalSwitch: 1,
    inquirySwitch: '' as string | number,
    isAudit: false,

    globalRequestId: '',
    pageRequestIds: {} as Record<string, string>,
    /** the advertisement that brought the user here */
    click_id: '',

    /** the home page may ask about the deposit agreement */
    protocolIsShow: true,
    /** which tabs may still ask for their popups */
    tabPopupIsShow: { home: true, hospital: true, mall: true, mine: true },
    isShowPopups: false,
    isOneRegitPopup: false,
    /** the booking page has yet to explain its services */
    isOpenIntimate: true,
    showFavArea: true,
    hasShowPrivacyPolicy: false,
  })

  async function askForSwitch() {
    const { message } = await $http.local.get<Reply>($api.globalSwitch, {}, { hideError: true })
    // 0 is an answer too: it hides paid features
    const value = message == null || message === '' ? NaN : Number(message)
    if (Number.isNaN(value)) return false
    if (state.systemName !== 'ios') return true
    if (value === 1) showTabBarItem(MEMBER_TAB)
    state.globalSwitch = value
    return true
  }
  let switchAnswer: Promise<boolean> | undefined

  return {
    ...toRefs(state),
    ...setters(state, {
      SET_SYSTEM_NAME: 'systemName',
      SAVE_AUTH: 'userAuthSetting',
      SET_REAL_TIME_POSITION: 'realTimePosition',
      SET_GLOBAL_SWITCH: 'globalSwitch',
      SET_INQUIRY_SWITCH: 'inquirySwitch',
      setGlobalRequestId: 'globalRequestId',
      SET_CLICK_ID: 'click_id',
      SET_PROTOCOLISSHOW: 'protocolIsShow',
      SET_ISONEREGITPOPUP: 'isOneRegitPopup',
      SET_IS_OPEN_INTIMATE: 'isOpenIntimate',
      SET_CLOSE_FAV: 'showFavArea',
      SET_HAS_SHOW_PRIVACY_POLICY: 'hasShowPrivacyPolicy',
    }),

    SET_BAR_HEIGHT({ statusBarHeight, isIphonex }: { statusBarHeight: number; isIphonex?: boolean }) {
      if (isIphonex !== undefined) state.isIphonex = isIphonex
      state.statusBarHeight = statusBarHeight
      state.navHeight = statusBarHeight + 44
    },
    SET_LOCATION({ latitude, longitude }: { latitude: string | number; longitude: string | number }) {
      Object.assign(state, { latitude, longitude })
    },
    SET_TABPOPUPISSHOW({ key, flag }: { key: TabPopup; flag: boolean }) {
      state.tabPopupIsShow[key] = flag
    },
    IS_SHOW_POPUPS() {
      state.isShowPopups = true
    },
    setPageRequestIds({ path, uuid }: { path: string; uuid: string }) {
      state.pageRequestIds[path] = uuid
    },

    /**
     * On iOS the server decides about paid features and the member tab; elsewhere they always show. Once there is an
     * answer, it holds for this run; until then each call asks again.
     */
    async setGlobalSwitch() {
      switchAnswer ??= askForSwitch()
      const [, isKnown] = await decoratePromise(switchAnswer)
      if (!isKnown) switchAnswer = undefined
    },
  }
}
