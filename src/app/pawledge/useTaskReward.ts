import { computed, type Ref } from 'vue'
import type TaskRewards from '@/components/member/TaskRewards.vue'
import { onPageScroll, onShow } from '@/platform/pageEvents'
import { decoratePromise } from '@/platform/result'
import { useRootStore } from '@/store/root'
import { useTaskStore } from '@/store/task'

/** Whether the reward for watching a film waits; its badge makes way while the page scrolls. */
export function useTaskReward(badge: Readonly<Ref<InstanceType<typeof TaskRewards> | null>>) {
  const tasks = useTaskStore()
  onShow(() => useRootStore().isLogin && decoratePromise(tasks.getTaskState()))
  onPageScroll(() => {
    badge.value?.onScroll()
    badge.value?.onStopScroll()
  })
  return computed(() => tasks.task_view_video === 1)
}
