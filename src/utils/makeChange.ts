import { showToast } from '@/platform/feedback'
import type { Id } from '@/utils/wire'
import { accepted, needsSignIn } from './accepted'
import { field } from './appRequest/outcomes'
import { MAY_BE_DONE, readReply, type ServiceCall, tellRefusal, wasLost } from './askFor'

/* Changes that can be seen in a list afterwards, so that a lost answer does not leave open whether they were made. */

/**
 * As `askFor`. If the service does not answer or refuses, `isMade` loads what holds now: the change may be there, also
 * from another phone. Then the result is `true` in place of the reply:
 *
 *     if (await makeChange(hidePet({ petId }), async () => (await reloadPets()) && !root.getPet(petId))) closePage()
 */
export async function makeChange<T>(
  call: ServiceCall<T>,
  isMade: () => Promise<boolean>,
): Promise<NonNullable<T> | true | undefined> {
  const [reason, reply] = await readReply(call, accepted)
  if (!reason) return reply
  const isOurs = !field(reason, 'left') && !needsSignIn(reason)
  if (isOurs && (await isMade())) return true
  tellRefusal(reason, MAY_BE_DONE)
}

interface List<Entry> {
  /** of the entries as last loaded */
  ids: () => Id[]
  /** answers whether the entries came */
  reload: () => Promise<boolean>
  /** whether the list holds this entry with this id: what is new there may come from another phone or a hospital */
  isStored: (entry: Entry, id: Id) => boolean
  /** saves what the user has changed since an earlier try, which has worked after all; answers whether it is saved */
  correct: (entry: Entry, id: Id) => Promise<unknown>
}

/**
 * Makes a function that adds one entry to a list, and only one, however often the user has to try. It answers with the
 * reply or, if that was lost, with the id under which the list holds the entry; with nothing after a toast:
 *
 *     const addPet = addingTo({ ids, reload: reloadPets, isStored, correct })
 *     const added = await addPet(pet, () => appAddPetInfo(pet))
 */
export function addingTo<Entry>({ ids, reload, isStored, correct }: List<Entry>) {
  /** the last try whose answer was lost, and the entries before it */
  let lost: { entry: Entry; before: Id[]; id?: Id } | undefined
  /** Looks for what that try has added. Answers with nothing if it cannot tell. */
  async function findAdded(sent: NonNullable<typeof lost>) {
    if (!(await reload())) return void showToast(MAY_BE_DONE, { duration: 3000 })
    // once found, it is known by its id: a correction may have worked although its answer was lost
    sent.id = ids().find(id => !sent.before.includes(id) && (id === sent.id || isStored(sent.entry, id)))
    return { id: sent.id }
  }

  return async function add<T>(entry: Entry, call: () => ServiceCall<T>): Promise<{ reply?: T; id?: Id } | undefined> {
    const earlier = lost && (await findAdded(lost))
    if (lost && !earlier) return
    if (earlier?.id !== undefined) return (await correct(entry, earlier.id)) ? earlier : undefined

    const before = ids()
    const [reason, reply] = await readReply(call(), accepted)
    if (!reason) return { reply }
    if (!wasLost(reason)) return void tellRefusal(reason)
    lost = { entry, before }
    const found = await findAdded(lost)
    if (found?.id !== undefined) return found
    if (found) tellRefusal(reason)
  }
}
