import { shallowRef } from 'vue'
import type { GoodsItem } from '@/domain/goods/listedGoods'
import { careGoods } from '@/domain/pet/careGoods'
import { hasCarePlan, type ProjectType } from '@/domain/pet/stages'
import { useLatest } from '@/hooks/guards'
import { whenPricesChange } from '@/hooks/whenPricesChange'
import { useCityInfoStore } from '@/store/cityInfo'
import type { Pet } from '@/store/types'
import { $api } from '@/utils/api'
import type { MallReply } from '@/utils/appRequest'
import { readReply } from '@/utils/askFor'
import { askForPair } from '@/utils/services/endpoint'
import { getTagClassGoods } from '@/utils/services/mall'

type Answer = MallReply<{ goods_list?: GoodsItem[] | null }>
const quiet = { hideError: true }
const getGoodsListApi = askForPair<Answer>('mall', 'get', $api.getGoodsByIds, quiet)
const BEIJING = 110100

/** The goods and services for one kind of care that suit a pet, where the user is. Other pets than cats and dogs have none. */
export function useCareGoods(project: ProjectType, pet: () => Pet | undefined) {
  const goods = shallowRef<GoodsItem[]>([])
  const state = shallowRef<'loading' | 'ready' | 'failed'>('loading')
  const latest = useLatest()
  let asked = ''

  async function load() {
    const owner = pet()
    if (!owner) return
    const isLatest = latest()
    if (!hasCarePlan(owner)) {
      goods.value = []
      state.value = 'ready'
      return
    }
    state.value = 'loading'
    const { ids, tagGroup } = careGoods(project, owner)
    const area_c_id = useCityInfoStore().positionCity.ad_info?.adcode || BEIJING
    // what suits one pet in one place is no offer for another
    const question = `${owner.petId} ${area_c_id}`
    if (question !== asked) goods.value = []
    asked = question
    const byTags = { tag_group: tagGroup, gc_type: 1, area_c_id, order_type: 0, page: 1000, curpage: 1 }
    const replies = await Promise.all([
      ...(ids ? [readReply(getGoodsListApi({ goods_id: ids }))] : []),
      readReply(getTagClassGoods<Answer>(byTags, quiet)),
    ])
    if (!isLatest()) return
    // one of the two may fail: what the other has found shows
    const found = replies.flatMap(([, reply]) => reply?.datas.goods_list ?? [])
    const hasFailed = replies.some(([error]) => error) && !found.length
    if (!hasFailed) goods.value = found
    state.value = hasFailed ? 'failed' : 'ready'
  }
  whenPricesChange(load)
  return { goods, state, load }
}
