/* Articles. */

export const articleCategoryBar = '/content-api/article/category_bar'
export const articleDetail = '/content-api/article/detail'
export const articleList = '/content-api/article/list'
/**
 * Shares the `/content-api/article` prefix with the paths above.
 */
export const statistics = '/content-api/article/statistics'
