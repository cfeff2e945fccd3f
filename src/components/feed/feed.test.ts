import { mount } from '@vue/test-utils'
import { beforeEach, expect, it } from 'vitest'
import { defineComponent } from 'vue'
import { PAGE } from '@/platform/pageEvents'
import { useRootStore } from '@/store'
import { restart } from '@/store/fakeServices'
import { type FeedReply, petTypeOf, useFeed } from './feed'

beforeEach(restart)

const scroller = { scrollTop: 0 }
function open(answer: (query: Record<string, unknown>) => FeedReply) {
  const queries: Record<string, unknown>[] = []
  let feed!: ReturnType<typeof useFeed>
  const Screen = defineComponent({
    setup() {
      feed = useFeed(async query => {
        queries.push(query as (typeof queries)[number])
        return answer(queries.at(-1)!)
      })
      return () => null
    },
  })
  mount(Screen, { global: { provide: { [PAGE as symbol]: { scroller, listeners: new Map() } } } })
  return { feed, queries }
}
const page = ({ page_index, articlePageIndex }: Record<string, unknown>): FeedReply => ({
  code: 200,
  details: [{ sku_id: `goods ${page_index}` }],
  articles: { totalCount: 3, data: [{ article_id: `article ${articlePageIndex}` }] },
})

it('asks for the pet that the user looks at', async () => {
  expect([{}, { petId: '1' }, { petId: '1', petKindof: 1000 }, { petId: '2', petKindof: 1001 }].map(petTypeOf)).toEqual(
    ['猫,犬', '猫,犬', '猫', '犬'],
  )
  useRootStore().SET_CURRENT_PET({ petId: '2', petKindof: 1001 })
  const { feed, queries } = open(page)
  await feed.reload()
  expect(queries[0]).toMatchObject({ pet_id: '2', pet_type: '犬', articleTags: '[{"name":"种别","tags":"犬"}]' })
})

it('mixes an article into each page and puts them into another order once all were shown', async () => {
  const { feed, queries } = open(page)
  await feed.reload()
  for (let more = 0; more < 3; more++) await feed.next()
  expect(queries.map(query => query.articlePageIndex)).toEqual([1, 2, 3, 1])
  const [first, second, third, fourth] = queries.map(query => Number(query.articleRandNum))
  expect([second, third]).toEqual([first, first])
  expect([first, fourth].every(seed => seed! >= 1 && seed! <= 100)).toBe(true)
  expect(feed.entries.value).toHaveLength(8)
  expect(feed.entries.value.slice(0, 3)).toEqual([
    { sku_id: 'goods 1' },
    { article_id: 'article 1' },
    { sku_id: 'goods 2' },
  ])
})

it('keeps goods that come without articles, and the page that failed for the next try', async () => {
  let works = true
  const { feed, queries } = open(({ page_index }) =>
    works ? { code: 200, details: [{ sku_id: `goods ${page_index}` }] } : { code: 500 },
  )
  await feed.reload()
  works = false
  await feed.next()
  expect([feed.state.value, feed.entries.value.length]).toEqual(['failed', 1])
  works = true
  await feed.next()
  expect([queries.map(query => query.page_index), feed.entries.value.length]).toEqual([[1, 2, 2], 2])
})

it('leaves the user at their place when it is only freshened up', async () => {
  const { feed, queries } = open(page)
  await feed.refresh()
  scroller.scrollTop = 900
  await feed.refresh()
  expect(queries).toHaveLength(1)
  scroller.scrollTop = 0
  await feed.refresh()
  expect(queries).toHaveLength(2)

  // another pet
  await feed.next()
  scroller.scrollTop = 900
  await feed.renew()
  const [again, more] = queries.slice(1, 3)
  expect(queries.slice(3)).toEqual([again, more])
  expect(feed.entries.value).toHaveLength(4)
})
