/*
 * Describes each back end as a plain record, which the index passes to createRequest both as
 * defaults and as hooks. For a call to one of our own gateways the request hook first completes a
 * fresh copy of the header and the data; then the answer goes to the response hook, which resolves
 * or rejects. The error hook runs when the request hook or the sending itself throws, not when the
 * response hook rejects, so a refusal has to show its own toast. User, tokens and keys are read
 * from the session at the time of the call, and the steps depend on their order.
 */
import { envConfig } from '@/config/env'
import { showToast, type RequestDefaults, type RequestHooks } from './createRequest'
import {
  accept,
  code,
  codeOf,
  field,
  from4000,
  noCode,
  noRecord,
  present,
  success,
  tell,
  tell400,
  toast,
} from './outcomes'
import { session } from './session'
import {
  bearer,
  channel,
  clickId,
  contentType,
  device,
  gate,
  heldToken,
  openId,
  position,
  signIn,
  steps,
  token,
  version,
  withData,
} from './steps'
import type { CallSettings, RequestFailure } from './types'

/*
 * One record for each back end: its address and headers, its success rule, and how a failure is shown to the user.
 * The names of the clients are an interface that others rely on: they stay, also where the app itself has no caller.
 */

const MAIN = envConfig.VUE_APP_MAIN_HOST
const LOCAL = envConfig.VUE_APP_LOCAL_HOST

/**
 * Serves two headers: companycode, which is fixed for some clients, and scrm-structcompanycode,
 * which stands in for a token.
 */
const company = envConfig.VUE_APP_COMPANY_CODE
/**
 * Several clients share these records. createRequest spreads the header into a new object for each
 * call, so what a request hook writes does not leak into the next call or another client.
 */
const companycode = { companycode: company }
const systemcode = { systemcode: envConfig.VUE_APP_CLIENT_SIGN }
const channel_id = { channel_id: 1 }
const json = { 'content-type': 'application/json;charset:utf-8' }
/**
 * Exported for postMallSignIn, which sends without a client and therefore sets this header itself.
 */
export const form = { 'content-type': 'application/x-www-form-urlencoded' }

/** The server ended the session. The refusal of a visitor's call does not end a session that began meanwhile. */
function endSession({ header }: CallSettings) {
  // A token in the header shows that the call was made for a user, and createRequest has by now
  // dropped calls whose token changed. Without one, the session ends just when nobody is signed
  // in: a visitor's call refused after a sign-in leaves the new user alone.
  if (header.token || header.Authorization || !session.user().token) session.ended()
}

/** For a signed-out user the company's code takes the place of the token, if the caller asks for that. */
function presentCompany({ header, structcompanycode }: CallSettings) {
  if (structcompanycode) header['scrm-structcompanycode'] = company
  // The result tells the caller whether the header was set; on false, scrm starts initUserState
  // and szToken falls back to bearer.
  return Boolean(structcompanycode)
}

/** Data that already holds a mall key goes out as it is. */
const withoutKey = ({ data }: CallSettings) => !data?.key

/**
 * The server's own text goes before the failure's: a 500 with the message "m" shows "请求出错,错误原因:
 * m", while a call without an answer shows the network message.
 */
function tellReason({ data, message }: RequestFailure, { hideError }: CallSettings) {
  if (!hideError) showToast(`请求出错,错误原因: ${field(data, 'message') || message}`)
}

/** The signature's digest is loaded with the first call that needs it. */
const sign = (name: 'signLogin' | 'signData') => async (settings: CallSettings) =>
  (await import('./signatures'))[name](settings)

/**
 * One rule that holds is enough. A text or a list resolves, and so do the codes 200 and 4003; a
 * record with code 500 or with no code at all is refused.
 */
const plainOr4000 = [noRecord, code(200), from4000]

/**
 * The keys become the members of $http, except base, whose methods lie on $http itself. A client
 * called get or post would therefore replace the main gateway's method.
 */
export const clients = {
  base: {
    baseURL: MAIN,
    header: { ...companycode, ...systemcode },
    request: steps(contentType, gate, openId, token),
    response: accept([success, code(0)], (body, settings) => {
      // Here the toast has to be asked for, whereas most refusals elsewhere that show one do so by
      // default; hideError wins over showErrorToast.
      if (settings.showErrorToast && !settings.hideError) toast(field(body, 'message'))
      // The end of the session comes in the body's statusCode, as a number or as text, not in its
      // code. A body that already counts as success does not get here.
      if (codeOf(body, 'statusCode') === 4003) endSession(settings)
      return Promise.reject(body)
    }),
    error: tellReason,
  },
  hospital: {
    baseURL: envConfig.VUE_APP_HOSPITAL_HOST,
    header: channel_id,
    request: steps(device, version, contentType, ({ header }) => {
      header.Token = envConfig.VUE_APP_HOSPITAL_TOKEN
    }),
    response: accept(plainOr4000, tell400(['data'])),
    error: tell(['error', 'message']),
  },
  mall: {
    baseURL: envConfig.VUE_APP_MALL_HOST,
    header: { ...systemcode, ...form },
    readsPages: true,
    request: steps(withData, version, gate, withoutKey, ({ header, data }) => {
      // withData has to run before this step, because the key is written into the data even if the
      // caller passed none. The token goes out twice, as header and as key: { page: 1 } is sent as
      // page=1&key=tok. For a visitor initUserState is started but not awaited, so this call still
      // leaves without a token.
      const { token } = session.user()
      if (session.clickId()) header['click-id'] = session.clickId()
      if (token) header.token = data!.key = token
      else session.initUserState()
    }),
    response: accept([noRecord, code(200)], (body, settings) => {
      // A missing mall sign-in rejects with this text in place of the body and without a toast, so
      // callers can tell it from other refusals. String() lets 0 and '0' both match.
      if (codeOf(body) === 400 && String(field(body, 'login')) === '0') return Promise.reject('商城未登录')
      // With { catch: true } the caller deals with the refusal itself. A body without datas.error,
      // such as { code: 300 }, shows the fallback text.
      if (settings.catch !== true && !settings.hideError) toast(field(field(body, 'datas'), 'error') || '未知错误')
      return Promise.reject(body)
    }),
    error: tell(['error', 'message']),
  },
  order: {
    baseURL: MAIN,
    header: systemcode,
    request: steps(version, openId, withData, token),
    response: accept([noRecord, code(0), body => codeOf(body, 'statusCode') === 200], (_body, _settings, answer) =>
      Promise.reject(answer),
    ),
    error: tell(['msg']),
  },
  coupon: {
    baseURL: MAIN,
    header: systemcode,
    request: steps(
      version,
      contentType,
      gate,
      openId,
      ({ header }) => {
        // Has to stand before the token step, which fills in the user's token. A visitor's call
        // thus carries an empty token header rather than none.
        header.token = ''
      },
      token,
    ),
    response: accept([noRecord, code(0)]),
    error: tell([]),
  },
  ai: {
    baseURL: envConfig.VUE_APP_AI_HOST,
    header: { Authorization: `Token ${envConfig.VUE_APP_NOSE_TOKEN}` },
    request: steps(contentType),
    response: accept([noRecord, code(0)], body => Promise.reject(field(body, 'msg'))),
    error: tell([]),
  },
  local: {
    baseURL: LOCAL,
    header: { ...channel_id, ...json },
    request: steps(
      device,
      version,
      signIn,
      position('userLocation'),
      contentType,
      bearer,
      channel,
      openId,
      clickId,
      ({ header, client_info }) => {
        if (client_info) header.client_info = client_info
      },
    ),
    response: accept([noRecord, code(200, 204), from4000, noCode], tell400(['data', 'details'])),
    error: tell(['msg', 'error', 'message']),
  },
  localNoToast: {
    baseURL: LOCAL,
    header: channel_id,
    request: steps(device, version, contentType, bearer),
    response: accept(plainOr4000),
  },
  scrm: {
    baseURL: LOCAL,
    header: channel_id,
    request: steps(device, version, contentType, settings => {
      // The user's token comes first, then the company's code if the caller asked for it. Just
      // when both are absent is initUserState started, and the call goes out without either.
      const { token } = session.user()
      if (token) settings.header.Authorization = `Bearer ${token}`
      else if (!presentCompany(settings)) session.initUserState()
    }),
    response: accept(plainOr4000),
    error: tell(['error', 'message']),
  },
  binary: {
    baseURL: MAIN,
    header: systemcode,
    readsPages: true,
    request: steps(contentType, openId, token),
    // Refuses nothing. Text or a list is handed over as the body; an object, be it parsed JSON or
    // a buffer, comes inside the whole answer, so callers have to handle both shapes.
    response: answer => (noRecord(answer.data) ? answer.data : answer),
    error: tell([]),
  },
  nose: {
    baseURL: MAIN,
    header: { ...companycode, ...systemcode },
    request: steps(contentType, gate, token),
    response: accept([success], body => Promise.reject(field(body, 'message') || '未知错误')),
  },
  pet: {
    baseURL: LOCAL,
    request: steps(version, contentType, bearer),
    response: accept([noRecord, code(200)]),
    error: tell(['error']),
  },
  code: {
    baseURL: MAIN,
    header: { 'scrm-structcompanycode': company },
    request: steps(contentType),
    response: accept(plainOr4000),
    error: tell(['error', 'message']),
  },
  cat: {
    header: form,
    readsPages: true,
    request: steps(withData, gate, withoutKey, ({ data }) => {
      // The key is the session's mall key, not the user's token as in the mall client. If there is
      // none yet, initMallUser is started and this call leaves without it.
      const key = session.mallKey()
      if (key) data!.key = key
      else session.initMallUser()
    }),
    response: accept([noRecord, code(0, 200)], body => Promise.reject(field(field(body, 'datas'), 'error'))),
    error: tell([]),
  },
  szToken: {
    baseURL: LOCAL,
    header: channel_id,
    request: steps(device, version, contentType, settings => {
      // The order decides who the call speaks for: the user's token, then scrmToken, then the
      // company's code on request, and last the plain bearer step.
      const token = session.user().token || session.scrmToken()
      if (token) settings.header.Authorization = `Bearer ${token}`
      else if (!presentCompany(settings)) bearer(settings)
    }),
    response: accept(plainOr4000),
    error: tell(['error', 'message']),
  },
  localNew: {
    baseURL: LOCAL,
    header: channel_id,
    request: steps(device, version, contentType, bearer, openId),
    response: accept([present]),
    error: tell(['error', 'message']),
  },
  online: {
    baseURL: envConfig.VUE_APP_DIAGNOSE_USER,
    header: { ...channel_id, user_agent: 3, 'api-version': 'v0.5.9' },
    request: steps(
      position('positionCity'),
      ({ header }) => {
        // Encoded because a header value cannot hold characters such as those of 北京市. It stands
        // before the gate, so the city is also sent with { auth: false }.
        const { address_component } = session.positionCity()
        if (address_component) header.address_component = encodeURIComponent(JSON.stringify(address_component))
      },
      contentType,
      gate,
      ({ header }) => {
        // Both values are needed: a token without a userId sends no Authorization and starts
        // initUserState instead.
        const { token, userId } = session.user()
        if (token && userId) header.Authorization = `Bearer ${token}`
        else session.initUserState()
      },
    ),
    // Goes by the HTTP status alone: a body { code: 500 } under status 200 still resolves.
    response: ({ data, statusCode }) => (statusCode === 200 ? data : Promise.reject(data)),
    error: ({ statusCode }, settings) => {
      // Other failures reject without a toast, so the page has to show them.
      if (statusCode !== 401) return
      endSession(settings)
    },
  },
  login: {
    baseURL: LOCAL,
    request: sign('signLogin'),
    response: accept([code(200)]),
    error: tell(['msg', 'error', 'message']),
  },
  activity: {
    baseURL: envConfig.VUE_APP_ACTIVITY || LOCAL,
    request: steps(version, bearer, openId),
    response: accept([present]),
    error: tell(['msg', 'error', 'message']),
  },
  url: {
    header: channel_id,
    request: steps(device, bearer, channel, openId, clickId),
    response: accept(plainOr4000, tell400(['data', 'details'])),
    error: tell(['msg', 'error', 'message']),
  },
  crm: {
    baseURL: envConfig.VUE_APP_CRM_HOST,
    request: steps(heldToken),
    response: accept([noRecord, code(200)], tell400()),
    error: tell(['msg', 'error', 'message']),
  },
  edu: {
    baseURL: envConfig.VUE_APP_EDU_HOST,
    response: accept([noRecord, code(200)], tell400()),
    error: tell(['msg', 'error', 'message']),
  },
  appoint: {
    baseURL: MAIN,
    header: { ...companycode, ...systemcode },
    request: steps(contentType, gate, token),
    response: accept([code(0)]),
    error: tellReason,
  },
  dm: {
    baseURL: envConfig.VUE_APP_DM_HOST,
    request: sign('signData'),
    // Unwraps the body: { code: 0, data: [1] } resolves with [1]. A refusal rejects with the whole
    // body, and with no error hook failures stay silent too.
    response: ({ data }) => (code(0)(data) ? field(data, 'data') : Promise.reject(data)),
  },
} satisfies Record<string, RequestDefaults & RequestHooks>
