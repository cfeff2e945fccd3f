export type PetKind = 'cat' | 'dog' | 'both'

/** A class of the mall, on the first, second or third level; only those of the third hold goods. */
export interface GoodsClass {
  id: number
  name: string
  /** 0 on the first level */
  parent: number
  deep: 1 | 2 | 3
  pet: PetKind
  /** bought here, done in a hospital */
  service: boolean
}

/* A third-level class stands behind its group with the pet that it is for: 猫 cats, 狗 dogs, 通 both. */
const goodsTree = `
3002 健康主粮
  3021 进口粮 猫1110 狗1075
  3022 国产粮 猫1111 狗1076
  3023 处方粮 猫1112 狗1077
  3024 冻干粮 猫1113 狗1078
3003 馋嘴零食
  3031 罐头湿粮 猫1114 狗1079
  3032 肉类零食 猫1115 狗1080
  3033 猫草薄荷 猫1116
  3034 休闲零食 猫1117
  3035 磨牙洁齿 狗1081
  3036 奶酪饼干 狗1082
3001 营养保健
  3011 美毛化毛 猫1118 狗1083
  3012 补钙健骨 猫1119 狗1084
  3013 肠胃调理 猫1120 狗1085
  3014 综合营养 猫1121 狗1086
  3015 猫狗通用 猫1181 狗1180
3004 驱虫药品
  3041 内外驱虫 猫1124 狗1089
  3042 皮肤治疗 猫1122 狗1087
  3043 常备药品 猫1125 狗1090
  3044 综合护理 猫1123 狗1088
  3045 猫狗通用 猫1177 狗1176
3007 生活用品
  3071 孩子玩具 猫1139 猫1140 猫1141 猫1214 狗1104 狗1105 狗1106 狗1107 狗1108 狗1109
  3072 洗澡梳毛 猫1142 猫1143 猫1144 猫1178 狗1101 狗1102 狗1103 狗1179
  3073 口腔清洁 猫1174 狗1175
  3074 猫砂排便 猫1131 猫1132 猫1133 猫1134 猫1135 猫1136 猫1137 猫1138 猫1161 狗1093
  3075 户外出行 猫1128 狗1096 狗1097 狗1098 狗1099 狗1100
  3076 其它用品 猫1126 猫1127 猫1129 猫1130 狗1091 狗1092 狗1094 狗1095
`
const serviceTree = `
3005 看病治病
  3051 绝育手术 猫1152 狗1154 通1172
  3052 疫苗注射 猫1157 狗1044 通1173
  3053 驱虫防疫 猫1045 狗1046 通1171
  3054 体检检查 猫1048 狗1047 通1170
  3055 权益卡 通1183 通1210 通1207
3006 洗澡美容
  3061 洗浴 通1148
  3062 造型修剪 通1150
  3063 功能洗浴 通1163
  3064 SPA 通1149
  3065 洁牙 通1158
  3066 美毛护肤 通1162
3008 保险与会员
  3081 宠物医保 通1191
  3082 会员卡 通1192
  3083 开卡礼包 通1193
`

const pets: Record<string, PetKind> = { 猫: 'cat', 狗: 'dog', 通: 'both' }

function readTree(text: string, service: boolean) {
  const found: GoodsClass[] = []
  let top = 0
  for (const line of text.trim().split('\n')) {
    const [id = '', name = '', ...leaves] = line.trim().split(' ')
    const parent = line.startsWith(' ') ? top : 0
    if (!parent) top = Number(id)
    found.push({ id: Number(id), name, parent, deep: parent ? 2 : 1, pet: 'both', service })
    for (const leaf of leaves)
      found.push({ id: Number(leaf.slice(1)), name, parent: Number(id), deep: 3, pet: pets[leaf[0]!]!, service })
  }
  return found
}

export const goodsClasses = [...readTree(goodsTree, false), ...readTree(serviceTree, true)]

const byId = new Map(goodsClasses.map(item => [item.id, item]))
export const classOf = (id: number) => byId.get(id)
export const childrenOf = (id: number) => goodsClasses.filter(({ parent }) => parent === id)

/** The class itself, its group and its top class, which a goods belongs to all at once. */
export function classPath(id: number): [number, number, number] {
  const group = byId.get(id)?.parent ?? 0
  return [byId.get(group)?.parent ?? 0, group, id]
}
