/*
 * Builds a fixed set of live rooms and lists those of one type, page by page. The rooms come from
 * the literal lists below, whose keys become the type, and their start times are set relative to
 * the current time when the table is filled.
 */
import { pageOf, subject, table, time, timeText } from '../core'

/**
 * The position in a list matters, because both the room's id and its start time are derived from
 * it.
 */
const rooms: Record<number, [name: string, anchor: string, words: string][]> = {
  0: [
    ['换季掉毛怎么办？医生在线答疑', '李楠医生', '猫咪护毛课-cat-hair'],
    ['新手养狗第一课：疫苗与驱虫', '周牧医生', '幼犬健康课-puppy-vaccine'],
    ['周末直播间：主粮囤货专场', '小糯', '主粮专场-food-bowl'],
  ],
  1: [
    ['猫咪绝育那些事，边看边问', '陈可医生', '绝育答疑-cat-medical'],
    ['洗护美容师教你在家洗香香', '阿满', '居家洗护-bath-dog'],
  ],
  2: [
    ['老年犬关节养护', '李楠医生', '关节养护-dog-bone'],
    ['猫咪挑食，先别急着换粮', '周牧医生', '科学喂养-cat-food'],
    ['幼猫到家七天安排', '小糯', '幼猫到家-kitten-bed'],
    ['狗狗坐车不晕车', '阿满', '带它出门-dog-travel'],
    ['猫砂怎么选，一次讲清', '小糯', '猫砂测评-cat-litter'],
    ['牙结石不用等到洗牙', '陈可医生', '口腔护理-dog-tooth'],
    ['夏天剃不剃毛', '阿满', '夏日美容-dog-grooming'],
    ['体检报告怎么看', '李楠医生', '读懂体检-checkup-cat'],
    ['驱虫药的间隔与剂量', '周牧医生', '驱虫指南-deworming-dog'],
    ['多猫家庭如何不打架', '小糯', '多猫家庭-cats-home'],
    ['拆家是因为无聊', '阿满', '行为训练-dog-toy'],
    ['猫咪喝水少的五个办法', '陈可医生', '爱上喝水-cat-water'],
  ],
}

interface Room {
  /**
   * Made of 3000, the type times 100 and the position: the third room of type 2 is 3202. More than
   * 100 rooms in one type would run into the ids of the next.
   */
  roomid: number
  type: number
  name: string
  anchorName: string
  coverImg: string
  startTime: string
}

/** Upcoming ones begin in the next days, the others have begun. */
const startOf = (type: number, index: number) =>
  type === 1
    ? time().subtract(25 * (index + 1), 'minute')
    : time()
        .add((type ? -3 : 1) * (index + 1), 'day')
        .startOf('hour')

/**
 * The first room of type 0 starts tomorrow on the hour, the second of type 1 began 50 minutes ago,
 * and the third of type 2 began 9 days ago.
 */
const liveRooms = table<Room>('live rooms', () =>
  Object.entries(rooms).flatMap(([status, list]) =>
    list.map(([name, anchorName, words], index) => ({
      roomid: 3000 + Number(status) * 100 + index,
      type: Number(status),
      name,
      anchorName,
      coverImg: `/sandbox-picture/banner/${words}@690x388.png`,
      startTime: timeText(startOf(Number(status), index)),
    })),
  ),
)

export default subject({
  'POST /scrm-mini-api/live/getLiveRoomList': ({ number }) => {
    // Filtering comes before paging, so the total counts only rooms of the wanted type.
    const fitting = liveRooms.filter(({ type }) => type === number('type'))
    const { rows, total } = pageOf(fitting, { index: number('current', 1), size: number('pageSize', 10) })
    return { total, roomList: rows }
  },
})
