import { subject } from '../core'
import { homeDoctorPackages } from '../data/homeDoctor'

export default subject({
  'GET /user-api/pack/list': () => homeDoctorPackages,
})
