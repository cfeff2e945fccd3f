import { inject, type InjectionKey, provide, reactive } from 'vue'

/** How the user came to a shop. Its goods, its cart and the checkout pass this on. */
export interface Visit {
  /** the community group that they order in */
  groupId: string
  /** who recommended the shop */
  dis_member_id: string
  /** false: the shop sells to groups only, and there is none */
  canBuy: boolean
}
const VISIT: InjectionKey<Visit> = Symbol('visit')

/** Called by the page; its components read the same record with `useVisit()`. */
export function provideVisit(visit: Partial<Visit>) {
  const full: Visit = reactive({ groupId: '', dis_member_id: '', canBuy: true, ...visit })
  provide(VISIT, full)
  return full
}
export const useVisit = (): Visit => inject(VISIT, { groupId: '', dis_member_id: '', canBuy: true })
