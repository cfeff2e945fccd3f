import { categories } from './records'

/* Product names that are suggested while the user types. */

const coreVaccines = [
  '喜贝多犬用六联疫苗',
  '英特威猫三联疫苗',
  '默沙东宠必威幼犬保二联疫苗',
  '硕腾猫妙三多三联疫苗',
  '硕腾犬卫佳8 5CV-L六联疫苗',
  '默沙东宠必威犬优免康四联疫苗',
  '硕腾犬卫佳5四联疫苗',
  '勃林格梅里亚优乐康犬六联疫苗',
]

const rabiesVaccines = [
  '希利斯狂犬疫苗（PV/BHK-21株）1ml',
  '和元犬用福犬国产狂犬疫苗',
  '贝倍旺狂犬病灭活疫苗（PV/BHK-21株）1ml',
  '国产狂犬疫苗1ml',
  '维克狂必根狂犬疫苗（VP12珠）',
  '硕腾瑞比克狂犬疫苗',
  '默沙东宠必威锐必威狂犬疫苗',
  '勃林格梅里亚瑞贝康狂犬疫苗',
]

const coreAntibodyTests = [
  '万博虫媒五联抗体试剂盒',
  '容晖猫艾滋病抗体（FIV-Ab）快速检测试纸',
  '迅灵犬钩端螺旋体抗体检测试板（胶体金法）',
  '万博CAV(ICH)/CPV/CDV/LEPTO/TOXO-Ab',
  'Ansmart猫弓形虫',
  '德诺CAV/CDV/CPV-Ag',
  '翊辉FPV-Ab',
  '万孚犬传染性肝炎抗体',
  '德诺ICH（CAV）-Ab',
  '万博CAV(ICH)/CPV/CDV-Ab',
  '栢惠CDV Ab',
  '栢惠CPV Ab',
  '基灵CAV(ICH)/CPV/CDV-Ab',
  '万博FPLV（FPV）/FHV/FCV-Ab',
  '基灵FPV/FHV/FCV-Ab',
  '万孚CDV Ab',
  '万孚FCV Ab',
  '万孚FHV Ab',
  '万孚CPV Ab',
  '万孚FPLV Ab',
  '海卫特FHV/FCV/FPV Ab',
  'InBios利什曼原虫抗体',
  '德诺FHV IgG-Ab',
  '德诺猫FCV IgG',
  '容晖CDV Ab',
  '百奥旋毛虫病',
  '瑞必诊CPV Ab',
  '德诺FPV Ab',
  '拜奥高FCoV Ab',
  '安捷FCoV-Ab',
  '安捷ICH/CAV-Ab',
  '容晖CPV-Ab',
  '安捷FCoV Ab',
  '勤邦CPV Ab',
  '勤邦CDV Ab',
  '林特CDV Ab',
  '林特CPV Ab',
  '朝云帆FCV-Ab',
  '朝云帆FHV Ab',
  '朝云帆FPV Ab',
  '安捷FPV-Ab',
  '安捷FCV-Ab',
  '安捷FHV Ab',
  '朝云帆CPV Ab',
  '安捷CDV Ab',
  '安捷CPV Ab',
  '安捷CDV IgG-Ab',
  '瑞必诊CDV Ab',
  '雷森CPV Ab',
  '安捷CCV Ab',
  '拜奥高FIPV-Ab',
  '安捷猫艾滋病和猫白血病',
  '钩端螺旋体',
  '德诺CPV Ab',
  '德诺CDV Ab',
  '安捷CPV-Ab',
  '安捷CDV -Ab',
  '拜奥高CPV/CDV/CAV(ICH)-Ab',
  '拜奥高FCV/FPV/FHV-Ab',
]

const rabiesAntibodyTests = [
  '优选猫狂犬抗体（RV-Ab）ELISAKit',
  '优选犬狂犬抗体（RV-Ab）ELISAKit',
  '林特狂犬抗体',
  '容晖狂犬病毒抗体',
  '金标狂犬抗体',
  '佩特安狂犬病抗体',
  '西诺锐普狂犬病抗体',
]

const dewormers = [
  '福来恩',
  '超可信',
  '博来恩',
  '犬心保',
  '尼可信',
  '大宠爱',
  '欣宠克',
  '妙宠爱',
  '爱沃克',
  '拜宠清',
  '拜宠爽',
  '索来多',
  '旺滴静',
  '海乐妙',
  '海乐旺',
  '贝卫多',
  '蒂凯慈',
  '雷米高',
  '恩倍多',
  '汉宠净',
  '可立奥',
  '汉宠欣',
  '海乐宠',
]

const lists = [coreVaccines, rabiesVaccines, coreAntibodyTests, rabiesAntibodyTests]

/** The names for a kind of record, and among vaccines for their category, that hold a text in any letter case. */
export function productNames(kind: 'vaccine' | 'repellent', category: unknown, text = '') {
  const place = categories.findIndex(({ id }) => id === String(category))
  const list = kind === 'repellent' ? dewormers : (lists[place] ?? [])
  return list.filter(name => name.toLowerCase().includes(text.toLowerCase()))
}
