import { neuteringText, petSexText } from '@/domain/pet/pet'
import type { Pet, UserInfo } from '@/store/types'
import type { Id } from '@/utils/wire'

export interface Disease {
  code: string
  name: string
}

/** A drug of the cart that needs a prescription. */
export interface PrescriptionMedicine {
  sku_id: Id
  name: string
  pic?: string
  num: number
  /** what it is for, and what the user has chosen of it */
  disease: Disease[]
  selectList: Disease[]
}

/** The data about the pet and its owner that the doctor gets. */
export const petInfoOf = (pet: Pet, user: UserInfo) => ({
  member_avatar: user.userAvatar,
  member_id: user.userId,
  member_mobile: user.wechatMobile,
  member_name: user.userName,
  pet_age: pet.ageStr,
  pet_avatar: pet.petAvatar,
  pet_birthday: pet.petBirthday,
  pet_id: pet.petId,
  pet_kindof: pet.petKindofStr,
  pet_kindof_code: String(pet.petKindof ?? ''),
  pet_name: pet.petName,
  pet_neutering: pet.petNeutering,
  pet_sex: pet.petSex,
  pet_variety: pet.petVarietyStr,
  pet_variety_code: String(pet.petVariety ?? ''),
})

/** The request for a prescription, kept for the page that waits for it. */
export interface PrescribeInfo {
  skus: PrescriptionMedicine[]
  /** kg */
  pet_weight: string
  pet_info: ReturnType<typeof petInfoOf>
}

/** "糯米/母/猫/英国短毛猫/1岁3个月/已绝育/4.2KG" */
export const petSummary = ({ pet_info: pet, pet_weight }: PrescribeInfo) =>
  [
    pet.pet_name,
    petSexText({ petSex: pet.pet_sex }),
    pet.pet_kindof,
    pet.pet_variety,
    pet.pet_age,
    neuteringText(pet.pet_neutering),
    `${pet_weight}KG`,
  ].join('/')
