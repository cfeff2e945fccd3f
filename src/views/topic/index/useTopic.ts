import { shallowRef } from 'vue'
import { offerLive, provideTopic } from '@/components/wepage/live'
import { getTopicInfo } from '@/components/wepage/topics'
import { useLoad } from '@/hooks/useLoad'
import { onLoad, usePage } from '@/platform/pageEvents'
import { useGoodsStore } from '@/store/goods'
import { useMallStore } from '@/store/mall'
import { useRootStore } from '@/store/root'
import { BP } from '@/utils/report'
import { type Entry, readEntry, spreadingAt } from './entry'

/** The topic that the page was opened for. `content` is missing while the topic is not published. */
export function useTopic() {
  const page = usePage()
  const root = useRootStore()
  const mall = useMallStore()
  const entry = shallowRef<Entry>({})
  provideTopic(() => entry.value)

  const { answer, state, load } = useLoad(
    () => getTopicInfo({ id: Number(entry.value.id) }),
    undefined,
    () => `topic ${entry.value.id}`,
  )

  onLoad(query => {
    const { entry: read, credit } = readEntry(query)
    entry.value = read
    creditSpreader(read, credit)
    if (read.roomid) showLiveRoom(read)
    BP('wepage_show', { wepage_id: Number(read.id) })
    void load()
  })

  /** The user's orders are credited to the person who spread the topic. */
  function creditSpreader({ dis_id }: Entry, credit: Entry) {
    if (credit.dis_id) mall.SET_DIS_ID(credit.dis_id)
    if (credit.dis_type) mall.SET_DIS_TYPE(Number(credit.dis_type))
    const way = spreadingAt(Number(useGoodsStore().scene))
    if (dis_id && way) mall.SET_DIS_TYPE(way)
  }

  function showLiveRoom(read: Entry) {
    root.SET_PAGE_LINK_V2({ path: page.route, query: { room_id: read.roomid } })
    root.SET_PAGE_LINK({ id: 100, title: '直播', data: { roomid: read.roomid } })
    void offerLive(read, read.roomid)
  }

  return { entry, content: answer, state, load }
}
