/*
 * Binds the endpoints of the charity activities to the `local` client. Each function sends its
 * request when called and resolves to a result pair even when that request fails, so callers must
 * check the pair, as a `catch` would not run. Except for the global config, answers are `unknown`
 * until a caller names their type.
 */
import type { CharityConfig } from '@/store/types'
import type { Reply } from '@/utils/appRequest'
import { askForPair } from './endpoint'

/* Paths under "open" need no sign-in, paths under "api" do. */

export const getCharityActivityListApi = askForPair('local', 'get', '/activity-center/open/charity-activity/list')
export const getCharityActivityDetailsApi = askForPair('local', 'get', '/activity-center/open/charity-activity/detail')
/**
 * The config may be null in the reply, so check it as well as the pair.
 */
export const queryGlobalConfigApi = askForPair<Reply<CharityConfig | null>>(
  'local',
  'get',
  '/activity-center/open/charity-activity/query-global-config',
)
export const checkAccessGetCoinApi = askForPair(
  'local',
  'get',
  '/activity-center/api/charity-activity/check-access-get-coin',
)
export const firstAccessGetCoinApi = askForPair(
  'local',
  'get',
  '/activity-center/api/charity-activity/first-access-get-coin',
)
export const queryUserStatisticApi = askForPair(
  'local',
  'get',
  '/activity-center/api/charity-activity/query-user-statistic',
)
export const listMyActivityApi = askForPair('local', 'get', '/activity-center/api/charity-activity/list-my-activity')
export const listCoinLogApi = askForPair('local', 'get', '/activity-center/api/charity-activity/list-coin-log')
export const setVoteCoinApi = askForPair('local', 'post', '/activity-center/api/charity-activity/vote-coin')
export const bindingInviterApi = askForPair('local', 'get', '/activity-center/api/charity-activity/binding-inviter')
