import { reactive, toRefs } from 'vue'
import { defineStore } from 'pinia'
import { getHealthyDailyTaskApi } from '@/utils/services/member'
import type { DailyTask } from './types'

/** The daily tasks in the order of their ids, which start at 1. */
const names = [
  'task_view_center',
  'task_comment_order',
  'task_view_video',
  'task_check_health',
  'task_cat_pk',
  'task_dog_pk',
  'task_test',
] as const

/** How far the user is with the daily health tasks: 0 to do, 1 reward waiting, 2 claimed. */
export const useTaskStore = /* @__PURE__ */ defineStore('task', () => {
  const state = reactive(Object.fromEntries(names.map(name => [name, 0])) as Record<(typeof names)[number], number>)

  function setTaskState(tasks: DailyTask[]) {
    for (const { task_id, status } of tasks) {
      const name = names[task_id - 1]
      if (name) state[name] = status
    }
  }
  return {
    ...toRefs(state),
    setTaskState,
    async getTaskState() {
      const { data } = await getHealthyDailyTaskApi()
      setTaskState(data.task_list)
      return 1
    },
  }
})
