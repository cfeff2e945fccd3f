import { envConfig } from '@/config/env'
import { session } from './session'
import type { CallSettings } from './types'

/** One thing that a client adds to its calls; answering false ends the preparation of the call. */
type Step = (settings: CallSettings) => boolean | void

export const steps =
  (...all: Step[]) =>
  (settings: CallSettings) => {
    all.every(step => step(settings) !== false)
  }

export const version: Step = ({ header }) => {
  if (session.systemName() === 'ios') header.MpVersion = envConfig.VUE_APP_MP_VERSION
}

export const device: Step = ({ header }) => {
  const system = session.systemName()
  header.user_agent = system === 'android' ? 1 : system === 'ios' ? 2 : 3
}

export const contentType: Step = ({ header, contentType }) => {
  if (contentType) header['content-type'] = contentType
}

/** A call with `auth: false` skips the steps that follow this one. */
export const gate: Step = ({ auth }) => auth !== false

/** Sends a record also when the caller gave none, so that later steps can add to it. */
export const withData: Step = settings => {
  settings.data ??= {}
}

/** A call without a token does not wait for the sign-in state; the server decides what it may do. */
export const signIn: Step = () => {
  if (!session.user().token) session.initUserState()
}

export const openId: Step = ({ header }) => {
  const { openId } = session.user()
  if (openId) header.open_id = openId
}

export const heldToken: Step = ({ header }) => {
  const { token } = session.user()
  if (token) header.token = token
}
export const token: Step = settings => {
  heldToken(settings)
  signIn(settings)
}

/** The user's bearer token, or the one that the caller brought. */
export const bearer: Step = ({ header, Authorization }) => {
  const held = session.user().token || Authorization
  if (held) header.Authorization = `Bearer ${held}`
}

export const channel: Step = ({ header, channel_id }) => {
  if (channel_id) header.channel_id = channel_id
}

export const clickId: Step = ({ header }) => {
  const id = session.clickId()
  if (id) header.click_id = id
}

export const position =
  (place: 'userLocation' | 'positionCity'): Step =>
  ({ header }) => {
    const { lng, lat } = session[place]().location ?? {}
    if (lng) Object.assign(header, { lng, lat })
  }
