import { type Ref, ref } from 'vue'
import { useWaiting } from '@/platform/feedback'
import { previewImage } from '@/platform/preview'
import { decoratePromise } from '@/platform/result'
import { wechat } from '@/utils/wechat'
import { oneAtATime } from './guards'

interface Options {
  /** most pictures that the user may add */
  max: number
  /** addresses of the uploaded pictures in the order in which they were added, for instance a form's own list */
  urls?: Ref<string[]>
  /** Stores chosen files and answers with their addresses in order; the file service by default, which screens them. */
  upload?: (paths: string[]) => Promise<string[]>
}

/** Pictures that the user adds to a form: chosen, uploaded, looked at and removed. */
export function usePictures({ max, urls = ref([]), upload = wechat.uploadMultFileFss }: Options) {
  const { showLoading, hideLoading } = useWaiting()
  /** Lets the user choose as many as there is room for. A choice that is refused or cancelled changes nothing. */
  const add = oneAtATime(async () => {
    const room = max - urls.value.length
    if (room < 1) return
    const [refused, choice] = await decoratePromise(wechat.chooseImg(room))
    const paths = choice?.tempFilePaths.slice(0, room)
    if (refused || !paths?.length) return
    showLoading('上传中...')
    // the upload itself tells the user when it fails
    const [, added] = await decoratePromise(upload(paths))
    hideLoading()
    if (added) urls.value = [...urls.value, ...added]
  })

  function remove(url: string) {
    const index = urls.value.indexOf(url)
    urls.value = urls.value.filter((_, other) => other !== index)
  }

  /** Shows a picture over the whole screen, alone or to swipe through the others. */
  const preview = (url: string, among = [url]) => previewImage({ urls: among, current: url })

  return { urls, add, remove, preview }
}
