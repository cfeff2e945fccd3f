import { computed, type Ref } from 'vue'
import { onPageScroll, onShow } from '@/platform/pageEvents'
import { useRootStore } from '@/store/root'
import { useTaskStore } from '@/store/task'
import { quietly } from '@/utils/appRequest'
import { askQuietly } from '@/utils/askFor'

type Task = 'task_view_center' | 'task_comment_order' | 'task_view_video'
interface Badge {
  onScroll: () => void
  onStopScroll: () => void
}

/** Whether the reward of a daily task can be collected. Its badge moves aside while the page scrolls. */
export function useTaskReward(task: Task, badge: Readonly<Ref<Badge | null>>) {
  const tasks = useTaskStore()
  onShow(() => useRootStore().isLogin && askQuietly(quietly(tasks.getTaskState)))
  onPageScroll(() => {
    badge.value?.onScroll()
    badge.value?.onStopScroll()
  })
  return computed(() => tasks[task] === 1)
}
