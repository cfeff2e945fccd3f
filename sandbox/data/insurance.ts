import { table, time } from '../core/state'
import { LIN } from './users'

export interface InsurancePolicy {
  userId: string
  insurance_policy_number: string
  /** 1 pending, 2 in force, 3 expired, 4 returned */
  insurance_policy_state: number
  insurance_people: string
  pet_name: string
  pet_variety: string
  pet_sex: string
  pet_age: string
  insurance_policy_period_date: string
}

export const insurancePolicies = table<InsurancePolicy>('insurancePolicies', () => [
  {
    userId: LIN,
    insurance_policy_number: 'PI202600018',
    insurance_policy_state: 2,
    insurance_people: '林小满',
    pet_name: '糯米',
    pet_variety: '英国短毛猫',
    pet_sex: '母',
    pet_age: '2岁',
    insurance_policy_period_date: [time().subtract(40, 'day'), time().add(325, 'day')]
      .map(day => day.format('YYYY-MM-DD'))
      .join('至'),
  },
])
