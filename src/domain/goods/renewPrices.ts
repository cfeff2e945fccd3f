import { bus } from '@/platform/bus'
import { decoratePromise } from '@/platform/result'
import { useRootStore } from '@/store/root'
import { useVipStore } from '@/store/vip'

/** After a health card was bought or activated, or a newcomer has made an order: lists that are shown ask for their prices. */
export async function renewPrices() {
  await Promise.all([
    useVipStore().getVipCardInfo({ isCheckOrder: true }),
    decoratePromise(useRootStore().getIsNewPerson()),
  ])
  bus.emit('pricesChange')
}
