import type { Id } from '@/utils/wire'
import { $api } from '@/utils/api'
import type { GatewayReply } from '@/utils/appRequest'
import { askForPair } from '@/utils/services/endpoint'

const quiet = { hideError: true }

/** Answers with the id of the new pet, in `data` or as the first of `result`. */
export const appAddPetInfo = askForPair<GatewayReply<string[] | null> & { data?: string }>(
  'main',
  'post',
  '/scrm-organization-api/pet/addScrmPetInfoForMini',
  quiet,
)
export const appEditPetInfo = askForPair<GatewayReply>(
  'main',
  'post',
  '/scrm-organization-api/pet/updateScrmPetInfoForMini',
  quiet,
)
/** Takes a pet out of its owner's list for good. */
export const hidePet = askForPair<GatewayReply>('main', 'post', $api.hidePetList, quiet)

/** A breed that many keep, with its picture below the folder `new` of the CDN. */
export interface PopularBreed {
  id: Id
  bannerContent?: string
  bannerText: string
  /** id of the breed */
  bannerValue: Id
}
export const getBannerList = askForPair<GatewayReply<PopularBreed[] | null>>('main', 'post', $api.getBannerList)

/** What the breed picker leaves in the storage for the page that opened it. */
export interface BreedChoice {
  item: { name: string; item: { petDictId: Id } }
  kindof: Id
  entryType?: string
  insurance_id?: string
  /** the pet that it was chosen for; empty for a new one */
  petId: string
}
