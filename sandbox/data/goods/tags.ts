import { classOf, classPath } from '../categories'
import { hash } from '../places'
import type { Spu } from './read'

/*
 * Tags that the app's pages link to: departments, parts of the body, complaints and themes, each with words that the
 * texts of its goods contain.
 */
const words = `
826 基础 体检 疫苗 驱虫
835 内科 体检 粪便 生化
844 皮肤科 皮肤 药浴 护肤
853 骨科 关节 骨关节
862 异宠科 新宠 口腔检查
870 心肺科室 心脏 护心 呼吸道
877 牙科 牙 口腔
883 中兽医科 SPA 老年
888 眼科 眼
829 全身 体检 健康守护
838 耳朵 耳
847 骨骼 关节 钙 骨关节
856 呼吸道 呼吸 三联 四联
865 口腔 口腔 牙龈 牙结石
873 泌尿系统 泌尿 肾
879 皮肤 皮肤 药浴 护肤
884 肠道 肠 粪便
889 消化系统 肠胃 消化 软便
893 心脏 心脏 护心
897 牙齿 牙
901 眼睛 眼 泪痕
905 生殖系统 绝育
841 发情 绝育
850 体检 体检
859 怀孕 怀孕 羊奶粉
867 流浪动物 新宠 驱虫服务 疫苗首免
875 术前检查 术前
881 新宠体检 新宠
891 挠耳朵 耳
899 牙结石/口臭 牙结石 口气 牙垢
910 呕吐 止吐 呕吐 胃
916 软便 软便 便便成型
925 瘙痒 痒 药浴
928 拉稀 腹泻 止泻 粪便
937 精神萎靡 营养膏 体检
940 住院 术后 恢复
949 口炎 口腔 牙龈
40 牙齿护理 牙
41 眼耳护理 眼 耳
43 保障卡专区 守护卡 月卡 次卡 全年驱虫卡
`
const known = new Map(
  words
    .trim()
    .split('\n')
    .map(line => line.split(' '))
    .map(([id, , ...said]) => [Number(id), said]),
)

const isOf = (spu: Spu, ...ids: number[]) => classPath(spu.classId).some(id => ids.includes(id))
const themes: Record<number, (spu: Spu) => boolean> = {
  37: ({ skus }) => skus[0]!.price < 2000,
  38: spu => isOf(spu, 3002) && spu.skus.some(({ weight }) => weight >= 5000),
  39: spu => isOf(spu, 3075),
  42: spu => isOf(spu, 3001),
  72: spu => isOf(spu, 3003),
}

/** Whether goods carry a tag. A tag without words gets a mixed choice of goods. */
export function hasTag(spu: Spu, tag: number) {
  const theme = themes[tag]
  if (theme) return theme(spu)
  const text = `${spu.name} ${spu.jingle} ${classOf(spu.classId)!.name}`
  const said = known.get(tag)
  return said
    ? said.some(word => text.includes(word))
    : isOf(spu, 3001, 3002, 3003, 3004, 3007) && hash(`${tag} ${spu.id}`) % 9 === 0
}
