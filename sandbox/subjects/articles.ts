/*
 * Turns one set of articles into the answers of two services: rows with a video and rows of
 * written tips, each with a detail page. `forSpecies` narrows the set by animal, the field
 * functions give an article the shape a service expects, and reading and like counts come from
 * `readersOf`. The one route that changes anything raises the reading count, which both kinds of
 * answer then show.
 */
import { subject } from '../core'
import { type Article, articles, findArticle, publishedOn, readersOf, topics } from '../data/articles'

/* One set of articles: the content service shows them as videos, the product service as written tips. */

/** `猫`, `犬` or both in one text, as the app writes them. */
const forSpecies = (list: Article[], species: string) =>
  list.filter(article => !species || species.includes(article.species))

/** `[{ "name": "种别", "tags": "猫,犬" }]` */
function speciesOf(tags: string) {
  // Empty or broken JSON ends in the catch, and an empty list has no first entry; both yield an
  // empty text, by which `forSpecies` filters nothing.
  try {
    const [first] = JSON.parse(tags) as { tags?: string }[]
    return first?.tags ?? ''
  } catch {
    return ''
  }
}

export const videoFields = (article: Article) => ({
  article_id: article.id,
  title: article.title,
  cover_url: article.cover,
  video_url: `/sandbox-video/${article.id}.webm`,
  likes: readersOf(article).likes,
  read_count: readersOf(article).readings,
  create_time: publishedOn(article),
})

export const tipFields = (article: Article) => ({ pet_tips_id: article.id, name: article.title, pic: article.cover })

const html = ({ cover, lead, paragraphs }: Article) =>
  [`<p><img src="${cover}"></p>`, `<p><b>${lead}</b></p>`, ...paragraphs.map(text => `<p>${text}</p>`)].join('')

export default subject({
  'GET /content-api/article/statistics': () => ({ articleCount: articles.length, categoryCount: topics.length }),
  'GET /content-api/article/category_bar': () => topics.map(({ id, name }) => ({ id, category_name: name })),
  'GET /content-api/article/list': ({ text, number, answer, page }) => {
    // Topic 0 stands for all topics; otherwise species and topic must both fit.
    const topic = number('category_second')
    const found = forSpecies(articles, speciesOf(text('tags'))).filter(article => !topic || article.topic === topic)
    const { rows, total } = page(found)
    return answer(rows.map(videoFields), { total_count: total })
  },
  'GET /content-api/article/detail': ({ text, refuse, answer }) => {
    const article = findArticle(text('article_id'))
    return article ? answer(null, { detail: videoFields(article) }) : refuse('文章不存在')
  },

  'GET /personalized-api/tips/recommend-tips': ({ text, answer, page }) => {
    const { rows } = page(forSpecies(articles, text('species')))
    return answer(null, { details: rows.map(tipFields) })
  },
  'GET /product-api/tips/get': ({ text, refuse }) => {
    const article = findArticle(text('id'))
    return article
      ? {
          ...tipFields(article),
          title: article.title,
          content: html(article),
          tags: article.tags.map(tagValues => ({ tagValues })),
          reading: readersOf(article).readings,
          likes: readersOf(article).likes,
        }
      : refuse('贴士不存在')
  },
  'POST /product-api/tips/reading': ({ text }) => {
    const article = findArticle(text('id'))
    // Counts up on the record that `readersOf` hands out, so that must be the stored one. An
    // unknown id is ignored.
    if (article) readersOf(article).readings++
    return null
  },
})
