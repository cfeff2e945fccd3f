import type { ResultPair } from '@/platform/result'
import { getStorageSync, setStorageSync } from '@/platform/storage'
import { $api } from '@/utils/api'
import type { GatewayReply } from '@/utils/appRequest'
import { readReply } from '@/utils/askFor'
import { askForPair } from '@/utils/services/endpoint'
import type { Id } from '@/utils/wire'

/** A breed of the service's dictionary. */
export interface PetVarietyItem {
  petDictId: Id
  /** the kind that it belongs to, see `kinds` */
  petDictParentId: Id
  petDictName: string
  /** as lists show it */
  petDictShortName: string
  firstLetter: string
}

/** The breeds by kind, and there by their first letter. */
export type Breeds = Record<string, Record<string, PetVarietyItem[]> | undefined>

const askForBreeds = askForPair<GatewayReply<PetVarietyItem[] | null>>('main', 'post', $api.petVarietyDic)

/**
 * The breeds of all kinds, which come in one answer and stay on the phone until `forgetBreeds`:
 *
 *     const { answer: breeds, state, load } = useLoad(loadBreeds)
 *     <UniIndexedList :options="breedSections(breeds, kind)" show-field="petDictShortName" />
 */
export async function loadBreeds(): Promise<ResultPair<Breeds>> {
  const kept = getStorageSync<Breeds | null>('varietyList')
  if (kept && Object.keys(kept).length) return [undefined, kept]
  const [error, reply] = await readReply(askForBreeds({}))
  if (error) return [error, undefined]

  const entries = reply.result ?? []
  const breeds: Breeds = {}
  for (const entry of entries) ((breeds[entry.petDictParentId] ??= {})[entry.firstLetter] ??= []).push(entry)
  setStorageSync('varietyObj', Object.fromEntries(entries.map(entry => [entry.petDictId, entry])))
  setStorageSync('varietyList', breeds)
  return [undefined, breeds]
}

/** The next `loadBreeds` asks the service again. */
export const forgetBreeds = () => setStorageSync('varietyList', {})

export const breedsOf = (breeds: Breeds | undefined, kind: Id) => Object.values(breeds?.[kind] ?? {}).flat()

/** The breeds of a kind whose name holds a text. */
export const findBreeds = (breeds: Breeds | undefined, kind: Id, text: string) =>
  text ? breedsOf(breeds, kind).filter(({ petDictName }) => petDictName.includes(text)) : []
