import type { OnlineDoctorRecord } from '@/utils/services/onlineDoctors'

/** The room for a name in rpx: the fewer kinds of pets stand beside it, the more. */
export const nameWidth = ({ skilled }: OnlineDoctorRecord) => 262 + 62 * (3 - (skilled || '1').split(',').length)
