import { envConfig } from '@/config/env'
import { getStorageSync, setStorageSync } from '@/platform/storage'
import type { DailyTask } from '@/store/types'
import { quietly } from '@/utils/appRequest'
import { demand } from '@/utils/askFor'
import { localTime } from '@/utils/localTime'
import { push } from '@/utils/router'
import { finishHealthyDailyTaskApi } from '@/utils/services/member'

const KEY = 'healthTaskList'

/** The tasks that the user has started today. */
interface StartedTasks {
  date: string
  tasks: Record<string, DailyTask>
}

/** Questionnaires on the web that finish a task as soon as they show, by task. */
export const questionnaires: Record<number, string | undefined> = {
  4: '/#/pagesConsultation/choice/index',
  5: '/#/pagesSuitableBreed/pk/index?type=CAT',
  6: '/#/pagesSuitableBreed/pk/index?type=DOG',
  7: '/#/pagesSuitableBreed/start/index',
}

const pages: Record<number, string | undefined> = {
  1: '/pages/tabs/member',
  2: '/app/mall/page/orderList?type=local',
  3: '/app/pawledge/index',
}

function readToday(): StartedTasks {
  const date = localTime().slice(0, 10)
  const stored = getStorageSync<Partial<StartedTasks> | null>(KEY)
  return stored?.date === date && stored.tasks ? { date, tasks: stored.tasks } : { date, tasks: {} }
}

/** Remembers for today that the user started a task. */
function setTaskStorage(task: DailyTask) {
  const today = readToday()
  today.tasks[task.task_id] = task
  setStorageSync(KEY, today)
}

/** Starts a task: opens the page where it is done. */
function goTaskPage(task: DailyTask) {
  setTaskStorage(task)
  const questionnaire = questionnaires[task.task_id]
  if (questionnaire) {
    const weburl = encodeURIComponent(envConfig.VUE_APP_QUESTIONNAIRE_HOST + questionnaire)
    push({ path: '/app/webbox/index', query: { weburl } })
  } else if (pages[task.task_id]) push(pages[task.task_id]!)
}

/**
 * Reports a task as done if the user started it today. Resolves once that is settled, and rejects when the report
 * failed: the task then stays started.
 */
async function finishTask(taskId: number) {
  if (!readToday().tasks[taskId]) return
  await demand(quietly(() => finishHealthyDailyTaskApi({ task_id: taskId, type: 1 })))
  const today = readToday()
  delete today.tasks[taskId]
  setStorageSync(KEY, today)
}

/** Daily tasks earn health value when they are started from the task list and done on the same day. */
export const healthValueTaskHandler = { finishTask, setTaskStorage, goTaskPage }
