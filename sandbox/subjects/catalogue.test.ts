// @vitest-environment node
import { expect, it } from 'vitest'
import { goodsClasses } from '../data/categories'
import { useSandbox } from '../testClient'

const { ask, signIn } = useSandbox()

interface Goods {
  goods_id: string
  goods_name: string
  goods_price: string
  is_virtual: string
  activity_type: number
}
interface List {
  datas: { goods_list: Goods[]; total: number }
  hasmore: boolean
}
/**
 * `page` is the size of a page, 10 here, and `curpage` in `query` its number.
 */
const list = (op: string, query = '') => ask<List>(`/mobile/index.php?act=goods&op=${op}&page=10&${query}`)
const ids = ({ datas }: List) => datas.goods_list.map(({ goods_id }) => goods_id)

it('fills every class that the app links to', async () => {
  // Third-level classes whose parent lies below 3080; the others aren't checked.
  const leaves = goodsClasses.filter(({ deep, parent }) => deep === 3 && parent < 3080)
  // One request runs after another, hence the longer time limit. The second argument of `expect`
  // names the class that came out empty.
  for (const { id, name } of leaves)
    expect((await list('getTagClassGoods', `gc_id=${id}&curpage=1`)).datas.total, `${id} ${name}`).toBeGreaterThan(0)
}, 20_000)

it('pages through the services of a city from 0 and through everything else from 1', async () => {
  // Neither class nor tag is given, the case in which `curpage` counts from 0.
  const city = (page: number) => list('getTagClassGoods', `is_virtual=1&area_c_id=110105&curpage=${page}`)
  const [first, second] = [await city(0), await city(1)]
  expect(first.datas.goods_list.every(({ is_virtual }) => is_virtual === '1')).toBe(true)
  expect(ids(first)).not.toEqual(ids(second))
  expect(first.hasmore).toBe(true)
  // Counting from 0, the last page of 23 goods in tens is ceil(2.3) - 1 = 2.
  const last = await city(Math.ceil(first.datas.total / 10) - 1)
  expect(last).toMatchObject({ hasmore: false })
  // With a class the count starts at 1, and 0 leads to the same first page.
  expect(ids(await list('getTagClassGoods', 'gc_id=3002&curpage=0'))).toEqual(
    ids(await list('getTagClassGoods', 'gc_id=3002&curpage=1')),
  )
  // a city without a hospital
  expect((await list('getTagClassGoods', 'is_virtual=1&area_c_id=650100&curpage=0')).datas.total).toBe(0)
})

it('finds goods by their words, sorts them, and keeps to class and kind of pet', async () => {
  const cheap = await list('goods_list', `keyword=${encodeURIComponent('猫粮')}&order_by=goods_price asc`)
  // Prices arrive as text and would sort wrongly as such: '100' comes before '20'.
  const prices = cheap.datas.goods_list.map(({ goods_price }) => Number(goods_price))
  expect(prices.length).toBe(10)
  // The copy matters, as `sort` works in place and would otherwise compare the array with itself.
  expect(prices).toEqual([...prices].sort((a, b) => a - b))
  expect(cheap.datas.goods_list.every(({ goods_name }) => goods_name.includes('猫粮'))).toBe(true)
  // Both classes are asked for in one list, and `gc_type` 2 narrows it to dogs; 4 is the number of
  // such goods in the data.
  expect((await list('getTagClassGoods', 'gc_id=1110,1075&gc_type=2&curpage=1')).datas.total).toBe(4)
})

it('answers each SKU with the page of that SKU, and names the others by their values', async () => {
  interface Page {
    datas: { spec_list: Record<string, string>; goods_info: { goods_id: string; goods_spec: Record<string, string> } }
  }
  const page = (id: string) => ask<Page>(`/mobile/index.php?act=goods&op=goods_detail&goods_id=${id}`)
  const { spec_list } = (await page('210101')).datas
  // The keys are value ids in rising order, joined by a bar. The ids are compared as numbers
  // below, since as text 10 would come before 9.
  for (const [key, id] of Object.entries(spec_list)) {
    const { goods_info } = (await page(id)).datas
    expect(goods_info.goods_id).toBe(id)
    const values = Object.keys(goods_info.goods_spec).sort((a, b) => Number(a) - Number(b))
    expect(values.join('|')).toBe(key)
  }
  expect(await page('999')).toMatchObject({ code: 400, datas: { error: '商品不存在' } })
})

it('gives a voucher once, and those for new users only to them', async () => {
  const [lin, newcomer] = [await signIn('13800000001'), await signIn('13800000002')]
  const claim = (tid: number, token: string) =>
    ask('/mobile/index.php?act=member_voucher&op=voucher_freeex', { tid }, token)
  expect(await claim(905, lin)).toMatchObject({ code: 200, datas: 1 })
  expect(await claim(905, lin)).toMatchObject({ code: 400, datas: { error: '您已领取过该优惠券' } })
  expect(await claim(911, lin)).toMatchObject({ code: 400 })
  expect(await claim(921, newcomer)).toMatchObject({ datas: { error: '优惠券已抢光' } })

  const all = { voucher_t_ids: '911,912,913,914' }
  // Both users ask for the same four ids, so only the user makes the difference.
  expect(await ask('/mall/newpeople/voucherget', all, lin)).toMatchObject({ code: 400 })
  expect(await ask('/mall/newpeople/voucherget', all, newcomer)).toMatchObject({ code: 200 })
  const { data } = await ask<{ data: { has_get: number }[] }>('/mall/newpeople/voucherlist', undefined, newcomer)
  expect(data.map(({ has_get }) => has_get)).toEqual([1, 1, 1, 1])
})

it('finds shops that deliver here, hospitals nearest first, and doctors by what they treat', async () => {
  const shops = (place: string) =>
    ask<{ data: { distance: number }[] }>(`/product-api/product/shop/search?lon_lat=${place}`)
  const distances = (await shops('116.4805,39.9967')).data.map(({ distance }) => distance)
  // Enough shops must come back for the order of distances to mean something.
  expect(distances.length).toBeGreaterThan(3)
  expect(distances).toEqual([...distances].sort((a, b) => a - b))
  // A place far from the shops gives an empty list, not a refusal.
  expect((await shops('0,0')).data).toEqual([])

  const query = { current: 1, pageSize: 50, hospitalCity: '上海市', tags: ['绝育', '体检'], hospitalType: 0 }
  const hospitals = await ask<{ details: { hospital_code: string }[]; totalCount: number }>(
    '/personalized-api/hospital/list',
    query,
  )
  expect(hospitals.totalCount).toBe(4)
  expect(hospitals.details.every(({ hospital_code }) => hospital_code.startsWith('SH'))).toBe(true)

  const search = { page_index: 1, page_size: 5, skilled: '3', doctor_level: [4], department_ids: [] }
  const doctors = await ask<{ data: { skilled: string }[]; page_count: number }>('/user-api/doctor/list', search)
  // `toMatchObject` still wants arrays of equal length, so exactly one doctor may match.
  expect(doctors).toMatchObject({ page_count: 1, data: [{ skilled: '3' }] })
})
