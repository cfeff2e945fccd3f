import type { Pet } from '@/store/types'
import { chinaTime } from '@/utils/dates'

/** "1岁2个月3天"; a pet born today counts as one day old. */
function petAge(birthday = '', now = chinaTime()) {
  const born = chinaTime(birthday.split(' ')[0])
  if (!born.isValid()) return ''
  const years = now.diff(born, 'year')
  const months = now.diff(born.add(years, 'year'), 'month')
  const days = now.diff(born.add(years, 'year').add(months, 'month'), 'day')
  const parts: [count: number, unit: string][] = [
    [years, '岁'],
    [months, '个月'],
    [days, '天'],
  ]
  return parts.map(([count, unit]) => (count > 0 ? `${count}${unit}` : '')).join('') || '1天'
}

/** A pet as the doctors read it. */
export const applicantOf = (pet: Pet) => ({
  pet_age: petAge(pet.petBirthday),
  pet_avatar: pet.petAvatar,
  pet_birthday: pet.petBirthday,
  pet_id: pet.petId,
  pet_kindof: /^其[他它]$/.test(pet.petKindofStr ?? '') ? '异宠' : pet.petKindofStr,
  pet_name: pet.petName,
  pet_neutering: Number(pet.petNeutering) === 1 ? 1 : 2,
  pet_sex: pet.petSex,
  pet_variety: pet.petVarietyStr,
})
