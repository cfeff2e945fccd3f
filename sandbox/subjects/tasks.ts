import { subject, table, time } from '../core'
import { levels } from '../data/cards'
import { gainHealth } from '../data/healthRecords'
import type { User } from '../data/users'

const task = (task_id: number, picture: string, task_name: string, task_val: number) => ({
  task_id,
  task_name,
  icon: `/sandbox-picture/icon/${picture}.png`,
  task_val,
})
const tasks = [
  task(1, 'member', '逛一逛会员中心', 2),
  task(2, 'comment', '评价一笔订单', 10),
  task(3, 'video', '看完一个养宠视频', 5),
  task(4, 'medical', '给毛孩子做一次疾病自查', 5),
  task(5, 'cat', '测一测哪种猫适合你', 5),
  task(6, 'dog', '测一测哪种狗适合你', 5),
  task(7, 'pet', '测一测你适合养什么宠物', 5),
]

/** A user's progress with a task on one day: 1 done, 2 reward claimed. */
const progress = table<{ userId: string; day: string; task_id: number; status: number }>('taskProgress')

const ofToday = (user?: User) => {
  const day = time().format('YYYY-MM-DD')
  return progress.filter(entry => entry.userId === user?.userId && entry.day === day)
}

export default subject({
  // Signed-out users see the tasks too, but an ended session is refused.
  'GET /customer-api/member/task/list': call => {
    const user = call.token ? call.me : undefined
    return {
      task_list: tasks.map(entry => ({
        ...entry,
        status: ofToday(user).find(({ task_id }) => task_id === entry.task_id)?.status ?? 0,
      })),
      health_val: user?.healthValue ?? 0,
      level_list: levels,
    }
  },

  /** `type` 1 reports a task as done, 2 claims its reward. */
  'POST /customer-api/member/task/finish': ({ me, number, refuse }) => {
    const entry = tasks.find(({ task_id }) => task_id === number('task_id'))
    if (!entry) return refuse('任务不存在')
    const { task_id, task_name, task_val } = entry
    const done = ofToday(me).find(other => other.task_id === task_id)
    if (number('type') === 1) {
      if (!done) progress.push({ userId: me.userId, day: time().format('YYYY-MM-DD'), task_id, status: 1 })
      return null
    }
    if (done?.status !== 1) return refuse(done ? '奖励已领取' : '任务还没有完成')
    done.status = 2
    gainHealth(me, task_val, task_name)
    return null
  },
})
