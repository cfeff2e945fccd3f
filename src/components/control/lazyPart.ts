import { type AsyncComponentLoader, type Component, defineAsyncComponent, h } from 'vue'
import Skeleton from './Skeleton.vue'

const ATTEMPTS = 5

/**
 * A large part of a page whose code loads when the part is needed. A skeleton keeps its place meanwhile, and after a
 * failure the code is requested again:
 *
 *     const Local = lazyPart(() => import('./mall/Local.vue'))
 */
export const lazyPart = <Part extends Component>(loader: AsyncComponentLoader<Part>) =>
  defineAsyncComponent({
    loader,
    loadingComponent: () => h(Skeleton, { isShowBox: true, boxRow: 2, boxHight: '360rpx' }),
    onError(_, retry, fail, attempts) {
      if (attempts < ATTEMPTS) setTimeout(retry, attempts * 1000)
      else fail()
    },
  })
