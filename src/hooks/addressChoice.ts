import type { AddressEntry } from '@/components/place/address/addressBook'
import { onHandedBack } from '@/platform/pageEvents'
import type { Id } from '@/utils/wire'
import { push } from '@/utils/router'

/**
 * Lets the user choose an address from their address book:
 *
 *     const address = shallowRef<AddressEntry>()
 *     const chooseAddress = useAddressChoice(entry => (address.value = entry))
 *     <button @click="chooseAddress(address?.address_id)">选择收货地址</button>
 */
export function useAddressChoice(take: (address: AddressEntry) => unknown) {
  onHandedBack('checkAddressChange', take)

  return (currentId: Id = '') =>
    push({ path: '/app/mall/page/addressList', query: { type: 'true', isEdit: 'false', currentSelectedId: currentId } })
}
