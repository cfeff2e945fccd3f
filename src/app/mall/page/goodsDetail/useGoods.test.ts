import { flushPromises, mount } from '@vue/test-utils'
import { beforeEach, expect, it, vi } from 'vitest'
import { PAGE } from '@/platform/pageEvents'
import { type Page, raise } from '@/platform/pages'
import { fakeServices, restart } from '@/store/fakeServices'
import { $api } from '@/utils/api'
import { offerOf } from './offer'
import { type Goods, provideGoods } from './useGoods'

vi.mock('@/platform/pageControls')

const sale = {
  cid: 8,
  sku_id: 1,
  seckill_price: 500,
  begin_date: '2026-01-01 12:00:00',
  end_date: '2026-01-01 19:00:00',
}
const relevance = { spec_value: [1, 2].map(goods_id => ({ goods_id, goods_spec: String(goods_id) })) }
const detail = ({ goods_id }: Record<string, unknown>) => ({
  code: 200,
  datas: { goods_info: { goods_id, goods_price: '9.00', goods_storage: 5, activity_type: 3, relevance } },
})

let services: ReturnType<typeof fakeServices>
beforeEach(() => {
  localStorage.clear()
  services = fakeServices({ [$api.goods_detail]: detail })
  restart()
})

async function open(goods_id: string) {
  const page = { phase: 'shown', listeners: new Map(), query: { goods_id } } as unknown as Page
  let goods!: Goods
  mount({ setup: () => ((goods = provideGoods()), () => null) }, { global: { provide: { [PAGE as symbol]: page } } })
  await goods.reload()
  const asked = () => services.asked($api.goods_detail).length
  return { page, goods, asked }
}

it.each<[string, object]>([
  ['11:59:59', { buyable: true, price: undefined, badge: '限时秒杀', other: 9, text: '距离开始仅剩' }],
  ['12:00:00', { buyable: false, price: 500, badge: '限时秒杀', other: undefined, text: '距离结束仅剩' }],
  ['19:00:00', { buyable: true, price: undefined, badge: undefined, other: undefined, text: undefined }],
])('at %s the flash sale from 12 to 19 counts as it should', async (time, state) => {
  services.answers[$api.seckillProductSkuList] = { code: 200, data: [{ ...sale, now_date: `2026-01-01 ${time}` }] }
  services.answers[$api.seckillProductStock] = { code: 200, data: { stock_surplus: 0 } }
  const { goods } = await open('1|8')
  const offer = offerOf(goods)
  expect({
    buyable: goods.buyable,
    price: goods.purchase.flash?.seckill_price,
    badge: offer?.badge,
    other: offer?.other?.amount,
    text: offer?.countdown?.text,
  }).toEqual(state)
})

it('sells nothing while the goods that were tapped last are loading', async () => {
  const { goods } = await open('1')
  goods.openSheet('buy')
  const loaded = goods.choose({ goods_id: 2, goods_spec: '2' })
  expect([goods.choosing, goods.goods_id]).toEqual([true, '1'])
  await loaded
  expect([goods.choosing, goods.goods_id]).toEqual([false, 2])
})

it('keeps the number of deliveries while the goods offer it', async () => {
  const cycles: Record<string, object | undefined> = {
    1: { three_price: '9.00', six_price: '8.00' },
    2: { six_price: '7.00' },
    3: { three_price: '6.00' },
  }
  services.answers[$api.goods_detail] = ({ goods_id }: Record<string, unknown>) => {
    const { code, datas } = detail({ goods_id })
    return { code, datas: { goods_info: { ...datas.goods_info, activity_type: 0, cycle_info: cycles[`${goods_id}`] } } }
  }
  const { goods } = await open('1')
  Object.assign(goods.periodShop, { periodType: 2, cycle_num: 6, preCycleNum: 6 })
  await goods.reload()
  expect(goods.periodShop).toMatchObject({ periodType: 2, cycle_num: 6 })
  await goods.choose({ goods_id: 2, goods_spec: '2' })
  expect(goods.periodShop).toMatchObject({ periodType: 2, cycle_num: 6 })
  await goods.choose({ goods_id: 3, goods_spec: '3' })
  expect(goods.periodShop).toMatchObject({ periodActive: true, periodType: 1, cycle_num: 1, preCycleNum: 3 })
})

it('loads new prices at once, or when the page shows again', async () => {
  const { page, goods, asked } = await open('1|8')
  services.answers[$api.seckillProductSkuList] = { code: 200, data: [{ ...sale, now_date: sale.begin_date }] }
  goods.openSheet('buy')
  goods.buynum = 2
  goods.renew()
  await flushPromises()
  // the chooser stays open and shows the new price
  expect([goods.showWrap, goods.buynum, goods.purchase.flash?.seckill_price]).toEqual([true, 2, 500])
  goods.closeSheet()
  await flushPromises()

  const before = asked()
  page.phase = 'covered'
  goods.renew()
  expect(asked()).toBe(before)
  page.phase = 'shown'
  raise(page, 'show')
  raise(page, 'show')
  await flushPromises()
  expect(asked()).toBe(before + 1)
})
