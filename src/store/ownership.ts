/*
 * Whose is what the app keeps? It belongs to the user and goes with them, in the stores as in the phone's storage,
 * unless it is listed here: then it belongs to the phone, tells how the app was opened, or is the same for everybody.
 */

type Stays = true | ((value: unknown) => boolean)

const isNoOwnAddress = (place: unknown) => !(place as { isOwnAddress?: boolean } | null)?.isOwnAddress

/** Fields of the stores that stay when the user goes, some of them only with certain values. */
export const phoneFields: Record<string, Record<string, Stays> | undefined> = {
  root: {
    systemName: true,
    statusBarHeight: true,
    navHeight: true,
    isIphonex: true,
    userAuthSetting: true,
    latitude: true,
    longitude: true,
    realTimePosition: true,
    globalSwitch: true,
    inquirySwitch: true,
    isAudit: true,
    globalRequestId: true,
    pageRequestIds: true,
    showFavArea: true,
    hasShowPrivacyPolicy: true,
    // how the app was opened
    click_id: true,
    pageCrm: true,
    pageScene: true,
    share_staffid: true,
    // what the app has already asked or explained in this run
    hasLoginRequest: true,
    isShowLogin: true,
    isShowPopups: true,
    isOneRegitPopup: true,
    isOpenIntimate: true,
    // the same for everybody
    wePageMode: true,
    wePageCache: true,
    charityActivity: true,
    newPersonConfig: true,
    currentFinanceCode: true,
  },
  mall: { dis_id: true, dis_member_id: true, dis_member_from: true, dis_type: true, healthPlanGoods: true },
  location: { userLocation: true, isPosition: true, isPhoneOpenPosition: true },
  cityInfo: { positionCity: isNoOwnAddress, isRefuse: true },
  goods: { scene: true, videoScene: true },
  auth: { hasCameraAuthed: true },
}

/** Storage keys of pages that stay when the user goes. */
const phoneKeys = new Set([
  // holds each user's last payment apart
  'launchedPayment',
  'lastLink',
  'getLocation',
  'sandboxPermissions',
  'varietyList',
  'varietyObj',
  'allcity',
  'hostcity',
])

const STORE_KEY = /^store\.(\w+)\.(\w+)$/
export const keyOf = (store: string, field: string) => `store.${store}.${field}`

export function isPhoneField(store: string, field: string, value: unknown) {
  const stays = phoneFields[store]?.[field] ?? false
  return typeof stays === 'function' ? stays(value) : stays
}

export function isPhoneKey(key: string, value: unknown) {
  const [, store, field] = STORE_KEY.exec(key) ?? []
  return store && field ? isPhoneField(store, field, value) : phoneKeys.has(key)
}
