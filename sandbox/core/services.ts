/*
 * Each family of services has its own way to accept, to refuse and to say that a call needs a signed-in user. The
 * first part of a path tells the family.
 */
type Fields = Record<string, unknown>

export interface Reply {
  status?: number
  headers?: Record<string, string>
  /** text and bytes go out as they are, everything else as JSON */
  body: unknown
}

interface Service {
  accept: (value: unknown, more?: Fields) => Fields
  refuse: (message: string, code?: number, more?: Fields) => Reply
  signedOut: () => Reply
}

const expired = '登录已过期，请重新登录'

/** The main gateway. `code` of a refusal is its `statusCode`. */
const main: Service = {
  accept: (result, more) => ({ success: true, code: 0, statusCode: 200, message: '操作成功', result, ...more }),
  refuse: (message, statusCode = 500, more) => ({
    body: { success: false, code: 1, statusCode, message, result: null, ...more },
  }),
  signedOut: () => main.refuse(expired, 4003),
}

/** Older services behind the main gateway: bookings, store coupons, health records. */
const older: Service = {
  accept: (data, more) => ({ code: 0, statusCode: 200, message: 'success', data, ...more }),
  refuse: (message, code = 400, more) => ({ body: { code, statusCode: code, message, msg: message, ...more } }),
  signedOut: () => older.refuse(expired, 4003),
}

/** The micro-service gateway, which most paths belong to. */
const local: Service = {
  accept: (data, more) => ({ code: 200, message: 'success', data, ...more }),
  refuse: (message, code = 400, more) => ({ body: { code, message, ...more } }),
  signedOut: () => local.refuse(expired, 401),
}

/** The mall. Further fields of a refusal stand beside `error`. */
const mall: Service = {
  accept: (datas, more) => ({ code: 200, datas, ...more }),
  refuse: (error, code = 400, more) => ({ body: { code, datas: { error, ...more } } }),
  signedOut: () => ({ body: { code: 400, login: '0', datas: { error: '请登录' } } }),
}

/** The consultation gateway refuses with the HTTP status as well. */
const consultation: Service = {
  accept: local.accept,
  refuse: (message, code = 400, more) => ({ status: 400, body: { code, message, ...more } }),
  signedOut: () => ({ status: 401, body: { code: 401, message: expired } }),
}

const education: Service = {
  ...local,
  accept: (details, more) => ({ code: 200, message: 'success', details, ...more }),
}

const families: Record<string, Service> = {
  'scrm-mini-api': main,
  'scrm-organization-api': main,
  'scrm-company-api': main,
  'hospital-open-api': main,
  api: older,
  couponapi: older,
  pethealthapi: older,
  mobile: mall,
  'user-api': consultation,
  'diagnose-user': consultation,
  edu: education,
}

export const serviceOf = (path: string) => families[path.split('/')[1]!] ?? local
