/*
 * Binds member requests to the `local` client in three ways that differ in options and failure.
 * `askPlainly` functions take parameters alone and reject on failure; `ask` functions reject too
 * but also accept request options per call. `askForPair` functions accept options and put a
 * failure into the pair instead of rejecting. Swapping one maker for another therefore changes
 * what callers must handle.
 */
import type { DailyTask, MemberInfo, NoticeStates } from '@/store/types'
import { $api } from '@/utils/api'
import type { Reply } from '@/utils/appRequest'
import { ask, askForPair, askPlainly } from './endpoint'

/* Members: health value, daily tasks, equities, points, subscriptions, footprints. */

export const getHealthyValueDetailListApi = askPlainly('local', 'get', $api.getHealthyValueDetailListApi)
/**
 * Typed as the member data itself, with no `Reply` around it, unlike the daily tasks below.
 */
export const getHealthyValueApi = ask<MemberInfo>('local', 'get', $api.getHealthyValueApi)
export const getHealthyDailyTaskApi = ask<Reply<{ task_list: DailyTask[]; health_val?: number }>>(
  'local',
  'get',
  $api.getHealthyDailyTaskApi,
)
export const finishHealthyDailyTaskApi = askPlainly('local', 'post', $api.finishHealthyDailyTaskApi)
export const getMemberProductCaseApi = askPlainly('local', 'get', $api.getMemberProductCaseApi)
export const getMemberProductListApi = askPlainly('local', 'get', $api.getMemberProductListApi)
export const getMemberIndexApi = ask('local', 'get', $api.getMemberIndexApi)
export const getEquityDetailApi = askPlainly('local', 'get', $api.getEquityDetailApi)
export const getInteralStoreGoods = askPlainly('local', 'get', $api.integralStoreGoods)
export const getCoupon = askPlainly('local', 'post', $api.getMemberCoupon)
export const subscribeMsg = askPlainly<Reply>('local', 'post', $api.subscribeMsg)
export const subscribeNotify = askPlainly<Reply>('local', 'post', $api.subscribeNotify)
export const getLevelList = askPlainly('local', 'get', $api.getLevelList)
/**
 * Any of the states may be missing from the answer, so callers need a fallback for each one they
 * read.
 */
export const getNoticeState = askForPair<Partial<NoticeStates>>('local', 'get', $api.getNoticeState)
export const getSubscribeInfo = askForPair('local', 'get', $api.getSubscribeInfo)
export const getMemberNewMessageApi = askForPair('local', 'get', '/customer-api/member/new-message')
export const getIntegralDetailApi = ask('local', 'get', '/mall/integral/list')
export const getFootprintApi = askPlainly('local', 'get', '/mall/goods-browse/list')
export const clearFootprintApi = askPlainly('local', 'post', '/mall/goods-browse/clear')
/**
 * `hideError` is only a default: options of a call are spread over it, so passing `{ hideError:
 * false }` sends false. The promise still rejects on failure, so a caller that doesn't wait for it
 * must catch.
 */
export const saveFootprintApi = ask('local', 'post', '/mall/goods-browse/store', { hideError: true })
export const postFeedbackApi = ask('local', 'post', '/customer-api/feedback/add')
export const getUserStoreBill = askForPair('local', 'post', '/customer-api/user/store-bill')
