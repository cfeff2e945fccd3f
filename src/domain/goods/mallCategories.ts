/*
 * Holds the fixed tree of mall categories and finds the category for given class ids. The tree is
 * built once, when the module loads: `category` turns compact rows into records and picks the
 * micro-page modules of the current environment. `categoryOf` then searches that tree in the order
 * in which it is written. Class ids are the same in all environments, while module ids differ.
 */
import { envConfig, type EnvironmentKind } from '@/config/env'
import { filePath } from '@/utils/images/hosts'

/* The categories of the mall, and the classes of goods that each one holds. */

export interface SubCategory {
  name: string
  img: string
  /** ids of classes, joined by commas: for cats, for dogs, or for both */
  catId?: string
  dogId?: string
  categoryId?: string
}
export interface Category {
  id: string
  name: string
  /** micro-page modules at the top of its page and under the sort bar */
  wepage: { first: string; second: string }
  /** the first one stands for the whole category */
  subList: SubCategory[]
}

/**
 * The place in the row decides the meaning, so a column that is skipped before a filled one needs
 * an empty text, as in `'', '', '1148'` for a class in `categoryId`.
 */
type Row = [name: string, img: string, catId?: string, dogId?: string, categoryId?: string]

function category(id: string, name: string, modules: Record<EnvironmentKind, [string, string]>, rows: Row[]): Category {
  // The environment is read while `CATEGORY_MAP` is being built, so a later change of it has no
  // effect on the modules.
  const [first, second] = modules[envConfig.VUE_APP_NODE_ENV]
  // Columns that a row leaves out become undefined; the first row of a category has no class ids
  // at all.
  const subList = rows.map(([name, img, catId, dogId, categoryId]) => ({
    name,
    img: `${filePath}/tavro/mall/category/${img}.png`,
    catId,
    dogId,
    categoryId,
  }))
  return { id, name, wepage: { first, second }, subList }
}

/**
 * Shared by `cure` and `bath`, so a change here affects both pages. `satisfies` requires a pair
 * for each environment and keeps the pairs typed as tuples, which `category` expects.
 */
const careModules = {
  development: ['237', '264'],
  stage: ['156', '172'],
  production: ['3198', '3199'],
} satisfies Record<EnvironmentKind, [string, string]>

/**
 * The order of the entries counts for `categoryOf`: if two categories held the same class, the
 * earlier one would be found.
 */
export const CATEGORY_MAP = {
  health: category(
    '1',
    '营养保健',
    { development: ['235', '262'], stage: ['154', '170'], production: ['3190', '3191'] },
    [
      ['全部商品', 'healthcare_all'],
      ['美毛化毛', 'healthcare_meimaohuamao', '1118', '1083'],
      ['补钙健骨', 'healthcare_bugai', '1119', '1084'],
      ['肠胃调理', 'healthcare_changwei', '1120', '1085'],
      ['综合营养', 'healthcare_zhonheyingyang', '1121', '1086'],
      ['猫狗通用', 'healthcare_maogou', '1181', '1180'],
    ],
  ),
  rice: category(
    '2',
    '健康主粮',
    { development: ['233', '260'], stage: ['152', '168'], production: ['3192', '3193'] },
    [
      ['全部商品', 'all_recommend'],
      ['进口粮', 'mian_food_jinkou', '1110', '1075'],
      ['国产粮', 'mian_food_guochang', '1111', '1076'],
      ['处方粮', 'mian_food_chufang', '1112', '1077'],
      ['冻干粮', 'mian_food_donggan', '1113', '1078'],
    ],
  ),
  snacks: category(
    '3',
    '馋嘴零食',
    { development: ['234', '261'], stage: ['153', '169'], production: ['3194', '3195'] },
    [
      ['全部商品', 'snacks_all'],
      ['罐头湿粮', 'snacks_guantoushiliang', '1114', '1079'],
      ['肉类零食', 'snacks_rouleilingshi', '1115', '1080'],
      ['猫草薄荷', 'snacks_maobohe', '1116'],
      ['休闲零食', 'snacks_xiuxianlingshi', '1117'],
      ['磨牙洁齿', 'snacks_moyajiechi', '', '1081'],
      ['奶酪饼干', 'snacks_nailaobingan', '', '1082'],
    ],
  ),
  medicine: category(
    '4',
    '内外驱虫/必备药品',
    { development: ['236', '263'], stage: ['155', '171'], production: ['3196', '3197'] },
    [
      ['全部商品', 'medical_care_all'],
      ['内外驱虫', 'medical_care_quchon', '1124', '1089'],
      ['皮肤治疗', 'medical_care_skin', '1122', '1087'],
      ['常备药品', 'medical_care_normal', '1125', '1090'],
      ['综合护理', 'medical_care_huli', '1123', '1088'],
      ['猫狗通用', 'medical_care_maogou', '1177', '1176'],
    ],
  ),
  cure: category('5', '看病治病', careModules, [
    ['全部商品', 'cure_all'],
    ['绝育手术', 'cure_jueyu', '1152,1172', '1154,1172'],
    ['疫苗注射', 'cure_yimioa', '1157,1173', '1044,1173'],
    ['驱虫防疫', 'cure_quchon', '1045,1171', '1046,1171'],
    ['体检检查', 'cure_tijian', '1048,1170', '1047,1170'],
    ['权益卡', 'cure_quanyi', '', '', '1183,1210,1207'],
  ]),
  bath: category('6', '洗澡美容', careModules, [
    ['全部商品', 'cosmetology_all'],
    ['洗浴', 'cosmetology_xiyu', '', '', '1148'],
    ['造型修剪', 'cosmetology_zaoxing', '', '', '1150'],
    ['功能洗浴', 'cosmetology_gongnengxiyu', '', '', '1163'],
    ['SPA', 'cosmetology_spa', '', '', '1149'],
    ['洁牙', 'cosmetology_jieya', '', '', '1158'],
    ['美毛护肤', 'cosmetology_meimao', '', '', '1162'],
  ]),
  daily: category(
    '7',
    '生活用品',
    { development: ['238', '265'], stage: ['157', '173'], production: ['3200', '3201'] },
    [
      ['全部商品', 'daily_all'],
      ['孩子玩具', 'daily_toy', '1139,1140,1141,1214', '1104,1105,1106,1107,1108,1109'],
      ['洗澡梳毛', 'daily_xizao', '1142,1143,1144,1178', '1101,1102,1103,1179'],
      ['口腔清洁', 'daily_kouqiang', '1174', '1175'],
      ['猫砂排便', 'daily_maosha', '1131,1132,1133,1134,1135,1136,1137,1138,1161', '1093'],
      ['户外出行', 'daily_huwai', '1128', '1096,1097,1098,1099,1100'],
      ['其它用品', 'daily_qita', '1126,1127,1129,1130', '1091,1092,1094,1095'],
    ],
  ),
}

/** The category that holds one of these classes. */
export function categoryOf(...classIds: unknown[]): Category | undefined {
  // Empty ids must go: a row without classes splits into empty texts below, so an empty wanted id
  // would match the first row of `health`. Numbers become texts because the ids in the tree are
  // texts.
  const wanted = new Set(classIds.filter(Boolean).map(String))
  // Joining and splitting again gives single ids, whichever columns they come from: `'', '',
  // '1148'` becomes two empty texts and 1148. Whole ids are compared, so 115 does not match 1152.
  // The result is undefined if nothing matches or no id was given.
  return Object.values(CATEGORY_MAP).find(({ subList }) =>
    subList.some(({ catId, dogId, categoryId }) =>
      [catId, dogId, categoryId]
        .join(',')
        .split(',')
        .some(id => wanted.has(id)),
    ),
  )
}
