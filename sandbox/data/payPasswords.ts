import { table } from '../core/state'
import { LIN } from './users'

interface PayPassword {
  userId: string
  /** MD5 of the six digits */
  digest: string
}

/** Who has a password for their value cards; that of 林小满 is 123456. */
export const payPasswords = table<PayPassword>('payPasswords', () => [
  { userId: LIN, digest: 'e10adc3949ba59abbe56e057f20f883e' },
])
