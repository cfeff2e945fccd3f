import { pageOf, subject, table, time, timeText } from '../core'

const activity = (
  id: number,
  name: string,
  goods: [string, string, string],
  coins: [number, number],
  begins = -20,
) => ({
  id,
  name,
  description: '每一枚爱心币，都会变成它们的一顿饭。',
  icon_img: `/sandbox-picture/story/${name}-cat.png`,
  goods_count: goods[0],
  goods_unit: goods[1],
  goods_name: goods[2],
  my_coin: coins[0],
  target_coin: coins[1],
  begin_date: timeText(time().add(begins, 'day')),
  end_date: timeText(time().add(begins + 60, 'day')),
  complete_status: 3,
  coin_log_list: ['糯米妈妈', '阿柴', '橘子汽水'].map((username, index) => ({
    username,
    num: 5 + index * 3,
    when: `${index + 2}分钟前`,
  })),
})

const activities = table('charityActivities', () => [
  activity(1, '流浪猫的冬日口粮', ['300', '袋', '猫粮'], [18640, 30000]),
  activity(2, '救助站的新棉窝', ['120', '个', '棉窝'], [0, 12000], 3),
])

export default subject({
  'GET /activity-center/open/charity-activity/list': ({ number, answer }) => {
    const going = number('flag', 1) === 1 ? activities : []
    const { rows, total } = pageOf(going, { index: number('page_index', 1), size: number('page_size', 10) })
    return answer(rows, { total })
  },
})
