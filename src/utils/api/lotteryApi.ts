/* Lucky draw. */

export const getActivityInfo = '/activity-api/luckyDraw/activityInfo'
/**
 * Differs from getActivityInfo just in the last segment, info against activityInfo, so the two are
 * easily swapped.
 */
export const getLuckyDrawInfo = '/activity-api/luckyDraw/info'
export const getLuckyDrawRecord = '/activity-api/luckyDraw/record'
export const luckyDrawShare = '/activity-api/luckyDraw/share'
export const luckyDrawStart = '/activity-api/luckyDraw/start'
export const luckyDrawAddress = '/activity-api/luckyDraw/address'
