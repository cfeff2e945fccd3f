// @vitest-environment node
import { expect, it } from 'vitest'
import { useSandbox } from '../testClient'

const { ask, signIn } = useSandbox()

it('goes on with a request whose time is over', async () => {
  const token = await signIn('13800000001')
  type Detail = { datas: { refund: { state: number }; state: number }; data: { status: number } }
  const states = async () => {
    const goods = await ask<Detail>(
      '/mobile/index.php?act=member_refund&op=get_refund_info&refund_id=8101',
      undefined,
      token,
    )
    const service = await ask<Detail>(
      '/mobile/index.php?act=member_vr_refund&op=detail&refund_sn=71000000008201',
      undefined,
      token,
    )
    const local = await ask<Detail>('/order-api/aftersale/refund/detail?refund_sn=9920001', undefined, token)
    return [goods.datas.refund.state, service.datas.state, local.data.status]
  }
  expect(await states()).toEqual([10, 1, 1])
  await ask('/sandbox/time', { days: 5 })
  expect(await states()).toEqual([20, 2, 3])
})
