import { randomBytes } from 'node:crypto'
import { users } from '../data/users'
import { remove, table } from './state'

/** A sign-in with a mobile number. A new number has a session before it has an account, and creates that with it. */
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

/** Ends the session of a token, all sessions of a number, or all sessions. */
export const endSession = ({ token, mobile }: Partial<Session> = {}) =>
  remove(sessions, session => (!token || session.token === token) && (!mobile || session.mobile === mobile))

/** The number that signed in with a token. */
export const mobileOf = (token: string) => sessions.find(session => session.token === token)?.mobile

const userWith = (mobile?: string) => users.find(user => user.userMobile === mobile)
export const userOf = (token: string) => userWith(mobileOf(token))

/** The user who signed in last. The stand-ins for other apps send no session, so their calls count for this user. */
export const latestUser = () => userWith(sessions.at(-1)?.mobile)
