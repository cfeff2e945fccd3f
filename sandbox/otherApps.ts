import type { User } from './data/users'

/*
 * What a user would do in another app that Tavro opens: order a consultation, answer as its doctor. Whoever keeps the
 * records offers the actions of a page, and the app's stand-in for the other app shows them as buttons:
 *
 *     offerActions('app/chat/chat', ({ query }) => {
 *       const order = findConsultation(query.groupId)
 *       return order && { 结束问诊: () => moveConsultation(order, 'end') }
 *     })
 */
interface Opened {
  query: Record<string, string | undefined>
  user: User
}
type Offer = (opened: Opened) => Record<string, () => unknown> | undefined

const offers = new Map<string, Offer>()

export const offerActions = (page: string, offer: Offer) => void offers.set(page, offer)

/** The actions of a page, named by their buttons. */
export function actionsOf(path: string, user: User) {
  const [page = '', query] = path.replace(/^\//, '').split('?')
  return offers.get(page)?.({ query: Object.fromEntries(new URLSearchParams(query)), user }) ?? {}
}
