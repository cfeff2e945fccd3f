import type { Pet } from '@/store/types'
import { type ProjectType, type Species, speciesOf, type StageType, stageAt } from './stages'

/* What cats and dogs need at each stage of their life, and the goods that go with it. */

export interface Advice {
  title: string
  text: string
}

export interface StageCare {
  /** what to look after at which age */
  detailsList: Advice[]
  /** by topic; the first one is the overview */
  noteList: Advice[]
}

const focus = (age: string, text: string): Advice => ({ title: `${age} 健康关注`, text })
const note = (title: string, text: string): Advice => ({ title, text })

export const careByStage: Record<Species, Record<StageType, StageCare>> = {
  dog: {
    childhood: {
      detailsList: [
        focus('3-12周', '社会化的黄金期。让它多见人、多听声音、多踩不同的地面，每次短一点、开心一点。'),
        focus('6-8周', '母源抗体开始下降，可以打第一针核心疫苗。接种前先体检，确认没有发热和腹泻。'),
        focus('1-2月', '断奶换粮。新粮每天增加一成，七到十天换完；大便变软就退回上一步。'),
        focus('1-4月', '每月做一次体内驱虫，按体重用药。粪便里看见虫体时，请拍照带给医生。'),
        focus('3月', '完成第三针核心疫苗，并接种狂犬疫苗。最后一针两周后再去人多狗多的地方。'),
        focus('3-5月', '开始换牙。准备软硬适中的磨牙玩具，不要给骨头；乳牙不掉请看医生。'),
        focus('6月', '母犬可能第一次发情。和医生商量绝育的时间，大型犬可以晚一些。'),
      ],
      noteList: [
        note('概述', '这个阶段长得快、好奇心强，抵抗力却还弱。把疫苗、驱虫和营养做扎实，就为一生打好了底子。'),
        note(
          '体检',
          '到家一周内做第一次体检，之后每次接种前都量体温、称体重、听心肺。\n重点查寄生虫、心脏杂音和脐疝。',
        ),
        note('驱虫', '体内驱虫每月一次，直到六个月大。\n体外驱虫从八周龄开始，每月一次，冬天也不要停。'),
        note('绝育', '小型犬建议六到十二个月，大型犬等骨骼发育得差不多再做。\n术前禁食八小时，术后戴好头套。'),
        note('疫苗', '六到八周龄打第一针，每隔三到四周一针，直到十六周龄以后。\n狂犬疫苗满三个月接种，每年一次。'),
        note('口腔', '从摸嘴唇开始，让它习惯手指和指套牙刷。换牙期每周看一次牙龈。'),
        note('行为', '睡醒、吃完、玩过之后带去固定的地方上厕所，做对了马上奖励，做错了不责骂。'),
      ],
    },
    young: {
      detailsList: [
        focus('7月到成年', '骨骼还在长，避免反复跳跃和长时间爬楼梯。换成犬粮的时间看体型。'),
        focus('1岁开始', '每年一次全面体检，补打核心疫苗和狂犬疫苗，也可以先查抗体。'),
        focus('1-2岁', '性格定型的时候。继续训练和社交，精力不足以释放会变成拆家。'),
        focus('5-6岁', '代谢慢慢变慢。每月称一次体重，能轻松摸到肋骨才算标准。'),
      ],
      noteList: [
        note('概述', '身体最好的几年。规律的运动、口腔护理和每年一次体检，能让这段时间更长。'),
        note('体检', '每年一次，包括血常规、生化、粪便和心肺听诊。\n短鼻犬种多看呼吸，大型犬多看髋关节。'),
        note('驱虫', '体内驱虫每三个月一次，体外驱虫每月一次。\n常去草地的，回家先摸耳后、腋下和脚趾缝。'),
        note('疫苗', '狂犬疫苗每年一次。核心疫苗按抗体检测的结果补打。'),
        note('口腔', '最好每天刷牙，至少每周三次。口臭、牙龈红肿是牙周病的信号。'),
        note('饮水', '每公斤体重每天约五十毫升。突然喝得很多或很少，都要去看医生。'),
        note('行为', '每天至少一小时的散步和游戏。独处前先运动，留下能慢慢吃的玩具。'),
      ],
    },
    adult: {
      detailsList: [focus('7岁', '开始走向老年。体检增加到半年一次，加查甲状腺、血压和尿液，留意起身变慢和眼睛发白。')],
      noteList: [
        note('概述', '看起来还年轻，器官已经开始变老。早一点发现，就多一点办法。'),
        note('体检', '每半年一次，在常规项目外加做腹部超声、胸片和尿检。'),
        note('驱虫', '频率不变：体内每三个月，体外每月。有慢性病的，用药前先问医生。'),
        note('疫苗', '狂犬疫苗照常。身体不好时先治病，推迟几周并不耽误。'),
        note('口腔', '每年做一次专业洁牙，术前评估麻醉风险。掉牙、流口水请尽快就诊。'),
        note('行为', '散步次数不变，每次短一些。地板打滑的地方铺上垫子。'),
      ],
    },
    old: {
      detailsList: [
        focus('10岁', '每三到六个月复查一次。关注肿块、喝水量、夜里踱步和认不出路，这些都可以治疗或缓解。'),
      ],
      noteList: [
        note('概述', '陪它慢下来。舒适、少痛、吃得下、睡得好，比任何指标都重要。'),
        note('体检', '每三到六个月一次，重点是心脏、肾脏、关节和肿瘤。\n把平时的咳嗽和走路姿势录下来给医生看。'),
        note('驱虫', '继续按时驱虫，选择对肝肾负担小的产品。'),
        note('疫苗', '由医生按体况决定，不必勉强。'),
        note('口腔', '牙口不好就把粮泡软。刷牙换成软毛或湿纱布。'),
        note('行为', '用斜坡代替楼梯，床垫厚一点，水碗多放几处。'),
      ],
    },
  },
  cat: {
    childhood: {
      detailsList: [
        focus('2-3周', '睁眼、学走路。保持温暖，没有猫妈妈的要每三小时喂一次奶。'),
        focus('3-7周', '社会化的关键期。每天温柔地抱一会儿，让它熟悉人的手、声音和气味。'),
        focus('6-8周', '断奶并开始驱虫。八周龄可以打第一针猫三联。'),
        focus('3-6月', '换牙、补齐疫苗。准备猫抓板和逗猫棒，不要用手陪它打架。'),
        focus('6-12月', '性成熟。第一次发情之前绝育，乳腺肿瘤的风险最低。'),
      ],
      noteList: [
        note('概述', '长得最快、也最容易生病的时候。营养、疫苗、驱虫，一样都不能少。'),
        note('体检', '到家一周内查一次猫瘟、猫鼻支、猫白血病和寄生虫。\n之后每次接种前称体重、量体温。'),
        note('驱虫', '体内驱虫每月一次，半岁后改成每三个月。\n不出门的猫也需要体外驱虫。'),
        note('疫苗', '猫三联从八周龄开始打三针，每针隔三到四周。\n满三个月接种狂犬疫苗。'),
        note('口腔', '用手指蘸一点肉汤，轻轻擦它的牙龈，为以后刷牙做准备。'),
      ],
    },
    young: {
      detailsList: [
        focus('1-2岁', '换成成猫粮，每年体检一次。绝育后热量需要下降两成左右，量好每天的饭。'),
        focus('6岁', '开始每年查肾功能和尿比重。鼓励喝水，多放几只碗，或者用饮水机。'),
      ],
      noteList: [
        note('概述', '猫很会隐藏不舒服。吃多少、喝多少、猫砂盆里有几团，是最好的健康日记。'),
        note('体检', '每年一次，包括血常规、生化、尿检和口腔检查。'),
        note('驱虫', '体内驱虫每三个月一次，体外驱虫每月一次。'),
        note('疫苗', '完成基础免疫后，每年查一次抗体，不够再补。'),
        note('口腔', '每周至少刷牙三次。吃一口就跑开、流口水，多半是牙疼。'),
      ],
    },
    adult: {
      detailsList: [focus('7岁', '体检改成半年一次，加查血压、甲状腺和肾脏。体重一个月内下降一成，要马上就诊。')],
      noteList: [
        note('概述', '中年的猫变得安静，这不全是性格。跳不高、不爱梳毛，可能是关节在疼。'),
        note('体检', '每半年一次，重点是肾脏、心脏、甲状腺和血糖。'),
        note('驱虫', '频率不变。有慢性病的，用药前先问医生。'),
        note('疫苗', '按抗体检测的结果决定。'),
        note('口腔', '每年做一次专业洁牙。牙龈发红、口臭请尽快检查。'),
      ],
    },
    old: {
      detailsList: [focus('10岁', '每三到六个月复查一次。夜里大叫、乱尿、喝水变多，都不是“老了就这样”。')],
      noteList: [
        note('概述', '给它低一点的猫砂盆、暖一点的窝和慢一点的日子。'),
        note('体检', '每三到六个月一次，重点是肾病、甲亢、高血压和肿瘤。'),
        note('驱虫', '继续按时驱虫，选择温和的产品。'),
        note('疫苗', '由医生按体况决定，不必勉强。'),
        note('口腔', '把湿粮加温到手温，更香也更好咬。'),
      ],
    },
  },
}

const speciesTags: Record<Species, number> = { dog: 830, cat: 839 }
const projectTags: Record<ProjectType, number> = {
  mouth: 863,
  repellent: 836,
  vaccine: 845,
  physical: 854,
  sterilization: 827,
}
const stageTags: Record<StageType, number> = { childhood: 837, young: 846, adult: 855, old: 855 }
const ANY_STAGE = 966

const physicalGoods: Record<StageType, string> = {
  childhood: '1093912001',
  young: '1043814003',
  adult: '1043814003',
  old: '1043840004',
}
const repellents: Record<Species, string> = {
  dog: '1053291001,1053291002,1053291003',
  cat: '1053290001,1053290002,1053294001',
}

function goodsIds(project: ProjectType, species: Species, stage: StageType) {
  switch (project) {
    case 'mouth':
      return '1039370001'
    case 'repellent':
      return repellents[species]
    case 'vaccine':
      return species === 'cat' ? '1039350001' : `105277${stage === 'childhood' ? 7 : 6}001,1039350001`
    case 'physical':
      return physicalGoods[stage]
    case 'sterilization':
      return ''
  }
}

/** The query for goods that suit a pet and a kind of care: some by their ids, others by their tags. */
export function careGoods(project: ProjectType, pet: Partial<Pet>) {
  const species = speciesOf(pet)
  const stage = stageAt(pet.petBirthday)?.type ?? 'childhood'
  const tags = [stageTags[stage], ANY_STAGE].map(tag => [speciesTags[species], projectTags[project], tag].join('-'))
  return { ids: goodsIds(project, species, stage), tagGroup: tags.join(',') }
}

/** The advice for a pet; nothing where its age is not known. */
export function stageCareOf(pet: Partial<Pet>) {
  const stage = stageAt(pet.petBirthday)
  return stage && { stage, ...careByStage[speciesOf(pet)][stage.type] }
}
