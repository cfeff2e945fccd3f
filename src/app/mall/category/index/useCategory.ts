import { computed, reactive, shallowRef } from 'vue'
import { usePage } from '@/platform/pageEvents'
import { decoratePromise } from '@/platform/result'
import { useCityInfoStore } from '@/store/cityInfo'
import { useRootStore } from '@/store/root'
import type { SubCategory } from '@/domain/goods/mallCategories'
import { classIds, findCategory, isNearby, onlyKindOf, petKindsOf, petType, suitableSubs } from './classes'

/** The category that the page shows: its sub-categories that suit the user's pets, and the filters for their goods. */
export function useCategory() {
  const { id, index = '0', name, tagId = '' } = usePage().query
  const root = useRootStore()
  const city = useCityInfoStore()

  const category = shallowRef(findCategory(id))
  const kinds = computed(() => petKindsOf(root.petList))
  const subs = computed(() => (tagId ? category.value.subList.slice(0, 1) : suitableSubs(category.value, kinds.value)))
  /** name of the sub-category that was asked for; undefined until the user's pets are known */
  const wanted = shallowRef<string>()
  /** name of the sub-category that shows: the first one where the wanted one does not suit the user's pets */
  const chosen = computed(() => {
    if (wanted.value === undefined) return undefined
    return (subs.value.find(sub => sub.name === wanted.value) ?? subs.value[0])?.name
  })
  /** how often each sub-category was chosen; those that were not have no list yet */
  const visits = reactive<Record<string, number | undefined>>({})

  function choose(sub = '') {
    wanted.value = sub
    visits[chosen.value!] = (visits[chosen.value!] ?? 0) + 1
  }
  function chooseCategory(other: string) {
    category.value = findCategory(other)
    for (const sub of Object.keys(visits)) delete visits[sub]
    choose()
  }

  const order = shallowRef(0)
  const adcode = computed(() => city.positionCity.ad_info?.adcode ?? '')
  const isLocal = computed(() => Boolean(tagId) || isNearby(category.value))
  const filterOf = (sub: SubCategory) => ({
    gc_id: tagId ? '' : classIds(subs.value, sub, kinds.value),
    tag_id: tagId,
    gc_type: petType(kinds.value),
    area_c_id: isLocal.value ? adcode.value : '',
    order_type: order.value,
  })

  return {
    tagId,
    category,
    subs,
    chosen,
    visits,
    choose,
    chooseCategory,
    order,
    filterOf,
    /** the goods depend on a position that is not known yet */
    needsPosition: computed(() => isLocal.value && !adcode.value),
    onlyKind: computed(() => onlyKindOf(kinds.value)),

    /** Reads the user's pets first, since `index` counts only the sub-categories that suit them. */
    async open() {
      await decoratePromise(root.fetchPetList())
      choose(name || subs.value[Number(index)]?.name)
    },
  }
}
