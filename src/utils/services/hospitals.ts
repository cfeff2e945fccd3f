import type { Reply } from '@/utils/appRequest'
import { askForPair } from './endpoint'

/** A hospital or shop of the group, as seen from where the user is. */
export interface NearbyHospital {
  hospital_code: string
  hospital_name: string
  /** path on the object storage */
  hospital_avatar?: string
  /** km */
  distance?: number
  /** 1 the user has been there, 2 it is the nearest one */
  isArrived?: number
}

export interface NearbyQuery {
  current: number
  pageSize: number
  hospitalName: string
  tags: string[]
  /** 0 for all */
  hospitalType: number
  userLatitude: string
  userLongitude: string
  hospitalCity: string
}

export const getAllHospitalApi = askForPair<Reply & { details?: NearbyHospital[] | null; totalCount?: number }>(
  'local',
  'post',
  '/personalized-api/hospital/list',
)
