import { defaultImage } from './defaultImage'
import { cdn, cdnFolder, filePath } from './hosts'

/*
 * Addresses of fixed pictures. Their names are an interface that others rely on: they stay, also where the app itself
 * shows no such picture. A build leaves those out.
 */

export { cdnPath, filePath, ossPath } from './hosts'

/** Folder in which pages find pictures of their own, for example `/mine/dog.png`. */
export const basePath = cdn('new/base')

export default defaultImage()

export const noData = `${filePath}/tavro/index/no_data.png`
export const userDefault = `${filePath}/tavro/center/member/center_default_avatar.png`

export const loginBg = cdn('custom/login-bg.png')
export const banner = cdn('custom/banner.jpg')
export const inviteTitle = cdn('custom/invite-title.png')
export const noPet = cdn('custom/nopet.png')
export const share = cdn('custom/share.png')
export const qcbanner = cdn('custom/qcbanner.jpg')
export const mybanner = cdn('custom/mybanner.jpg')
export const MY1000 = cdn('custom/1075-MY.png')
export const QC1000 = cdn('custom/1075-QC.png')
export const QC1001 = cdn('custom/1078-QC.png')
export const MY1001 = cdn('custom/1078-MY.png')

export const inviteBg = cdn('new/invit.png')
export const noComment = cdn('new/no-comment.png')
export const doctorDefault = cdn('new/doctor_default.png')
export const otherPet = cdn('new/otherPet.png')
export const orderXM = cdn('new/order-xm.png')
export const orderItem = cdn('new/order-item.png')
export const orderDoc = cdn('new/order-doc.png')
export const teleTreatment = cdn('new/tele-treatment.png')
export const indexGif = cdn('new/index.gif')
export const doctorList = cdn('new/doctor_list1.png')
export const otherIcon = cdn('new/kbjg1.png')
export const myCentreBg = cdn('new/mycenter-bg.png')
export const mainBtn = cdn('new/khj/main-btn.png')
export const bzkBanner = cdn('new/khj/bzk-banner.png')
export const indexBg = cdn('new/khj/index-bg.jpg')
export const goBtn = cdn('new/khj/go-btn.gif')

export const coupon = cdnFolder('new/coupon', {
  mjqBg: 'xjq_bg.png',
  zkqBg: 'zkq_bg.png',
  validated: 'validated.png',
  voidicon: 'voidicon.png',
  used: 'used.png',
  getCouponBg: 'getcouponbg.png',
  couponMessBg: 'coupon-mess-bg.png',
})

const privateDoctors = cdnFolder('new/assets/private', {
  default: 'default.png',
  loading: 'loading.gif',
  add: 'add.png',
  hospital: 'hospital.png',
  localwx: 'localwx.png',
  search: 'search.png',
  detailwx: 'detailwx.png',
  arrow: 'arrow.png',
  doctor: 'doctor.png',
})
export { privateDoctors as private }

export const live = cdnFolder('new/default/live', {
  pre: 'pre.png',
  play: 'play.gif',
  replay: 'replay.png',
  anchor: 'anchor.png',
  subRight: 'sub-right.png',
})

export const spike = cdnFolder('new/default', { over: 'spike-over.png' })
