import type { PageQuery } from '@/platform/pages'

/**
 * The earlier visit that a booking follows, with its pet and doctor. It stands in the address of every page on the way
 * to the booking, so that a reload keeps it and no other booking gets it.
 */
export const earlierVisit = ({ pet_id, third_doctor_code, third_org_id, third_reg_id }: PageQuery) => ({
  pet_id,
  third_doctor_code,
  third_org_id,
  third_reg_id,
})
