import { type ProjectType, type Species, speciesOf } from '@/domain/pet/stages'
import type { Pet } from '@/store/types'
import { filePath } from '@/utils/images/hosts'

interface Scenario {
  title: string
  /** category of its films */
  videoTypeId: number | ''
  /** index of its services in the mall's category */
  mallId: number
  /** class of its services */
  gcId: number | ''
  video: string
  colour: string
  tips: string[]
  /** the records that belong to it */
  record?: ProjectType
}

interface ScenarioData extends Pick<Scenario, 'title' | 'videoTypeId' | 'mallId' | 'colour' | 'record'> {
  gcIds: Record<Species, number>
  /** end of the file name of the film */
  film: string
  tips: Record<Species, string[]>
}

const scenarios: Record<string, ScenarioData | undefined> = {
  vaccines: {
    title: '疫苗',
    videoTypeId: 119,
    mallId: 2,
    gcIds: { cat: 1157, dog: 1044 },
    film: 'vaccine',
    colour: '#d9efff',
    record: 'vaccine',
    tips: {
      cat: [
        '幼猫八周龄打第一针猫三联，之后每隔三到四周一针，共三针。',
        '满三个月接种狂犬疫苗，每年一次。',
        '不出门的猫也要打：病毒会跟着鞋底和衣服回家。',
        '接种要在身体健康的时候，发热、腹泻、没精神都先看医生。',
        '打完针留在医院观察半小时，一周内不洗澡、不换粮。',
      ],
      dog: [
        '幼犬六到八周龄打第一针，每隔三到四周一针，直到十六周龄以后。',
        '狂犬疫苗满三个月接种，每年一次，接种证明是养犬登记要带的材料。',
        '最后一针打完再等两周，才能去人多狗多的地方。',
        '接种要在身体健康的时候，发热、腹泻、没精神都先看医生。',
        '若出现脸肿、呕吐或站不稳，请立刻返回医院。',
      ],
    },
  },
  deworm: {
    title: '驱虫',
    videoTypeId: 131,
    mallId: 3,
    gcIds: { cat: 1045, dog: 1046 },
    film: 'parasite',
    colour: '#dbfdf9',
    record: 'repellent',
    tips: {
      cat: [
        '体内驱虫：幼猫每月一次，半岁以后每三个月一次。',
        '体外驱虫：每月一次，冬天也不要停。',
        '按体重用药。狗用的药里有些成分对猫是剧毒，千万不要混用。',
        '滴剂滴在后颈舔不到的地方，用药前后两天不洗澡。',
        '药片蘸一点营养膏，推到舌根，再喂一小口水，就不容易吐出来。',
      ],
      dog: [
        '体内驱虫：幼犬每月一次，半岁以后每三个月一次。',
        '体外驱虫：每月一次，常去草地的一定要按时。',
        '散步回家先摸耳后、腋下和脚趾缝，发现蜱虫不要直接拔。',
        '心丝虫靠蚊子传播，从第一只蚊子出现开始用药。',
        '粪便里看见白色米粒或面条样虫体，请拍照带给医生。',
      ],
    },
  },
  sterilization: {
    title: '绝育',
    videoTypeId: 127,
    mallId: 1,
    gcIds: { cat: 1152, dog: 1154 },
    film: 'sterilization',
    colour: '#fff2da',
    tips: {
      cat: [
        '母猫在第一次发情之前，也就是五到六个月绝育，乳腺肿瘤的风险最低。',
        '公猫绝育后大多不再喷尿，习惯养成越久越难改。',
        '术前八小时禁食、四小时禁水，做血常规和生化。',
        '术后穿恢复服，伤口保持干燥，七到十天拆线。',
        '热量需要会下降两成左右，换绝育粮或减少喂食。',
      ],
      dog: [
        '小型犬六到十二个月绝育，大型犬等骨骼发育得差不多再做。',
        '母犬绝育能避免子宫蓄脓，公犬能减少前列腺和睾丸疾病。',
        '术前八小时禁食、四小时禁水，做血常规和生化。',
        '术后戴好头套，前两天胃口差一点是正常的。',
        '先量零食，再量饭，最后加十分钟散步，就不会长胖。',
      ],
    },
  },
}
const unknown: Scenario = {
  title: '',
  videoTypeId: '',
  mallId: 868,
  gcId: '',
  video: '',
  colour: 'transparent',
  tips: [],
}

/** The content of the page for a kind of care; exotic pets get that for dogs. */
export function getPageInfo(pet: Partial<Pet>, type = ''): Scenario {
  const scenario = Object.hasOwn(scenarios, type) ? scenarios[type] : undefined
  if (!scenario) return unknown
  const { gcIds, film, tips, ...common } = scenario
  const species = speciesOf(pet)
  return {
    ...common,
    gcId: gcIds[species],
    video: `${filePath}/tavro/video/threespecial/${species}${film}.mp4`,
    tips: tips[species],
  }
}
