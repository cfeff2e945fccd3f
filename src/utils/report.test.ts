import { beforeEach, expect, it, vi } from 'vitest'
import { startPages } from '@/platform/pages'
import { restart } from '@/store/fakeServices'
import { report } from './report'

beforeEach(restart)

it('takes events in both forms and complains about incomplete ones only', async () => {
  await startPages()
  const log = vi.spyOn(console, 'error').mockImplementation(() => {})
  report('商城商品详情-立即购买', 'click', { skuId: 1 })
  report({ eventName: '首页-浏览', type: 'page' })
  expect(log).not.toHaveBeenCalled()
  report('首页-浏览', 'tap')
  expect(log).toHaveBeenCalledWith('缺少上报必传参数！')
})
