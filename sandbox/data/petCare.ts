import { table, time } from '../core/state'
import { KELE, NUOMI } from './pets'

/** The latest record of one kind of care for a pet, and the day on which it is due again. */
export interface PetCare {
  petId: string
  /** 0 neutering, 1 vaccine, 2 deworming, 3 teeth, 4 check-up, 5 washing, 6 body condition, 7 measurements, 8 weight */
  type: number
  /** YYYY-MM-DD */
  done: string
  /** empty for what is done once */
  due: string
  value?: string
  photo?: string
}

export const CARE_TYPES = [0, 1, 2, 3, 4, 5, 6, 7, 8]

const day = (ahead: number) => time().add(ahead, 'day').format('YYYY-MM-DD')

export const petCare = table<PetCare>('petCare', () => {
  const care = (petId: string, type: number, done: number, due?: number, value = ''): PetCare => ({
    petId,
    type,
    done: day(-done),
    due: due === undefined ? '' : day(due),
    value,
  })
  return [
    care(NUOMI, 0, 240),
    care(NUOMI, 1, 363, 2, '猫三联疫苗'),
    care(NUOMI, 2, 89, 1, '体内外同驱滴剂'),
    care(NUOMI, 4, 120, 245),
    care(NUOMI, 5, 40, 50),
    care(NUOMI, 6, 30, 60, '5'),
    care(NUOMI, 8, 12, 18, '4.2'),
    care(KELE, 1, 150, 215, '狂犬疫苗'),
    care(KELE, 2, 60, 30, '体外驱虫片'),
    care(KELE, 3, 180, 185),
    care(KELE, 4, 362, 3),
    care(KELE, 5, 12, 2),
    care(KELE, 6, 30, 60, '6'),
    care(KELE, 7, 30, 60, '58,62,30'),
    care(KELE, 8, 27, 3, '11.5'),
  ]
})
