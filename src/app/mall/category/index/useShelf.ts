import { computed, reactive, shallowRef } from 'vue'
import { usePage } from '@/platform/pageEvents'
import { decoratePromise } from '@/platform/result'
import { useCityInfoStore } from '@/store/cityInfo'
import { useRootStore } from '@/store/root'
import type { SubCategory } from '@/utils/mallCategories'
import { classIds, findCategory, fittingSubs, isNearby, keptKinds, onlyKind, petType } from './classes'

/** The shelf that the page shows: what of it fits the user's pets, and what the mall is asked for. */
export function useShelf() {
  const { id, index = '0', name, tagId = '' } = usePage().query
  const root = useRootStore()
  const city = useCityInfoStore()

  const category = shallowRef(findCategory(id))
  const keeps = computed(() => keptKinds(root.petList))
  const subs = computed(() => (tagId ? category.value.subList.slice(0, 1) : fittingSubs(category.value, keeps.value)))
  /** name of the sub-category; none until it is known which ones there are */
  const wanted = shallowRef<string>()
  const chosen = computed(() =>
    wanted.value === undefined ? undefined : (subs.value.find(sub => sub.name === wanted.value) ?? subs.value[0])?.name,
  )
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
  const needsPlace = computed(() => Boolean(tagId) || isNearby(category.value))
  const filterOf = (sub: SubCategory) => ({
    gc_id: tagId ? '' : classIds(subs.value, sub, keeps.value),
    tag_id: tagId,
    gc_type: petType(keeps.value),
    area_c_id: needsPlace.value ? adcode.value : '',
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
    lacksPlace: computed(() => needsPlace.value && !adcode.value),
    onlyKind: computed(() => onlyKind(keeps.value)),

    /** The place of a sub-category counts among those that fit the pets, so these come first. */
    async open() {
      await decoratePromise(root.fetchPetList())
      choose(name || subs.value[Number(index)]?.name)
    },
  }
}
