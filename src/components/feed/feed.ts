import type { GoodsItem } from '@/domain/goods/listedGoods'
import { CAT, DOG } from '@/domain/pet/kinds'
import { usePage } from '@/platform/pageEvents'
import { decoratePromise } from '@/platform/result'
import { usePagedList } from '@/hooks/usePagedList'
import { useCityInfoStore } from '@/store/cityInfo'
import { useRootStore } from '@/store/root'
import type { Pet } from '@/store/types'

/** An article among the goods; most are short films on pet care. */
export interface FeedArticle {
  article_id: string | number
  title?: string
  cover_url?: string
  /** of a care tip: what it is about */
  type?: string | number
}
export type FeedEntry = FeedArticle | GoodsItem

export const isArticle = (entry: FeedEntry): entry is FeedArticle => Boolean((entry as FeedArticle).article_id)

export interface FeedReply {
  code?: number
  /** goods */
  details?: GoodsItem[] | null
  articles?: { data?: FeedArticle[] | null; totalCount?: number } | null
}

/** The kinds of pets that the recommendations are for, as the service names them. */
export function petTypeOf({ petId, petKindof }: Partial<Pet>) {
  const kinds: Record<number, string | undefined> = { [CAT]: '猫', [DOG]: '犬' }
  return (petId && kinds[Number(petKindof)]) || '猫,犬'
}

/** A number from 1 to 100, by which the service shuffles its articles. */
const newSeed = () => Math.floor(Math.random() * 100) + 1

/**
 * The endless feed of recommendations: each page holds some goods and one article. `ask` sends the query to the
 * service, completed with the shop's `finance_code`:
 *
 *     const { entries, state, reload, next } = useFeed(query =>
 *       $http.local.get<FeedReply>($api.getRecommendProduct, { finance_code, ...query }, { hideError: true }),
 *     )
 */
export function useFeed(ask: (query: object) => Promise<FeedReply>) {
  const root = useRootStore()
  const cityInfo = useCityInfoStore()

  // articles have pages of their own; after the last one they start over in another order
  let article = 1
  let articles = 1
  let seed = newSeed()
  function startArticles() {
    article = 1
    seed = newSeed()
  }

  function query(page: number) {
    const petType = petTypeOf(root.currentPet)
    return {
      pet_id: root.currentPet.petId ?? '',
      pet_type: petType,
      user_id: root.userinfo.userId ?? '',
      page_index: page,
      page_size: 6,
      adcode: cityInfo.positionCity.ad_info?.adcode ?? '',
      articlePageSize: 1,
      articlePageIndex: article,
      articleRandNum: seed,
      articleTags: JSON.stringify([{ name: '种别', tags: petType }]),
      articleDisChannel: 2,
    }
  }

  function read({ details, articles: found }: FeedReply) {
    articles = found?.totalCount ?? articles
    if (article >= articles) startArticles()
    else article++
    const rows: FeedEntry[] = details ? [...details, ...(found?.data ?? [])] : []
    return { rows, more: rows.length > 0 }
  }

  const { rows, ...list } = usePagedList<FeedReply, FeedEntry>(
    page => {
      if (page === 1) startArticles()
      return decoratePromise(ask(query(page)))
    },
    { read, startsOver: true, priced: true },
  )

  const screen = usePage()
  return {
    entries: rows,
    ...list,
    /** Loads anew, unless the user has scrolled into the feed: when they come back from some goods, it must not move. */
    refresh: async () => {
      if (!rows.value.length || !screen.scroller?.scrollTop) await list.reload()
    },
  }
}
