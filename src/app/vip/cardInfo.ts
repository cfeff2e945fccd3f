import { computed, shallowRef, watch } from 'vue'
import type { LoadState } from '@/hooks/useLoad'
import { onLoad } from '@/platform/pageEvents'
import { useVipStore } from '@/store/vip'

/**
 * The user's health card, or the card for sale if they have none. The member tab keeps it in the store; a page that is
 * opened without that tab loads it.
 */
export function useCardInfo() {
  const vip = useVipStore()
  const card = computed(() => (vip.vipCardInfo.data ? vip.vipCardInfo : undefined))
  const state = shallowRef<LoadState>(card.value ? 'ready' : 'loading')

  async function load() {
    state.value = 'loading'
    state.value = (await vip.getVipCardInfo({ isCheckOrder: true })) ? 'ready' : 'failed'
  }
  onLoad(() => card.value || load())
  // a sign-in on this page takes the earlier card away
  watch(card, now => now || load())
  return { card, state, load }
}
