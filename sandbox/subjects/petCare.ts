import { subject, time } from '../core'
import { CARE_TYPES, petCare } from '../data/petCare'
import { pets } from '../data/pets'

const daysUntil = (day: string) => time(Date.parse(`${day}T00:00:00+08:00`)).diff(time().startOf('day'), 'day')

export default subject({
  'GET /customer-api/pet/get-new-date': ({ me, text, refuse }) => {
    const pet = pets.find(({ petId, userId }) => petId === text('pet_id') && userId === me.userId)
    if (!pet) return refuse('宠物不存在')
    return CARE_TYPES.map(record_type => {
      const latest = petCare.findLast(({ petId, type }) => petId === pet.petId && type === record_type)
      return {
        record_type,
        show: latest ? 0 : 1,
        day_num: latest?.due ? daysUntil(latest.due) : 0,
        operation_date: latest?.done ?? '',
        product_name: latest?.value ?? '',
        record_photo: latest?.photo ?? '',
      }
    })
  },
})
