import { expect, it } from 'vitest'
import { isAnswerLost } from './answers'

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
