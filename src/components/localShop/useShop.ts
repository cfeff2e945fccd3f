/*
 * Loads the shop that a page is about and makes it the open one in the store on each show.
 * `useShop` hands its answer to `openShop`, which replaces the shop details there.
 */
import { useLoad } from '@/hooks/useLoad'
import { onShow, usePage } from '@/platform/pageEvents'
import { useRootStore } from '@/store/root'
import type { LocalShopFacts } from '@/store/types'
import type { Id } from '@/utils/wire'
import { $api } from '@/utils/api'
import { $http, type Reply } from '@/utils/appRequest'
import { openShop } from './openShop'

export const askShop = (finance_code: Id, channel_id = 1) =>
  $http.local.get<Reply<LocalShopFacts[] | null>>(
    $api.getShopsDetails,
    { channel_id, finance_code },
    { hideError: true },
  )

/**
 * The shop of a page. Other pages open other shops, so the page opens its own again whenever it shows.
 */
export function useShop(finance_code: string) {
  const page = usePage()
  const {
    answer: shop,
    state,
    refusal,
    load,
  } = useLoad(
    () => askShop(finance_code),
    ({ data }) => data?.[0],
  )

  async function open() {
    useRootStore().SET_CURRENT_FINANCE_CODE(finance_code)
    await load()
    // The user may have gone on to another page during the load; opening this shop then would
    // replace the one that the covering page works with.
    if (shop.value && page.phase !== 'covered') openShop(shop.value)
  }
  // Without a code nothing is asked.
  onShow(() => finance_code && open())
  return { shop, state, refusal, open }
}
