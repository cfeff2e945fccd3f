/*
 * Joins evaluations written by users, which are stored, with others computed from the goods on
 * each call. The computed ones are never saved: their choices follow from hashes of the goods' id
 * and the index, while their days are counted back from today. Written ones come first, the last
 * added on top.
 */
import { table, time } from '../core/state'
import { classPath } from './categories'
import { specText, type Spu } from './goods'
import { hash } from './places'

/** A buyer's evaluation of goods. */
export interface Evaluation {
  id: number
  spu: number
  name: string
  portrait: string
  /** 1 to 5 */
  stars: number
  /** `2026-03-01` */
  day: string
  text: string
  spec: string
  pictures: string[]
  /** what was added later, with its day and pictures */
  again?: { text: string; day: string; pictures: string[] }
}

/** Those written in the sandbox; every goods also has some from the start. */
export const writtenEvaluations = table<Evaluation>('evaluations')

const people =
  '豆包妈妈 柯基不短腿 阿橘 团子爸爸 年糕姐姐 三花小姐 可乐加冰 奶茶半糖 胖虎他哥 布丁麻麻 雪球 花卷铲屎官'.split(' ')

const praises: Record<number, string[]> = {
  3001: [
    '吃了一个月，毛明显亮了',
    '拌在粮里完全不挑',
    '包装严实，日期新鲜',
    '医生推荐的，坚持吃有效果',
    '小袋装很方便',
  ],
  3002: [
    '换粮七天，便便成型，不臭了',
    '颗粒大小刚好，吃得嘎嘣响',
    '第三次回购，一直吃这款',
    '开袋很香，一倒就跑过来',
    '日期新鲜，快递两天就到',
  ],
  3003: [
    '一听见撕包装就飞奔过来',
    '肉很扎实，不是那种糊糊',
    '当训练奖励特别好用',
    '挑食的祖宗终于肯吃了',
    '独立小包装，出门好带',
  ],
  3004: ['用法写得很清楚，一次就学会了', '坚持用了两周，不挠了', '家里常备，安心', '比医院里方便，效果一样'],
  3005: ['医生很耐心，每一步都讲给我听', '环境干净，没有异味', '术后还打电话回访，好评', '预约准时，不用排队'],
  3006: ['洗完香香软软，抱着不想撒手', '美容师很温柔，平时怕吹风的它也没叫', '造型比照片还可爱', '全程可以隔着玻璃看'],
  3007: [
    '质量比想象的好，没有味道',
    '到手就玩了一下午',
    '尺寸按客服推荐的买，正合适',
    '清洗方便，颜色也好看',
    '性价比很高',
  ],
  3008: ['理赔很快，三天到账', '给家里两只都买了', '客服解释得很清楚'],
}
const complaints = ['东西不错，就是快递慢了一天', '它还在适应，再观察几天', '一般般，和描述差不多']

function generated(spu: Spu): Evaluation[] {
  // Chosen by the first class in the path; goods under a class without a list here would throw
  // below.
  const texts = praises[classPath(spu.classId)[0]]!
  // Makes 2 to 12 evaluations, so the index fits the two digits that the id leaves for it.
  return Array.from({ length: 2 + (hash(`talk ${spu.id}`) % 11) }, (_, index) => {
    const pick = hash(`${spu.id} says ${index}`)
    // The 6th and the 12th are complaints, with 3 stars whatever was picked; goods with fewer than
    // six have none.
    const isComplaint = index % 6 === 5
    // Stepping by index avoids repeats until the list is used up.
    const praise = texts[(spu.id + index) % texts.length]!
    const stars = pick % 5 ? 5 : 4
    const sku = spu.skus[pick % spu.skus.length]!
    const pictures = pick % 3 === 0 ? [`/sandbox-picture/goods/friend-${spu.pet}-${spu.id}${index}.png`] : []
    // Steps of 9 days exceed the spread of 0 to 6, so a higher index is always older and the list
    // needs no sorting. A later addition comes 16 days after, and requiring more than 20 keeps it
    // at least 5 days in the past.
    const daysAgo = 4 + index * 9 + (pick % 7)
    const day = (ago: number) => time().subtract(ago, 'day').format('YYYY-MM-DD')
    return {
      id: spu.id * 100 + index,
      spu: spu.id,
      name: people[(pick + index) % people.length]!,
      portrait: `/sandbox-picture/avatar/${pick % 2 ? 'cat' : 'dog'}-${pick % 97}.png`,
      stars: isComplaint ? 3 : stars,
      day: day(daysAgo),
      text: isComplaint ? complaints[pick % complaints.length]! : praise,
      spec: specText(sku),
      pictures,
      again:
        pick % 7 === 0 && daysAgo > 20
          ? { text: '用了一阵再来说说，依然推荐', day: day(daysAgo - 16), pictures: [] }
          : undefined,
    }
  })
}

/** Newest first. */
export const evaluationsOf = (spu: Spu) => [
  ...writtenEvaluations.filter(evaluation => evaluation.spu === spu.id).reverse(),
  ...generated(spu),
]
