import { computed, shallowRef } from 'vue'
import type { LoadState } from '@/hooks/useLoad'
import { onLoad } from '@/platform/pageEvents'
import { useVipStore } from '@/store/vip'

/**
 * The health card that the app speaks of: the user's own one, or the one that is for sale. The member tab leaves it in
 * the store; a page that is opened without the tab asks for it.
 */
export function useCardInfo(isKnown: () => unknown = () => useVipStore().vipCardInfo.data) {
  const vip = useVipStore()
  const card = computed(() => (vip.vipCardInfo.data ? vip.vipCardInfo : undefined))
  const state = shallowRef<LoadState>(isKnown() ? 'ready' : 'loading')

  async function load() {
    state.value = 'loading'
    state.value = (await vip.getVipCardInfo({ isCheckOrder: true })) ? 'ready' : 'failed'
  }
  onLoad(() => isKnown() || load())
  return { vip, card, state, load }
}
