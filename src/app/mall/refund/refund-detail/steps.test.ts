import { expect, it } from 'vitest'
import { activeStep } from './steps'

it.each([
  [{ admin_state: '已完成', seller_state: '同意' }, 3],
  [{ seller_state: '同意', goods_state_v: 1, return_type: 2, admin_state: '待处理' }, 1],
  [{ seller_state: '同意', goods_state_v: 2, return_type: 2 }, 2],
  [{ seller_state: '不同意', admin_state: '待处理' }, 1],
  [{ seller_state: '同意', admin_state: '待处理', return_type: 1 }, 2],
  [{ admin_state: '无' }, 0],
])('knows how far %o has come', (refund, step) => expect(activeStep(refund)).toBe(step))
