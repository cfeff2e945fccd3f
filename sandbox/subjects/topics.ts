import { subject } from '../core'
import { topics } from '../data/topics'

const hospital = (name: string, distance: number, open: boolean, address: string) => ({
  name,
  distance,
  open,
  address,
  picture: `/sandbox-picture/hospital/${name}@654x240.png`,
})

export default subject({
  'POST /scrm-company-api/wepage/getContent': ({ number, text }) => {
    const [wanted, name] = [number('id'), text('alias')]
    return topics.find(({ id, alias }) => (wanted ? id === wanted : name && alias === name)) ?? { id: wanted }
  },

  /** An address that a topic may name, to draw its data. */
  'POST /scrm-company-api/wepage/hospitals': () => ({
    hospitals: [
      hospital('望川中心医院', 1.2, true, '阜安东大街12号，24小时急诊'),
      hospital('亚文村分院', 4.6, true, '慧文北里105号'),
      hospital('花坞分院', 2.1, false, '花坞街甲6号'),
    ],
  }),
})
