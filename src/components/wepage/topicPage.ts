import { inject, type InjectionKey, provide } from 'vue'
import { onReachBottom } from '@/platform/pageEvents'

const TOPIC_PAGE: InjectionKey<true> = Symbol('topic page')

/** Marks the calling page as one that shows nothing but a topic. */
export const provideTopicPage = () => provide(TOPIC_PAGE, true)

/**
 * Calls back when the user reaches the end of a topic, so that its lists can load more. On pages with other content
 * below the topic it never calls, since a growing list would push that content away.
 */
export function onTopicEnd(listener: () => unknown) {
  if (inject(TOPIC_PAGE, false)) onReachBottom(listener)
}
