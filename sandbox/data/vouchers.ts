import { now, table, time } from '../core/state'
import { classOf } from './categories'
import { isOfClass, type Spu } from './goods'
import { LIN, type User } from './users'

/** Money off an order of the mall, that every user can claim. Amounts in fen. */
export interface VoucherKind {
  id: number
  title: string
  price: number
  /** what the goods that it is for have to cost */
  limit: number
  /** class of the goods that it is for, 0 for all */
  classId: number
  /** how long it can be used after it was claimed */
  days: number
  /** how many can still be claimed */
  left: number
  /** only for new users */
  newcomer?: true
  /** can no longer be claimed since then, in seconds */
  until: number
}

const kind = (id: number, price: number, limit: number, classId = 0, more: Partial<VoucherKind> = {}): VoucherKind => ({
  id,
  title: `${classOf(classId)?.name ?? '全场'}满${limit / 100}减${price / 100}`,
  price,
  limit,
  classId,
  days: 15,
  left: 500,
  until: time().add(60, 'day').unix(),
  ...more,
})

export const voucherKinds = table<VoucherKind>('voucherKinds', () => [
  kind(901, 1000, 9900),
  kind(902, 2500, 19900),
  kind(903, 4000, 29900, 3002),
  kind(904, 800, 5900, 3003),
  kind(905, 1500, 9900, 3074),
  kind(906, 2000, 12000, 3004),
  kind(907, 2000, 9900, 3072),
  kind(908, 5000, 19800, 3076),
  kind(909, 1200, 7900, 3007),
  kind(911, 1000, 3900, 0, { title: '新人满39减10', newcomer: true }),
  kind(912, 2500, 9900, 0, { title: '新人满99减25', newcomer: true }),
  kind(913, 5000, 19900, 3002, { title: '新人主粮满199减50', newcomer: true }),
  kind(914, 3000, 9900, 3072, { title: '新人洗护满99减30', newcomer: true }),
  kind(921, 10000, 10000, 0, { title: '百元神券', left: 0 }),
  kind(922, 1500, 8900, 0, { title: '踏青季满89减15', until: time().subtract(5, 'day').unix() }),
])
export const findVoucher = (id: unknown) => voucherKinds.find(voucher => voucher.id === Number(id))

/** A voucher that a user has claimed. */
export interface Voucher {
  id: number
  kind: number
  userId: string
  from: number
  until: number
  /** the order that took it */
  order?: string
}
export const vouchers = table<Voucher>('vouchers', () => {
  const own = (id: number, kind: number, daysAgo: number, more: Partial<Voucher> = {}): Voucher => {
    const from = time().subtract(daysAgo, 'day')
    return { id, kind, userId: LIN, from: from.unix(), until: from.add(15, 'day').unix(), ...more }
  }
  return [
    own(96001, 901, 2),
    own(96002, 903, 5),
    own(96003, 907, 1),
    own(96004, 912, 12, { order: '8000000000004001' }),
    own(96005, 922, 40),
  ]
})

/** 1 can be used, 2 was used, 3 ran out. */
export function stateOf({ order, until }: Voucher) {
  if (order) return 2
  return until * 1000 < now() ? 3 : 1
}
export const vouchersOf = (user?: User) => vouchers.filter(({ userId }) => userId === user?.userId)
/** The user's usable voucher of a kind. */
export const heldVoucher = (kind: VoucherKind, user?: User) =>
  vouchersOf(user).find(voucher => voucher.kind === kind.id && stateOf(voucher) === 1)
export const isOver = (kind: VoucherKind) => kind.until * 1000 < now()

/** The checkout of services knows no vouchers. */
export const fitsVoucher = (kind: VoucherKind, spu: Spu) =>
  !spu.service && (!kind.classId || isOfClass(spu, [kind.classId]))

/**
 * The user's vouchers that an order can use, the best first. The amounts of the lines are those before vouchers.
 */
export const usableVouchers = (user: User, lines: { spu: Spu; amount: number }[]) =>
  vouchersOf(user)
    .filter(voucher => stateOf(voucher) === 1)
    .map(voucher => ({ voucher, kind: findVoucher(voucher.kind)! }))
    .filter(({ kind }) => {
      const sum = lines.filter(({ spu }) => fitsVoucher(kind, spu)).reduce((total, { amount }) => total + amount, 0)
      return sum >= kind.limit
    })
    .sort((a, b) => b.kind.price - a.kind.price)
