import { mount } from '@vue/test-utils'
import { describe, expect, it, vi } from 'vitest'
import { onReachBottom, PAGE } from '@/platform/pageEvents'
import { raise } from '@/platform/pages'
import { newPage } from '@/platform/pages/page'
import type { ResultPair } from '@/platform/result'
import type { MallReply, Reply } from '@/utils/appRequest'
import { type ListPage, usePagedList } from './usePagedList'

interface Row {
  id: number
  text?: string
}
type Answer = ResultPair<ListPage<Row>>
const page = (...ids: number[]): Answer => [undefined, { rows: ids.map(id => ({ id })) }]
const ids = (rows: Row[]) => rows.map(({ id }) => id)

/** A service whose answers come when the test wants them. */
function slowService() {
  const asked: number[] = []
  const answers: ((answer: Answer) => void)[] = []
  const load = (number: number) => {
    asked.push(number)
    return new Promise<Answer>(resolve => answers.push(resolve))
  }
  return { asked, answers, load }
}
const settle = () => new Promise(resolve => setTimeout(resolve))

describe('usePagedList', () => {
  it('loads one page at a time and ends with an empty one', async () => {
    const { asked, answers, load } = slowService()
    const { rows, state, reload, next } = usePagedList(load)
    expect(state.value).toBe('loading')
    void reload()
    void next()
    void next()
    answers[0]!(page(1, 2))
    await settle()
    expect(state.value).toBe('more')
    void next()
    void next()
    answers[1]!(page(3))
    await settle()
    void next()
    answers[2]!(page())
    await settle()
    expect(asked).toEqual([1, 2, 3])
    expect(ids(rows.value)).toEqual([1, 2, 3])
    expect(state.value).toBe('end')
    await next()
    expect(asked).toHaveLength(3)
  })

  it('drops the answer to an outdated request', async () => {
    const { answers, load } = slowService()
    const { rows, state, reload, restart, next } = usePagedList(load)
    void reload()
    answers[0]!(page(1))
    await settle()
    void next()
    void restart()
    expect(rows.value).toEqual([])
    answers[2]!(page(7))
    answers[1]!(page(2))
    await settle()
    expect(ids(rows.value)).toEqual([7])
    expect(state.value).toBe('more')
  })

  it('asks anew for what may have changed since the first load began, but once for a page that opens', async () => {
    const { asked, answers, load } = slowService()
    const { rows, restart, renew } = usePagedList(load)
    void restart()
    void renew()
    expect(asked).toHaveLength(1)
    await settle()
    void renew()
    answers[0]!(page(1, 2))
    answers[1]!(page(2))
    await settle()
    expect(ids(rows.value)).toEqual([2])
  })

  it.each<[failure: string, answer: () => Promise<Answer>]>([
    ['a failed call', async () => [true, undefined]],
    ['a thrown error', () => Promise.reject(new Error())],
    ['a refusal handed over like an answer', async () => [undefined, { code: 4003, message: '', data: null } as never]],
  ])('keeps the list after %s and asks for the same page again', async (_, answer) => {
    const load = vi.fn<(page: number) => Promise<Answer>>()
    load.mockResolvedValueOnce(page(1)).mockImplementationOnce(answer).mockResolvedValueOnce(page(2))
    const { rows, state, reload, next, retry } = usePagedList(load)
    await reload()
    await next()
    expect(state.value).toBe('failed')
    expect(ids(rows.value)).toEqual([1])
    await retry()
    expect(load.mock.calls).toEqual([[1], [2], [2]])
    expect(ids(rows.value)).toEqual([1, 2])
  })

  it.each<[rule: string, first: ListPage<Row>, options: { size?: number }, state: string]>([
    ['flag set', { rows: [], more: true }, {}, 'more'],
    ['flag clear', { rows: [{ id: 1 }], more: false }, {}, 'end'],
    ['total not reached', { rows: [{ id: 1 }], total: 2 }, {}, 'more'],
    ['total reached', { rows: [{ id: 1 }], total: 1 }, {}, 'end'],
    ['nothing although more was promised', { rows: [], total: 5 }, {}, 'empty'],
    ['more pages', { rows: [{ id: 1 }], pages: 2 }, {}, 'more'],
    ['last page', { rows: [{ id: 1 }], pages: 1 }, {}, 'end'],
    ['short page', { rows: [{ id: 1 }] }, { size: 2 }, 'end'],
    ['full page', { rows: [{ id: 1 }] }, { size: 1 }, 'more'],
    ['no rows', { rows: null }, {}, 'empty'],
  ])('knows the end by: %s', async (_, first, options, expected) => {
    const { state, reload } = usePagedList<Row>(async () => [undefined, first], options)
    await reload()
    expect(state.value).toBe(expected)
  })

  it('reads the replies of the services, and puts rows that come again in their old place', async () => {
    const getCoupons = async (): Promise<ResultPair<Reply<Row[]>>> => [
      undefined,
      { code: 200, message: '', data: [{ id: 1 }], total: 1 },
    ]
    const coupons = usePagedList(getCoupons)
    await coupons.reload()
    expect(coupons.rows.value[0]?.id).toBe(1)
    expect(coupons.state.value).toBe('end')

    const getOrders = async (curpage: number): Promise<ResultPair<MallReply<{ list: Row[] }>>> => [
      undefined,
      { code: 200, datas: { list: [{ id: 1, text: `page ${curpage}` }, { id: curpage * 10 }] }, hasmore: true },
    ]
    const orders = usePagedList(getOrders, {
      read: ({ datas, hasmore }) => ({ rows: datas.list, more: hasmore }),
      key: (row: Row) => row.id,
    })
    await orders.reload()
    await orders.next()
    expect(orders.rows.value).toEqual([{ id: 1, text: 'page 2' }, { id: 10 }, { id: 20 }])
  })

  it('comes back as long as it was, with every row where the service now has it', async () => {
    let listed = [1, 2, 3, 4, 5, 6, 7]
    let fails = false
    const service = async (number: number): Promise<Answer> =>
      fails && number === 2 ? [true, undefined] : page(...listed.slice(number * 2 - 2, number * 2))
    const { rows, state, reload, next, renew, retry } = usePagedList(service, { size: 2, key: row => row.id })
    await renew()
    await next()
    await next()
    expect(ids(rows.value)).toEqual([1, 2, 3, 4, 5, 6])

    // a new first row moves others to the next page; 4 is gone
    listed = [9, 1, 2, 3, 5, 6, 7]
    const renewed = renew()
    expect([state.value, rows.value.length]).toEqual(['more', 6])
    await renewed
    expect(ids(rows.value)).toEqual([9, 1, 2, 3, 5, 6])
    await next()
    expect(ids(rows.value)).toEqual(listed)

    listed = [2, 3]
    fails = true
    await reload()
    expect([state.value, ids(rows.value)]).toEqual(['failed', [9, 1, 2, 3, 5, 6, 7]])
    fails = false
    await retry()
    expect([state.value, ids(rows.value)]).toEqual(['end', [2, 3]])
  })

  it('shows what has changed on the pages that came, although another one did not', async () => {
    let text = 'unpaid'
    const service = async (id: number): Promise<Answer> =>
      id === 2 && text === 'paid' ? [true, undefined] : [undefined, { rows: [{ id, text }] }]
    const { rows, state, next, renew } = usePagedList(service, { key: row => row.id })
    await renew()
    await next()
    text = 'paid'
    await renew()
    expect([state.value, rows.value.map(row => row.text)]).toEqual(['failed', ['paid', 'unpaid']])
  })

  it('goes on for whoever waits at its end while it is read anew, however often', async () => {
    const screen = newPage({ route: '', query: {}, carry: {}, record: {}, tab: undefined })
    let list!: ReturnType<typeof usePagedList<Row>>
    const setup = () => {
      list = usePagedList<Row>(async number => page(number))
      onReachBottom(list.next)
      return () => undefined
    }
    mount({ setup }, { global: { provide: { [PAGE as symbol]: screen } } })
    const box = { clientHeight: 100, scrollTop: 0 }
    screen.scroller = Object.defineProperty(box, 'scrollHeight', { get: () => list.rows.value.length * 100 }) as never
    await list.reload()

    for (let visit = 0; visit < 8; visit++) {
      const { length } = list.rows.value
      void list.renew()
      box.scrollTop = (length - 1) * 100
      raise(screen, 'reachBottom')
      await settle()
      expect(list.rows.value).toHaveLength(length + 1)
    }
  })
})
