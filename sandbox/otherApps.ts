import type { User } from './data/users'

/*
 * Actions in the other apps that Tavro opens, such as ordering a consultation or answering as its doctor. The subject
 * that keeps the records offers the actions of a page, and the app's stand-in for the other app shows them as buttons:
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
