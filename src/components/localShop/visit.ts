import { inject, type InjectionKey, provide, reactive } from 'vue'

/** How somebody has come to a shop, which its goods, its cart and the checkout go on with. */
export interface Visit {
  /** the community group that they order in */
  groupId: string
  /** who recommended the shop */
  dis_member_id: string
  /** false: the shop sells to groups only, and there is none */
  canBuy: boolean
}
const VISIT: InjectionKey<Visit> = Symbol('visit')

/** For the page; everything of the shop that stands on it reads `useVisit()`. */
export function provideVisit(visit: Partial<Visit>) {
  const full: Visit = reactive({ groupId: '', dis_member_id: '', canBuy: true, ...visit })
  provide(VISIT, full)
  return full
}
export const useVisit = (): Visit => inject(VISIT, { groupId: '', dis_member_id: '', canBuy: true })
