/* The dictionary of breeds. The app knows the two turtles by their ids, since it allows them a higher age. */

export const petKinds: Record<number, { name: string; picture: string } | undefined> = {
  1000: { name: '猫', picture: 'cat' },
  1001: { name: '犬', picture: 'dog' },
  1002: { name: '其它', picture: 'rabbit' },
}

/**
 * Leave out short when the full name serves for both. Ids must be unique across kinds, because
 * findBreed searches by id alone.
 */
type Row = [id: number, letter: string, name: string, short?: string]

/**
 * Order matters: popularBreeds takes the first eight rows of a kind, so for 1001 it stops at 1089.
 * A short name is also part of the picture's path, so changing one changes the file that is asked
 * for.
 */
const rows: Record<number, Row[]> = {
  1000: [
    [1002, 'B', '布偶猫'],
    [1003, 'Y', '英国短毛猫', '英短'],
    [1004, 'M', '美国短毛猫', '美短'],
    [1005, 'X', '暹罗猫'],
    [1006, 'J', '加菲猫'],
    [1007, 'M', '缅因猫'],
    [1008, 'Z', '中华田园猫', '田园猫'],
    [1009, 'S', '苏格兰折耳猫', '折耳猫'],
    [1010, 'A', '阿比西尼亚猫', '阿比猫'],
    [1011, 'D', '德文卷毛猫', '德文'],
    [1012, 'J', '金渐层猫', '金渐层'],
    [1013, 'Y', '银渐层猫', '银渐层'],
    [1014, 'S', '斯芬克斯猫', '无毛猫'],
    [1015, 'B', '波斯猫'],
    [1016, 'L', '狸花猫'],
    [1017, 'J', '橘猫'],
    [1018, 'E', '俄罗斯蓝猫', '俄蓝'],
    [1019, 'M', '孟加拉豹猫', '豹猫'],
    [1020, 'N', '挪威森林猫', '挪威森林'],
    [1021, 'Q', '其他猫'],
  ],
  1001: [
    [1082, 'W', '威尔士柯基犬', '柯基'],
    [1083, 'J', '金毛寻回犬', '金毛'],
    [1084, 'L', '拉布拉多寻回犬', '拉布拉多'],
    [1085, 'B', '边境牧羊犬', '边牧'],
    [1086, 'B', '比熊犬'],
    [1087, 'G', '贵宾犬', '泰迪'],
    [1088, 'B', '博美犬'],
    [1089, 'C', '柴犬'],
    [1090, 'H', '哈士奇'],
    [1091, 'S', '萨摩耶犬', '萨摩耶'],
    [1092, 'F', '法国斗牛犬', '法斗'],
    [1093, 'X', '雪纳瑞'],
    [1094, 'Z', '中华田园犬', '田园犬'],
    [1095, 'Y', '约克夏梗'],
    [1096, 'J', '吉娃娃'],
    [1097, 'D', '德国牧羊犬', '德牧'],
    [1098, 'A', '阿拉斯加雪橇犬', '阿拉斯加'],
    [1099, 'M', '马尔济斯犬'],
    [1100, 'L', '腊肠犬'],
    [1101, 'Q', '其他犬'],
  ],
  1002: [
    [3101, 'T', '兔子'],
    [3102, 'C', '仓鼠'],
    [3103, 'L', '龙猫'],
    [3104, 'H', '荷兰猪'],
    [3105, 'Y', '鹦鹉'],
    [1079, 'L', '陆龟'],
    [3113, 'S', '水龟'],
    [3107, 'Q', '其他异宠'],
  ],
}

/**
 * Object.entries gives the keys as text, and Number turns them back so that the strict comparison
 * in popularBreeds matches. Row 1003 keeps its short name 英短, while 1002 has none and repeats 布偶猫.
 */
export const breeds = Object.entries(rows).flatMap(([kind, list]) =>
  list.map(([petDictId, firstLetter, petDictName, petDictShortName = petDictName]) => ({
    petDictId,
    petDictParentId: Number(kind),
    firstLetter,
    petDictName,
    petDictShortName,
  })),
)

/**
 * Gives undefined for an unknown id. The number 1002 is both a kind and a breed; here it finds the
 * breed 布偶猫, so a kind must be looked up in petKinds instead.
 */
export const findBreed = (id: number) => breeds.find(({ petDictId }) => petDictId === id)

/** The most popular breeds of a kind, with their pictures. */
export const popularBreeds = (kind: number) =>
  kind === 1002
    ? []
    : breeds
        .filter(({ petDictParentId }) => petDictParentId === kind)
        .slice(0, 8)
        .map(({ petDictId, petDictShortName }) => ({
          id: petDictId,
          bannerContent: `/breed/avatar-${petKinds[kind]!.picture}-${petDictShortName}.png`,
          bannerText: petDictShortName,
          bannerValue: petDictId,
        }))
