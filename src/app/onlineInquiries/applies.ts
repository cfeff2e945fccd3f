/* The states of a request to renew a prescription. */

export const applyStates: Record<number, string | undefined> = {
  0: '未知',
  1: '待审核',
  2: '已失效',
  3: '未通过',
  4: '已完成',
}
export const WAITING = 1
export const GRANTED = 4
