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

  /** Which article each page has asked for. After the last one they start over in another order. */
  const asked: { articlePageIndex: number; articleRandNum: number }[] = []
  let articles = 1
  function articleFor(page: number) {
    const before = asked[page - 1]
    return (asked[page] ??=
      before && before.articlePageIndex < articles
        ? { ...before, articlePageIndex: before.articlePageIndex + 1 }
        : { articlePageIndex: 1, articleRandNum: newSeed() })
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
      ...articleFor(page),
      articleTags: JSON.stringify([{ name: '种别', tags: petType }]),
      articleDisChannel: 2,
    }
  }

  function read({ details, articles: found }: FeedReply) {
    articles = found?.totalCount ?? articles
    const rows: FeedEntry[] = details ? [...details, ...(found?.data ?? [])] : []
    return { rows, more: rows.length > 0 }
  }

  const { rows, ...list } = usePagedList<FeedReply, FeedEntry>(page => decoratePromise(ask(query(page))), {
    read,
    startsOver: true,
    priced: true,
  })
  const startOver = (load: () => Promise<void>) => () => {
    asked.length = 0
    return load()
  }
  const reload = startOver(list.reload)

  const screen = usePage()
  const isScrolled = () => rows.value.length > 0 && Boolean(screen.scroller?.scrollTop)
  return {
    entries: rows,
    ...list,
    reload,
    restart: startOver(list.restart),
    /** Loads anew, unless the user has scrolled into the feed: when they come back from some goods, it must not move. */
    refresh: async () => {
      if (!isScrolled()) await reload()
    },
    /** Loads what is for another pet or user. Who has scrolled into the feed finds it as long as it was. */
    renew: () => (isScrolled() ? list.renew() : reload()),
  }
}
