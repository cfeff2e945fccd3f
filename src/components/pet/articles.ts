import type { FeedArticle } from '@/components/feed/feed'
import { DOG } from '@/domain/pet/kinds'
import { $api } from '@/utils/api'
import type { Reply } from '@/utils/appRequest'
import { askForPair } from '@/utils/services/endpoint'

/* Short films on pet care. */

export interface Article extends FeedArticle {
  video_url?: string
}
type FilmSpecies = '猫' | '犬'
export const filmSpecies = (petKindof: unknown): FilmSpecies => (Number(petKindof) === DOG ? '犬' : '猫')

export interface ArticleCategory {
  id: number
  category_name: string
}

export const getStatistics = askForPair<Reply<{ articleCount?: number; categoryCount?: number } | null>>(
  'local',
  'get',
  $api.statistics,
)
export const getArticleCategoryBar = askForPair<Reply<ArticleCategory[] | null>>(
  'local',
  'get',
  $api.articleCategoryBar,
)
export const getArticleDetail = askForPair<{ detail?: Article | null }>('local', 'get', $api.articleDetail)

export type ArticleList = Reply<Article[] | null> & { total_count?: number }
const askForArticles = askForPair<ArticleList>('local', 'get', $api.articleList)

/** A page of the films for a species, of one category or (0) of all. */
export const getArticleList = (species: FilmSpecies, category: number | string, page: object) =>
  askForArticles({
    category_second: category,
    tags: JSON.stringify([{ name: '种别', tags: species }]),
    articleType: 2,
    ...page,
  })

export const filmShare = {
  title: '世界顶级宠医专家，教你如何健康养宠 >',
  desc: '',
}
