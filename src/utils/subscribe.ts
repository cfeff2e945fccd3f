import { $conf } from '@/config/subscribe'
import { showToast } from '@/platform/feedback'
import { requestSubscription } from '@/platform/subscription'
import { useNoticeStore } from '@/store/notice'
import { quietly } from './appRequest'
import { askFor, demand } from './askFor'
import { subscribeMsg, subscribeNotify } from './services/member'

/*
 * Asks whether the user wants messages. The names exported here are an interface that others rely on: they stay, also
 * where the app itself has no caller.
 */

/** The value at a path such as "templateId.coupons", if there is one. */
export function getProperty(object: unknown, path: string): unknown {
  return path.split('.').reduce<unknown>((value, name) => (value as Record<string, unknown> | null)?.[name], object)
}

export interface Subscription {
  isAccept: boolean
  templateId: string
}

/**
 * Asks the user to accept the templates at a path of the settings. Answers with the accepted ids, or, with `detail`,
 * with the decision on each template.
 */
export function callSubscribe(path: string, detail?: false): Promise<string[]>
export function callSubscribe(path: string, detail: true): Promise<Subscription[]>
export async function callSubscribe(path: string, detail = false): Promise<string[] | Subscription[]> {
  try {
    const ids = getProperty($conf, path) as string[]
    const decision = await requestSubscription()
    const answers = ids.map(templateId => ({ isAccept: decision[templateId] === 'accept', templateId }))
    return detail ? answers : answers.filter(({ isAccept }) => isAccept).map(({ templateId }) => templateId)
  } catch (error) {
    console.error('消息订阅报错', error)
    return []
  }
}

/** Switches a notification on (1) or off (2). */
export async function handleSubscribe(key: string, state: 1 | 2) {
  if (!(await askFor(quietly(() => subscribeNotify({ [key]: state }))))) return
  void useNoticeStore().getNoticeState()
  showToast(state === 1 ? '已订阅' : '已取消')
}

/** Tells the server which templates the user accepted (1) or refused (0). Rejects if the server did not save it. */
export async function handleSubscribeMsg(templateIds: string[], type: 0 | 1) {
  await demand(subscribeMsg(templateIds.map(template_id => ({ template_id, type }))))
}
