import type { Reply } from '@/utils/appRequest'
import { askForPair } from './endpoint'

/* Sign-in, the account's phone numbers and the member codes. */

export const setCodeSendApi = askForPair('local', 'post', '/customer-api/user/code/send')
export const setUserLoginApi = askForPair('local', 'post', '/customer-api/user/login')
export const getUserSearchApi = askForPair<Reply<{ userName?: string; userAvatar?: string } | null>>(
  'local',
  'post',
  '/customer-api/user/search',
)
export const getUserCreateApi = askForPair('local', 'post', '/customer-api/user/create')

const withToast = { showErrorToast: true }
export const sendSmsApi = askForPair('main', 'post', '/scrm-mini-api/user/sendSms', withToast)
export const verifySmsCodeApi = askForPair('main', 'post', '/scrm-mini-api/user/verifySmsCode', withToast)
export const verifyMobileNumApi = askForPair('main', 'post', '/scrm-mini-api/user/verifyMobileNum')
export const updateMasterMobileApi = askForPair('main', 'post', '/scrm-mini-api/user/updateMasterMobile', withToast)
export const queryBackupMobileListApi = askForPair('main', 'get', '/scrm-mini-api/user/queryBackupMobiles', withToast)
export const saveBackupMobilesApi = askForPair('main', 'post', '/scrm-mini-api/user/saveBackupMobiles', withToast)
export const insertBackupMobile = askForPair('main', 'post', '/scrm-mini-api/user/insertBackupMobile', withToast)
export const removeBackupMobileApi = askForPair('main', 'post', '/scrm-mini-api/user/removeBackupMobile', withToast)

export const getUserQRCodeApi = askForPair('order', 'post', '/scrm-mini-api/qrcode/getUserQRCode')
export const getUserBRCodeApi = askForPair('order', 'post', '/scrm-mini-api/qrcode/getUserBRCode')
