import { setTimeout as wait } from 'node:timers/promises'
import { type Reply, serviceOf } from './services'
import { remove, table } from './state'

export interface Fault {
  /** part of the call, as handlers name them: `/customer-api/`, `POST /customer-api/user/login`, `mall member_cart/` */
  path: string
  /** how many calls it affects; without it all, until it is cleared */
  times?: number
  /** what comes in place of an answer; without it the call is only slow */
  as?: 'refusal' | 'error' | 'html' | 'cut' | 'silence' | 'lost'
  message?: string
  status?: number
  /** how long the call waits, in ms */
  wait?: number
}

const faults = table<Fault>('faults')

export const addFault = (fault: Fault) => faults.push(fault)
export const clearFaults = () => remove(faults, () => true)

const page = '<!doctype html><html><body><h1>502 Bad Gateway</h1></body></html>'

/** The fault that a test has set for this call: a reply in place of the service's, or no reply at all. */
export async function faultFor(call: string, path: string): Promise<Reply | 'cut' | 'silence' | 'lost' | undefined> {
  for (const fault of faults.filter(({ path: part }) => call.includes(part))) {
    if (fault.times !== undefined && --fault.times <= 0) remove(faults, other => other === fault)
    if (fault.wait) await wait(fault.wait)
    const { as, status, message = '服务开小差了，请稍后再试' } = fault
    if (as === 'refusal') return serviceOf(path).refuse(message)
    if (as === 'error') return { status: status ?? 500, body: { message, error: message } }
    if (as === 'html') return { status: status ?? 502, headers: { 'content-type': 'text/html' }, body: page }
    if (as) return as
  }
  return undefined
}
