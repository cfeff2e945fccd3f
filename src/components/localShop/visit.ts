import { inject, type InjectionKey, provide, reactive } from 'vue'
import { useLocalMallStore } from '@/store/localMall'

/** How the user came to a shop. Its goods, its cart and the checkout pass this on. */
export interface Visit {
  /** the page's shop; empty where that is always the open one */
  finance_code: string
  /** the community group that they order in */
  groupId: string
  /** who recommended the shop */
  dis_member_id: string
  /** false: the shop sells to groups only, and there is none */
  canBuy: boolean
}
const anyVisit: Visit = { finance_code: '', groupId: '', dis_member_id: '', canBuy: true }
const VISIT: InjectionKey<Visit> = Symbol('visit')

/** Called by the page; its components read the same record with `useVisit()`. */
export function provideVisit(visit: Partial<Visit>) {
  const full: Visit = reactive({ ...anyVisit, ...visit })
  provide(VISIT, full)
  return full
}
export const useVisit = (): Visit => inject(VISIT, anyVisit)

/** Whether the visited shop is open in the store. Until its record has come, the cart there is that of another shop. */
export const isShopOpen = ({ finance_code }: Visit) =>
  !finance_code || String(useLocalMallStore().shopsDetails.finance_code) === finance_code
