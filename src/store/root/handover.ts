import { reactive, toRefs } from 'vue'
import { setters } from '../setters'
import type { Id } from '@/utils/wire'

interface HospitalTagGroup {
  id: Id
  tagName: string
  tagList: { id: Id; tagName: string }[]
}

/** What one page leaves for another. */
export function handoverState() {
  const state = reactive({
    /** code of the nearest local-delivery shop; several are joined by commas */
    currentFinanceCode: '',
    hosFilterTag: [] as HospitalTagGroup[],
    currentConsume: {} as object,
    currentPriceDetails: {} as object,
    bzkList: [] as unknown[],
  })
  return {
    ...toRefs(state),
    ...setters(state, {
      SET_CURRENT_FINANCE_CODE: 'currentFinanceCode',
      SET_HOS_FILTER_TAG: 'hosFilterTag',
      SET_CONSUME: 'currentConsume',
      SET_PRICE: 'currentPriceDetails',
      SET_VIP_BZK: 'bzkList',
    }),
  }
}
