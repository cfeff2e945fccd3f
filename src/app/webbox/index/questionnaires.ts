import { envConfig } from '@/config/env'
import { healthValueTaskHandler, questionnaires } from '@/hooks/healthValueTask'
import type { ShareCard } from '@/platform/pageEvents'
import { decoratePromise } from '@/platform/result'
import { useRootStore } from '@/store/root'
import { useTaskStore } from '@/store/task'
import { basePath } from '@/utils/images/paths'
import { boxRoute } from '../address'

/* The questionnaires on the web are daily tasks: opening one from the task list completes its task. */

const site = envConfig.VUE_APP_QUESTIONNAIRE_HOST

const tasks = [
  [4, 'task_check_health'],
  [5, 'task_cat_pk'],
  [6, 'task_dog_pk'],
  [7, 'task_test'],
] as const

/** Reports the task of an address as done. Answers whether its reward waits to be claimed. */
export async function finishTask(address: string) {
  const [task, flag] = tasks.find(([id]) => address.includes(site + questionnaires[id])) ?? []
  if (!task || !useRootStore().isLogin) return false
  const store = useTaskStore()
  const [error] = await decoratePromise(healthValueTaskHandler.finishTask(task).then(store.getTaskState))
  return !error && store[flag] === 1
}

const kinds = [
  {
    folder: '/#/pagesConsultation',
    entry: '/choice/index',
    title: '疾病自我诊查，避免盲目就医，点击使用 >',
    picture: 'share-consultation.png',
  },
  {
    folder: '/#/pagesSuitableBreed',
    entry: '/index/index',
    title: '精准评估适合您的宠物品种，点击测试 >',
    picture: 'share-breed.png',
  },
]

/** The card that invites a friend to the same questionnaire. On other web pages it opens the app's home page. */
export function cardOf(address: string): ShareCard {
  const kind = kinds.find(({ folder }) => address.includes(site + folder))
  if (!kind) return { title: '', desc: '', imageUrl: '', path: '/pages/tabs/index' }
  const { folder, entry, title, picture } = kind
  const imageUrl = `${basePath}/webbox/${picture}`
  return { title, desc: title, imageUrl, path: boxRoute('index', site + folder + entry) }
}
