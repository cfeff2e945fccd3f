import type { User } from '../data/users'
import type { Fields } from './body'
import type { Reply } from './services'

/** An answer that is more than its value; a plain value is answered in the form of its service. */
export class Answer {
  constructor(readonly reply: Reply) {}
}

/** What a handler knows of a call, and how it answers. Take what you need: `({ me, text, refuse }) => …`. */
export interface Call {
  method: string
  path: string
  headers: Record<string, string | undefined>
  /** `id` of a path such as `GET /shops/:id` */
  params: Record<string, string>
  query: Fields
  /** fields of a JSON, form or multipart body; files are `File` records */
  body: Fields
  /** the signed-in user, found by the session alone */
  user?: User
  /** the signed-in user; reading it refuses a call without a session, as the service would */
  readonly me: User
  /** token of the session that was sent, valid or not */
  token: string

  /** a field of the path, body or query */
  text(name: string, otherwise?: string): string
  number(name: string, otherwise?: number): number
  /** the page of a list that the call asks for with `page_index` and `page_size`; other names need `pageOf` */
  page<T>(rows: T[], size?: number): Page<T>
  /** those of the named fields that the body has, for `Object.assign(record, pick<Pet>('petName', 'petSex'))` */
  pick<T>(...names: (keyof T & string)[]): Partial<T>

  /** success with further fields beside the value: `answer(rows, { hasmore: true })` */
  answer(value: unknown, more?: Fields): Answer
  /** a refusal in the form of the service, to return or to throw */
  refuse(message: string, code?: number, more?: Fields): Answer
  /** exactly this body */
  json(body: unknown, status?: number): Answer
  /** a web page, or any other text or bytes of a type */
  file(body: string | Uint8Array, type?: string): Answer
}

export type Handler = (call: Call) => unknown

type Method = 'GET' | 'POST' | 'PUT' | 'DELETE'
/** `GET /path/:id`, `/path` for any method, `mall act/op` for the shop's index.php */
export type Route = `${Method} /${string}` | `/${string}` | `mall ${string}/${string}`

/** The handlers of one subject; a file in subjects/ exports it as default. */
export const subject = (handlers: Partial<Record<Route, Handler>>) => handlers

interface Page<T> {
  rows: T[]
  /** number of all rows */
  total: number
  /** a further page follows */
  more: boolean
}

/** A page of a list; the first one has the index 1. */
export function pageOf<T>(rows: T[], { index = 1, size = 10 } = {}): Page<T> {
  const start = (Math.max(1, index) - 1) * size
  return { rows: rows.slice(start, start + size), total: rows.length, more: start + size < rows.length }
}
