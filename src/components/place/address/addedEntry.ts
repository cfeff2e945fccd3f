import { useBus } from '@/platform/bus'
import { onHandedBack, usePage } from '@/platform/pageEvents'
import type { Id } from '@/utils/wire'
import type { AddressEntry } from './addressBook'

/**
 * Makes a function that finds the entry that has just been added: whoever adds one while they choose an address wants
 * that one. The editor hands back its id; where the mall has told none, it is the one that was not there `before`.
 */
export function useAddedEntry() {
  let added: { id?: Id } | undefined
  onHandedBack('addedAddress', (id?: Id) => (added = { id }))

  return (before: AddressEntry[] | undefined, now: AddressEntry[]) => {
    // who has left the editor before its answer came has chosen nothing
    if (!added) return undefined
    const { id } = added
    added = undefined
    const isSame = (one: Id | undefined) => (entry: AddressEntry) => String(entry.address_id) === String(one)
    if (id) return now.find(isSame(id))
    return before && now.find(({ address_id }) => !before.some(isSame(address_id)))
  }
}

/** Loads a list of addresses anew when an entry is saved whose editor the user has left before the answer came. */
export function whenEntrySaved(load: () => unknown) {
  const page = usePage()
  useBus('changeaddress', () => void (page.phase === 'shown' && load()))
}
