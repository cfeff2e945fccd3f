/* Services, bought in the mall and done in a hospital or shop of the group. */
export const services = `
1152 猫咪绝育
2501 Tavro 公猫绝育套餐 | 含术前检查、呼吸麻醉与术后恢复服 | 399 | ticket surgery
2502 Tavro 母猫绝育套餐 | 微创小切口，含三天术后复查 | 699 | ticket surgery
1154 狗狗绝育
2503 Tavro 公犬绝育套餐 | 含血常规与心电监护 | 体重 10kg以下=599 10至25kg=799 25kg以上=999 | ticket surgery
2504 Tavro 母犬绝育套餐 | 术前影像检查，全程麻醉监护 | 体重 10kg以下=999 10至25kg=1299 25kg以上=1599 | ticket surgery
1172 术前检查
2505 Tavro 绝育术前检查 | 血常规生化十项，评估麻醉风险 | 158 | ticket lab
1157 猫咪疫苗
2506 Tavro 猫三联疫苗首免套餐 | 三针全程，含体温检查与接种记录 | 规格 单针=98 三针=268 | ticket vaccine
2507 Tavro 猫咪狂犬疫苗 | 含接种证明 | 60 | ticket vaccine
1044 狗狗疫苗
2508 Tavro 犬四联疫苗首免套餐 | 幼犬三针全程，含体格检查 | 规格 单针=88 三针=238 | ticket vaccine
2509 Tavro 犬用狂犬疫苗 | 办证接种一次办好 | 60 | ticket vaccine
1173 抗体检测
2510 Tavro 疫苗抗体检测 | 十分钟出结果，知道该不该补针 | 128 | ticket lab
1045 猫咪到店驱虫
2511 Tavro 猫咪内外驱虫服务 | 称重给药，医生帮你喂 | 99 | ticket deworm
2512 Tavro 猫咪全年驱虫卡 | 十二次体外四次体内，全年安心 | 699 | ticket deworm
1046 狗狗到店驱虫
2513 Tavro 狗狗内外驱虫服务 | 称重给药，含粪便镜检 | 体重 10kg以下=119 10kg以上=159 | ticket deworm
2514 Tavro 狗狗全年驱虫卡 | 每月提醒，到店即享 | 799 | ticket deworm
1171 粪便检查
2515 Tavro 粪便寄生虫检查 | 软便先查一查 | 49 | ticket lab
1048 猫咪体检
2516 Tavro 猫咪基础体检 | 体格检查、血常规、粪检共九项 | 198 | ticket checkup
2517 Tavro 老年猫深度体检 | 加查肾脏早筛、心脏超声、血压 | 899 | ticket checkup
1047 狗狗体检
2518 Tavro 狗狗基础体检 | 体格检查、血常规、粪检共九项 | 198 | ticket checkup
2519 Tavro 老年犬深度体检 | 加查心脏超声、骨关节影像 | 999 | ticket checkup
1170 新宠体检
2520 Tavro 新宠到家体检 | 猫瘟犬瘟快速检测，七天安心期 | 129 | ticket checkup
2521 Tavro 口腔检查 | 牙结石分级与洁牙建议 | 39 | ticket tooth
1183 洗澡次卡
2522 Tavro 洗澡十次卡 | 全城门店通用，两年有效 | 体重 5kg以下=680 5至10kg=880 10至25kg=1280 | ticket bath
1210 体检年卡
2523 Tavro 全年健康守护卡 | 两次体检、一次洁牙、十二次驱虫 | 1299 | ticket vip
2541 Tavro 猫咪健康订阅计划 | 一年份驱虫药按月到家，疫苗体检到店即享 | 阶段 幼猫=599 成年猫=699 老年猫=899 | ticket vip
2542 Tavro 狗狗健康订阅计划 | 一年份驱虫药按月到家，疫苗体检到店即享 | 阶段 幼犬=699 成年犬=799 老年犬=999 | ticket vip
2543 Tavro 家庭医生服务 | 专属医生随问随答，含健康评估与就诊绿色通道 | 时长 季度=9.9 年度=599 | ticket doctor
1207 护理权益卡
2524 Tavro 基础护理月卡 | 剪指甲、清耳道、挤肛门腺不限次 | 99 | ticket vip
1148 洗浴
2525 Tavro 猫咪洗澡 | 独立猫区，一猫一消毒 | 毛型 短毛=99 长毛=139 | ticket bath
2526 Tavro 小型犬洗澡 | 含吹干、剪指甲、清耳道 | 体重 5kg以下=69 5至10kg=89 | ticket bath
2527 Tavro 中大型犬洗澡 | 大水量风箱，吹透底绒 | 体重 10至25kg=139 25kg以上=199 | ticket bath
1150 造型修剪
2528 Tavro 泰迪比熊造型修剪 | 含洗澡，造型前先沟通 | 体重 5kg以下=199 5至10kg=249 | ticket grooming
2529 Tavro 猫咪剃毛 | 夏日清凉，资深美容师操作 | 229 | ticket grooming
1163 功能洗浴
2530 Tavro 除菌药浴 | 皮肤瘙痒真菌护理，医生先看后洗 | 159 | ticket bath
2531 Tavro 去浮毛洗护 | 换季一次，家里少一半毛 | 169 | ticket bath
1149 SPA
2532 Tavro 牛奶精油SPA | 干毛救星，摸起来像绸缎 | 199 | ticket spa
2533 Tavro 死海泥SPA | 深层清洁毛囊，敏感肌可用 | 239 | ticket spa
1158 洁牙
2534 Tavro 超声波洁牙 | 麻醉监护下去除牙结石与抛光 | 体重 10kg以下=499 10kg以上=699 | ticket tooth
2535 Tavro 无麻醉刷牙护理 | 到店刷牙，附家庭护理指导 | 59 | ticket tooth
1162 美毛护肤
2536 Tavro 染色造型 | 植物染剂，只染尾巴和耳朵 | 268 | ticket grooming
2537 Tavro 护肤焕毛套餐 | 精华浸泡加蒸汽，断毛少一半 | 218 | ticket spa
1191 宠物医保
2601 安心保 宠物医疗保险基础版 | 年保额一万，报销六成 | 269 | ticket insurance
2602 安心保 宠物医疗保险升级版 | 年保额三万，报销八成，含先天性疾病 | 599 | ticket insurance
2599 安心保 宠物意外险 | 意外就诊报销八成，随体检服务赠送 | 30天=15 | ticket insurance
`
