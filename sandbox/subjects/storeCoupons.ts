import { type Call, newId, pageOf, subject, table, timeText, time } from '../core'
import { hospitals, nearestFirst } from '../data/hospitals'
import { couponCodes, deliveries, grantStoreCoupon, storeCoupons } from '../data/storeCoupons'
import { findVoucher } from '../data/vouchers'
import { grantVoucher } from '../shop/vouchers'
import { hospitalInfo } from './hospitals'

/** Hospitals that accept a coupon, the nearest first if the app sends a position. */
function hospitalsFor({ number }: Call) {
  const takers = hospitals.filter(({ type, paused }) => type !== 11 && !paused)
  const [lat, lng] = [number('latitude', -1), number('longitude', -1)]
  const list = lat < 0 ? takers.map(hospital => ({ hospital, distance: -1 })) : nearestFirst(takers, { lat, lng })
  const { rows, total } = pageOf(list, { index: number('page', 1), size: number('size', 15) })
  return { list: rows.map(({ hospital, distance }) => hospitalInfo(hospital, distance)), total }
}

/** The digits in each captcha picture. */
const captchas = table<{ key: string; text: string }>('captchas')
/** Cards with a code that is exchanged for a voucher of the mall. */
const voucherCards = table<{ code: string; kind: number; used: boolean }>('voucherCards', () => [
  { code: '52391720846315729001', kind: 902, used: false },
  { code: '52391720846315729002', kind: 908, used: true },
])

export default subject({
  'GET /couponapi/consumer/coupon/list': ({ me, number }) => {
    const own = storeCoupons.filter(({ userId, status }) => userId === me.userId && status === number('status', 1))
    const { rows, total } = pageOf(own, { index: number('page', 1), size: number('size', 10) })
    return { list: rows, total }
  },

  'GET /couponapi/consumer/coupon/detail': ({ me, text, refuse }) => {
    const coupon = storeCoupons.find(
      ({ userId, couponCode }) => userId === me.userId && couponCode === text('couponCode'),
    )
    if (!coupon) return refuse('优惠券不存在')
    if (coupon.status !== 1) return refuse(coupon.status === 2 ? '优惠券已使用' : '优惠券已过期')
    return {
      couponCode: coupon.couponCode,
      templateName: coupon.templateName,
      category: coupon.templateType === 1 ? '折扣券' : '代金券',
      useCondition: [coupon.minConsumption, coupon.maxDiscoun].filter(Boolean).join('，'),
      validTime: coupon.validDate,
      notice: '每次到店限用一张。\n不与门店其他优惠同享。\n核销后不退不换。',
    }
  },

  'GET /couponapi/consumer/coupon/hospital-list': hospitalsFor,
  'GET /couponapi/consumer/delivery/apply-hospital': hospitalsFor,
  'GET /couponapi/consumer/other/za-insurance-hospitals': hospitalsFor,

  'GET /couponapi/consumer/delivery/detail': ({ text }) => {
    const delivery = deliveries.find(({ deliveryNo }) => deliveryNo === text('deliveryNo'))
    if (!delivery) return {}
    const { amount, discount } = delivery.terms
    return {
      deliveryId: delivery.deliveryNo,
      templateType: discount ? 1 : 2,
      templateValue: discount ?? amount,
      discounts: `${delivery.name}，无门槛使用`,
      receiveFrequent: '每位用户限领1张',
      applyHospital: { msg: '适用于全国 Tavro 宠物医院' },
      periodValidityBeginTime: time().format('YYYY.MM.DD'),
      periodValidityEndTime: time().add(60, 'day').format('YYYY.MM.DD'),
      isAllowShare: delivery.isAllowShare,
    }
  },
  'POST /couponapi/consumer/coupon/usercoupon/receive': ({ me, text, refuse }) => {
    const delivery = deliveries.find(({ deliveryNo }) => deliveryNo === text('deliveryNo'))
    if (!delivery) return refuse('优惠券不存在')
    if (delivery.takers.includes(me.userId)) return refuse('您已领取过该优惠券')
    if (delivery.left < 1) return refuse('优惠券已领完')
    delivery.left--
    delivery.takers.push(me.userId)
    grantStoreCoupon(me, delivery.name, delivery.terms)
    return null
  },
  'POST /couponapi/consumer/coupon/usercoupon/cdkey-exchange': ({ me, text, refuse }) => {
    const known = couponCodes.find(({ code }) => code === text('cdKey').trim().toUpperCase())
    if (!known) return refuse('兑换码不存在，请核对后再输入')
    if (known.userId) return refuse('兑换码已被使用')
    known.userId = me.userId
    grantStoreCoupon(me, known.name, { amount: known.amount })
    return null
  },

  'mall seccode/makecodekey': () => {
    const id = newId()
    captchas.push({ key: `K${id}`, text: String(1000 + ((id * 7919) % 9000)) })
    return { codekey: `K${id}` }
  },
  'mall seccode/makecode': ({ text, file }) => {
    const digits = captchas.find(({ key }) => key === text('k'))?.text ?? ''
    const drawn = [...digits].map((digit, index) => {
      const [x, y] = [18 + index * 24, 36 + (index % 2) * 6]
      return `<text x="${x}" y="${y}" font-size="30" fill="#7c5a1e" transform="rotate(${index * 14 - 20} ${x} ${y})">${digit}</text>`
    })
    const picture = `<svg xmlns="http://www.w3.org/2000/svg" width="120" height="52"><rect width="120" height="52" fill="#fff6e0"/>${drawn.join('')}<path d="M4 30C40 8 70 50 116 20" stroke="#ffb414" fill="none"/></svg>`
    return file(picture, 'image/svg+xml')
  },
  'mall member_voucher/voucher_pwex': ({ me, text, refuse }) => {
    const asked = captchas.findIndex(({ key }) => key === text('codekey'))
    // a picture is good for one try
    const [captcha] = asked < 0 ? [] : captchas.splice(asked, 1)
    if (captcha?.text !== text('captcha')) return refuse('验证码错误')
    const card = voucherCards.find(({ code }) => code === text('pwd_code'))
    if (!card) return refuse('卡密不存在')
    if (card.used) return refuse('卡密已被使用')
    card.used = true
    grantVoucher(findVoucher(card.kind)!, me)
    return { time: timeText() }
  },
})
