import { useLoad } from '@/hooks/useLoad'
import { onShow, usePage } from '@/platform/pageEvents'
import { useRootStore } from '@/store/root'
import type { Id, LocalShopFacts } from '@/store/types'
import { $api } from '@/utils/api'
import { $http, type Reply } from '@/utils/appRequest'
import { openShop } from './openShop'

export const askShop = (finance_code: Id, channel_id = 1) =>
  $http.local.get<Reply<LocalShopFacts[] | null>>(
    $api.getShopsDetails,
    { channel_id, finance_code },
    { silent: true, hideError: true },
  )

/**
 * The shop that a page is about. Other pages open other shops, so each return to the page makes it the open one again,
 * with the cart that the user left there.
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
    if (shop.value && page.phase !== 'covered') openShop(shop.value)
  }
  onShow(() => finance_code && open())
  return { shop, state, refusal, open }
}
