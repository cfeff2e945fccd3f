import { showToast } from '@/platform/feedback'
import type { Id } from '@/utils/wire'
import { accepted } from './accepted'
import { MAY_BE_DONE, readReply, type ServiceCall, tellRefusal, wasLost } from './askFor'

/* Changes that can be seen in a list afterwards, so that a lost answer does not leave open whether they were made. */

/**
 * As `askFor`. If the answer is lost, `isMade` loads what holds now; where the change is there, the result is `true` in
 * place of the reply:
 *
 *     if (await makeChange(hidePet({ petId }), async () => (await reloadPets()) && !root.getPet(petId))) closePage()
 */
export async function makeChange<T>(
  call: ServiceCall<T>,
  isMade: () => Promise<boolean>,
): Promise<NonNullable<T> | true | undefined> {
  const [reason, reply] = await readReply(call, accepted)
  if (!reason) return reply
  if (wasLost(reason) && (await isMade())) return true
  tellRefusal(reason, MAY_BE_DONE)
}

interface List {
  /** of the entries as last loaded; undefined until they are */
  ids: () => Id[] | undefined
  /** answers whether the entries came */
  reload: () => Promise<boolean>
  /** whether an entry can be the one that was sent: others may have come from another phone */
  isSent?: (id: Id) => boolean
}

/**
 * Makes a function that adds one entry to a list, and only one, however often the user has to try. It answers with the
 * reply or, if that was lost, with the id of the entry that has come since; with nothing after a toast:
 *
 *     const addPet = addingTo({ ids, reload: reloadPets })
 *     const added = await addPet(() => appAddPetInfo(pet))
 */
export function addingTo({ ids, reload, isSent = () => true }: List) {
  /** the entries before a try whose answer was lost */
  let before: Id[] | undefined
  /** Looks for what that try has added. Answers with nothing if it cannot tell. */
  async function findAdded() {
    if (!before || !(await reload())) return void showToast(MAY_BE_DONE, { duration: 3000 })
    return { id: ids()?.find(id => !before!.includes(id) && isSent(id)) }
  }

  return async function add<T>(call: () => ServiceCall<T>): Promise<{ reply?: T; id?: Id } | undefined> {
    if (before) {
      const found = await findAdded()
      if (!found || found.id !== undefined) return found
    }
    const known = ids()
    const [reason, reply] = await readReply(call(), accepted)
    if (!reason) return { reply }
    if (!wasLost(reason)) return void tellRefusal(reason)
    before = known
    const found = await findAdded()
    if (found?.id !== undefined) return found
    if (found) tellRefusal(reason)
  }
}
