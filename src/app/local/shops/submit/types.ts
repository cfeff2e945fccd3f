import type { Id } from '@/utils/wire'

/** The fees of a shop's deliveries, in fen. */
export interface DeliveryRules {
  basefee: number
  deliveryfee: number
  deliverySpecialtimefee?:
    | {
        begin_hour: number
        begin_minute: number
        end_hour: number
        end_minute: number
        base_fee: number
        delivery_fee: number
      }[]
    | null
  /** by kilometres, from `begin` to the `begin` of the next */
  deliveryDistance?: { begin: number; Fee: number }[] | null
  /** by kilograms */
  deliveryWeight?: { begin: number; weight: number; Fee: number }[] | null
  /** the shop delivers to stations, not to the door */
  enable_pickup?: number
}

/** A place near the buyer where a shop hands its goods over. */
export interface Station {
  id: Id
  name: string
  distance?: string
  address?: string
  progress_notice?: string
  expected_desc?: string
  expected_time: string
}
