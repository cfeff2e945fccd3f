import { randomBytes } from 'node:crypto'
import { users } from '../data/users'
import { remove, table } from './state'

/** A sign-in. It belongs to a number: one without an account has a session too, with which it gets its account. */
interface Session {
  token: string
  mobile: string
}

const sessions = table<Session>('sessions')

export function openSession(mobile: string) {
  const token = randomBytes(16).toString('hex')
  sessions.push({ token, mobile })
  return token
}

/** Ends one sign-in, all of a number, or all that there are. */
export const endSession = ({ token, mobile }: Partial<Session> = {}) =>
  remove(sessions, session => (!token || session.token === token) && (!mobile || session.mobile === mobile))

/** The number that signed in with a token. */
export const mobileOf = (token: string) => sessions.find(session => session.token === token)?.mobile

const userWith = (mobile?: string) => users.find(user => user.userMobile === mobile)
export const userOf = (token: string) => userWith(mobileOf(token))

/** Who has signed in last. Other apps know their user by themselves. */
export const latestUser = () => userWith(sessions.at(-1)?.mobile)
