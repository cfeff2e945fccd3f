import { table, time } from '../core/state'
import { blankPet, type Pet, pets } from './pets'

/** Where and when a pet was lost, and the contact for its finder. */
export interface LostReport {
  petId: string
  faceId: string
  /** YYYY-MM-DD */
  lostTime: string
  lostSite: string
  lostSiteCode: string
  linkMan: string
  linkPhone: string
}

export const DOUBAO = 'P2090'

/** A lost pet whose owner has no account here. */
export const doubao: Pet = {
  ...blankPet,
  id: 2090,
  petId: DOUBAO,
  userId: 'U1090',
  petName: '豆包',
  petAvatar: '/sandbox-picture/avatar/cat-doubao.png',
  petSex: 1,
  petBirthday: '2022-05-08 00:00:00',
  petKindof: 1000,
  petKindofStr: '猫',
  petVariety: 1016,
  petVarietyStr: '狸花猫',
  petNeutering: 1,
  petStatus: 2,
  faceId: 'F2090',
  petCode: '110105202200002090',
}

export const lostReports = table<LostReport>('lostReports', () => [
  {
    petId: DOUBAO,
    faceId: 'F2090',
    lostTime: time().subtract(3, 'day').format('YYYY-MM-DD'),
    lostSite: '北京市',
    lostSiteCode: '110100',
    linkMan: '周以安',
    linkPhone: '13800000090',
  },
])

const STRANGER = { cat: 1000, dog: 1001 }

/** Lost pets of a kind, the likeliest first; a photo tells them apart by its size alone. */
export function similarPets(kind: keyof typeof STRANGER, photo: number) {
  return [doubao, ...pets]
    .filter(pet => pet.petKindof === STRANGER[kind] && lostReports.some(({ petId }) => petId === pet.petId))
    .map((pet, index) => ({ face_id: pet.faceId, score: [0.93, 0.64, 0.41][index] ?? 0.3 + (photo % 10) / 100 }))
}
export const findByFace = (faceId: unknown) => [doubao, ...pets].find(pet => pet.faceId && pet.faceId === faceId)
export const findLost = (petId: string) => lostReports.find(report => report.petId === petId)
