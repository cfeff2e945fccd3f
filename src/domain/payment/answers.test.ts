import { expect, it } from 'vitest'
import { isAnswerLost, isCancelled, isPaidAlready } from './answers'

const failure = (statusCode?: number, data?: unknown) => ({ message: '', statusCode, data, response: { data } })

it.each<[string, reason: unknown, lost: boolean]>([
  ['no connection', failure(), true],
  ['a gateway that gave up', failure(504, '<html>504</html>'), true],
  ['a service that broke down', failure(500, { message: '服务开小差了' }), true],
  ['a page of a hotel network', failure(200, '<html>登录</html>'), true],
  ['a body that says nothing', [], true],
  ['a failure in an answer', { code: 500, message: '系统错误' }, true],
  ['a refusal', { code: 400, datas: { error: '库存不足' } }, false],
  ['a refusal in an answer of success', { code: 200, datas: { error: '库存不足' } }, false],
  ['a refusal in a failed request', failure(500, { code: 4012 }), false],
  ['a session that is over', failure(401, ''), false],
  ['a session that is over at the mall', '商城未登录', false],
])('%s leaves open what has become of an order: %#', (_, reason, lost) => expect(isAnswerLost(reason)).toBe(lost))

it.each<[message: string, paid: boolean, cancelled: boolean]>([
  ['订单已支付，请勿重复支付', true, false],
  ['该订单已付款', true, false],
  ['订单已取消，请重新下单', false, true],
  ['订单已被关闭', false, true],
  ['订单支付超时', false, true],
  ['订单不存在', false, true],
  ['团已取消', false, true],
  ['订单当前状态不能支付', false, true],
  ['储值卡已过期，请更换支付方式', false, false],
  ['支付单不存在', false, false],
  ['请求超时，请稍后重试', false, false],
])('reads from "%s" whether the order can still be paid', (message, paid, cancelled) => {
  const refusal = { code: 400, message }
  expect([isPaidAlready(refusal), isCancelled(refusal)]).toEqual([paid, cancelled])
})
