import { enableAutoUnmount, flushPromises, mount } from '@vue/test-utils'
import { afterEach, beforeEach, expect, it, vi } from 'vitest'
import { feedback } from '@/platform/feedback'
import { PAGE } from '@/platform/pageEvents'
import { useCityInfoStore, useRootStore } from '@/store'
import { fakeServices, offline, restart } from '@/store/fakeServices'
import { $api } from '@/utils/api'
import { askToSignIn } from '@/utils/login'
import { push } from '@/utils/router'
import MpGoodsList from './MpGoodsList.vue'
import MpSearchBox from './MpSearchBox.vue'
import MpSimpleVote from './MpSimpleVote.vue'
import MpSpike from './MpSpike.vue'
import MpVoucher from './MpVoucher.vue'

vi.mock('@/utils/router', async original => ({ ...(await original<object>()), push: vi.fn() }))
// a visitor who leaves the sign-in page without signing in
vi.mock('@/utils/login', async original => ({
  ...(await original<object>()),
  askToSignIn: vi.fn(async () => useRootStore().isLogin),
}))

const page = { route: 'views/topic/index', query: {}, phase: 'shown', loaded: true, listeners: new Map() }
const global = { provide: { [PAGE as symbol]: page } }
let services: ReturnType<typeof fakeServices>
enableAutoUnmount(afterEach)
beforeEach(() => {
  localStorage.clear()
  vi.clearAllMocks()
  services = fakeServices()
  restart()
})
afterEach(() => void vi.useRealTimers())
const toast = () => feedback.toast?.text

it('claims a voucher for signed-in users, and says so only when the mall agrees', async () => {
  const voucher = { id: 901, price: 10, limit: 99, state: 1, is_limit_good: 1 }
  services.answers[$api.queryVoucherById] = () => ({ code: 200, datas: [voucher] })
  const widget = mount(MpVoucher, { props: { uuid: 'u', attributes: { tid: '901,\n 902' } }, global })
  const tap = async () => {
    vi.setSystemTime(Date.now() + 1000)
    await widget.get('button').trigger('click')
    await vi.dynamicImportSettled()
    await flushPromises()
  }
  await flushPromises()
  expect(services.asked($api.queryVoucherById)[0]).toMatchObject({ template_id: '901,902', from_key: 'u' })

  await tap()
  expect(services.asked($api.receiveVoucher)).toEqual([])

  useRootStore().isLogin = true
  services.answers[$api.receiveVoucher] = { code: 400, datas: { error: '优惠券已抢光' } }
  await tap()
  expect(toast()).toBe('优惠券已抢光')

  services.answers[$api.receiveVoucher] = () => ({ code: 200, datas: (voucher.state = 2) })
  await tap()
  expect([toast(), widget.get('button').text()]).toEqual(['领取成功', '去使用'])

  await tap()
  const goods = { path: '/app/mall/page/searchReasult', query: { keyword: '', voucher_t_id: 901 } }
  expect(push).toHaveBeenLastCalledWith(goods)
})

it('searches for exactly the text that was typed', async () => {
  const widget = mount(MpSearchBox, { props: { attributes: { hotKeywords: '猫粮,,A&B=1%' } }, global })
  await widget.get('input').trigger('focusin')
  await widget.get('form').trigger('submit')
  expect(toast()).toBe('请您输入词语进行搜索')
  expect(push).not.toHaveBeenCalled()
  const words = widget.findAll('section button')
  expect(words.map(word => word.text())).toEqual(['猫粮', 'A&B=1%'])
  await words[1]!.trigger('click')
  expect(push).toHaveBeenCalledWith({ path: '/app/mall/page/searchReasult', query: { keyword: 'A&B=1%', search: 1 } })
  expect(widget.find('section').exists()).toBe(false)
})

it('loads a list anew for another city, and drops late goods of the first', async () => {
  const answers: ((goods: object) => void)[] = []
  services.answers[$api.getTagClassGoods] = () => new Promise(resolve => answers.push(resolve))
  const listData = { type: 'tag', tag_id: 1 }
  const widget = mount(MpGoodsList, { props: { attributes: { listData, goodsNameVisible: true } }, global })
  await flushPromises()
  useCityInfoStore().positionCity = { ad_info: { adcode: '440300' } }
  await flushPromises()
  const goods = (goods_name: string) => ({ code: 200, datas: { goods_list: [{ goods_id: 1, goods_name }] } })
  answers[1]!(goods('深圳'))
  answers[0]!(goods('北京'))
  await flushPromises()
  expect(widget.findAll('article').map(card => card.get('button').text())).toEqual(['深圳'])
})

it.each([
  [[3, 2, 1], 1],
  [[2, 1, 3], 0],
  [[3, 3, 3], 2],
])('shows of sessions in the states %s number %s', async (states, chosen) => {
  services.answers[$api.seckillList] = offline
  const widget = mount(MpSpike, { props: { attributes: { spikeId: '0,1,2' } }, global })
  await flushPromises()
  services.answers[$api.seckillList] = {
    data: states.map((status, cid) => ({ cid, status, begin_point: `${cid}0:00` })),
  }
  services.answers[$api.seckillProductList] = { data: [{ sku_id: 5, seckill_price: 1999 }] }
  await widget.get('button').trigger('click')
  await flushPromises()
  expect(services.asked($api.seckillProductList)).toMatchObject([{ cids: chosen }])
  expect(widget.text()).toContain(`${chosen}0:00场`)
})

it('shows the results of a vote only once it has counted', async () => {
  const vote = { voteNum: 4, status: false, detail: { 1: { num: 1, detailCode: 'a' }, 2: { num: 3, detailCode: 'b' } } }
  const accepted = (result: unknown) => ({ success: true, code: 0, statusCode: 200, result })
  services.answers[$api.getVoteInfo] = () => accepted({ ...vote })
  services.answers[$api.simpleVote] = { success: false, statusCode: 500, message: '投票已结束' }
  useRootStore().isLogin = true
  const widget = mount(MpSimpleVote, { props: { attributes: { count: 'v' } }, global })
  await flushPromises()
  const oppose = async () => {
    vi.setSystemTime(Date.now() + 1000)
    await widget.get('[alt="反对"]').trigger('click')
    await flushPromises()
  }
  await oppose()
  expect([toast(), widget.text()]).toEqual(['投票已结束', '已有4人投了票投票后查看结果'])

  services.answers[$api.simpleVote] = () => accepted((vote.status = true))
  await oppose()
  expect(services.asked($api.simpleVote)[1]).toEqual({ voteCode: 'v', detailCode: 'b' })
  expect(widget.get('.bar i').attributes('style')).toContain('width: 25%')
})

it('shows the result to a visitor who signs in and has voted before', async () => {
  const detail = { 1: { num: 1, detailCode: 'a' }, 2: { num: 3, detailCode: 'b' } }
  services.answers[$api.getVoteInfo] = () => {
    const result = { voteNum: 4, status: useRootStore().isLogin, detail }
    return { success: true, code: 0, statusCode: 200, result }
  }
  const widget = mount(MpSimpleVote, { props: { attributes: { count: 'v' } }, global })
  await flushPromises()
  vi.mocked(askToSignIn).mockImplementationOnce(async lookAgain => {
    useRootStore().isLogin = true
    await lookAgain?.()
    return true
  })
  await widget.get('[alt="反对"]').trigger('click')
  await flushPromises()
  expect([widget.find('.bar').exists(), services.asked($api.simpleVote)]).toEqual([true, []])
})
