import { $api } from '@/utils/api'
import { askPlainly } from './endpoint'

export const getServiceCardListApi = askPlainly('main', 'post', $api.getServiceCardListApi)
export const getServiceCardDetailApi = askPlainly('main', 'post', $api.getServiceCardDetailApi)
export const getVrCodeUsageApi = askPlainly('main', 'post', $api.getVrCodeUsageApi)
export const getServiceCardCosumingRecordApi = askPlainly('main', 'post', $api.getServiceCardCosumingRecordApi)
