import { beforeEach, expect, it } from 'vitest'
import { useCityInfoStore } from '@/store'
import { fakeServices, offline, restart } from '@/store/fakeServices'
import { $api } from '@/utils/api'
import type { GoodsAttributes, ListData } from './attributes'
import { type Sale, sourceOf } from './sources'

let services: ReturnType<typeof fakeServices>
beforeEach(() => {
  localStorage.clear()
  services = fakeServices()
  restart()
})

const source = (sale: Sale, listData: ListData, more: GoodsAttributes = {}) =>
  sourceOf(sale, { count: '2', listData, ...more })!
const mallAnswer = (...ids: number[]) => ({
  code: 200,
  hasmore: true,
  datas: { goods_list: ids.map(goods_id => ({ goods_id, goods_name: `${goods_id}`, activity_type: 2 })) },
})

it('shows goods picked by hand in their order, and asks for none after the last', async () => {
  services.answers[$api.getGoodsByIds] = ({ goods_id }) => mallAnswer(...(goods_id === '7,3' ? [3, 9, 7] : [5]))
  const load = source('mall', { type: 'more', moreList: [7, 3, 4, 5].map(goods_id => ({ goods_id })) })
  const pages = [await load(1), await load(2), await load(3)].map(([, page]) => page)

  expect(pages.map(page => page?.rows?.map(({ goods_id }) => goods_id))).toEqual([[7, 3], [5], []])
  // the second page is full although one of its goods is no longer sold
  expect(pages.map(page => page?.more)).toEqual([true, true, false])
  expect(pages[0]!.rows![0]!.activity_type).toBe(2)
  expect(services.asked($api.getGoodsByIds)).toHaveLength(2)
})

it('looks for goods in the user’s city where that is wanted', async () => {
  services.answers[$api.getTagClassGoods] = mallAnswer(1)
  await source('mall', { type: 'category', gc_id: 5 }, { filterByCity: true })(1)
  useCityInfoStore().positionCity = { ad_info: { adcode: '440300' } }
  const [, page] = await source('mall', { type: 'tag', tag_id: 8 }, { filterByCity: true })(2)
  await source('mall', { type: 'tag', tag_id: 8 }, { goodsSort: 3 })(1)

  const asked = services.asked($api.getTagClassGoods)
  expect(asked.map(({ area_c_id }) => area_c_id)).toEqual(['110100', '440300', ''])
  expect(asked[1]).toEqual({ curpage: 2, page: 2, tag_id: 8, area_c_id: '440300', order_type: '' })
  expect([page!.more, page!.rows![0]!.activity_type]).toEqual([true, 0])
})

it('reads the product service’s amounts, and sorts presales the other way round', async () => {
  const rows = {
    code: 200,
    total: 5,
    data: [{ sku_id: 1, SinglePrice: 1999, SixPrice: 1250, TwelvePrice: 0 }, { sku_id: 2 }],
  }
  services.answers[$api.getAllPeriodGoodsList] = rows
  const [, page] = await source('period', { type: '1', gc_id: 9 })(1)
  expect(page!.rows!.map(({ price, member_price }) => [price, member_price])).toEqual([
    [19.99, 12.5],
    [0, 0],
  ])
  expect(services.asked($api.getAllPeriodGoodsList)[0]).toMatchObject({ gid: 9, page_size: 2, orderBy: 1 })

  await source('presale', { type: '0', group_sort: 1 })(1)
  await source('presale', { type: '0', group_sort: 2 })(1)
  expect(services.asked($api.getDepositProductList).map(({ orderBy }) => orderBy)).toEqual([0, 1])
})

it('takes a refusal for a failure, and a list without a source for none', async () => {
  services.answers[$api.getProductList] = { code: 4001, message: '活动已结束' }
  expect((await source('group', { type: '0' })(1))[0]).toBeTruthy()
  services.answers[$api.getProductList] = offline
  expect((await source('group', { type: '0' })(1))[0]).toBeTruthy()
  expect([sourceOf('mall', {}), source('mall', { type: 'item' }), source('group', { type: '7' })]).toEqual([
    undefined,
    undefined,
    undefined,
  ])
})
