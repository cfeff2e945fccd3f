import { subject } from '../core'
import { emoji, textFont } from '../pictures/drawings'

/* The pictures and videos on the page of a health plan. */

const lives = { childhood: ['幼', '疫苗三针全程'], adult: ['成年', '年度疫苗加强'], elderly: ['老年', '肾脏心脏早筛'] }
const months = ['体外驱虫', '体外驱虫', '体内驱虫']

const sheet = (height: number, drawn: string) =>
  `<svg xmlns="http://www.w3.org/2000/svg" width="630" height="${height}" font-family="${textFont.replaceAll('"', "'")}"><rect width="630" height="${height}" fill="#fff6e0"/>${drawn}</svg>`
const write = (text: string, x: number, y: number, size = 28, colour = '#0e0e0e') =>
  `<text x="${x}" y="${y}" font-size="${size}" fill="${colour}">${text}</text>`

/** What comes with the plan. */
function content(pet: string, life: keyof typeof lives) {
  const [age, care] = lives[life]
  const whom = pet === 'cat' ? '猫' : '犬'
  const rows = [
    ['🪲', '全年驱虫药', '体外12次，体内4次，按月到家'],
    ['💉', care!, '到店即享，免挂号'],
    ['🩺', '基础体检', '血常规、粪检等九项'],
    ['💬', '在线问诊', '不限次数，执业兽医解答'],
  ]
  const lines = rows.map(([picture, name, note], index) => {
    const y = 150 + index * 110
    return emoji(picture!, 70, y, 52) + write(name!, 130, y - 8, 30) + write(note!, 130, y + 32, 24, '#5b5b5b')
  })
  return sheet(550, write(`${age}${whom}的一年`, 36, 70, 36) + lines.join(''))
}

/** What comes when. */
function calendar() {
  const cells = Array.from({ length: 12 }, (_, index) => {
    const [x, y] = [24 + (index % 4) * 148, 24 + Math.floor(index / 4) * 128]
    const box = `<rect x="${x}" y="${y}" width="136" height="112" rx="16" fill="#fff"/>`
    return box + write(`${index + 1}月`, x + 20, y + 46, 28) + write(months[index % 3]!, x + 20, y + 86, 22, '#7c5a1e')
  })
  return sheet(408, cells.join(''))
}

const pictures = ['cat', 'dog'].flatMap(pet =>
  (Object.keys(lives) as (keyof typeof lives)[]).flatMap(life =>
    ['', '-import'].flatMap(mark => [
      [`GET /tavro/pet/${pet}-${life}${mark}.png`, content(pet, life)] as const,
      [`GET /tavro/pet/${pet}-${life}${mark}-menu.png`, calendar()] as const,
    ]),
  ),
)

const videos: Record<string, string[]> = {
  VI00002: ['幼犬第一次驱虫怎么做', '疫苗之间要注意什么'],
  VI00003: ['成年犬一年要做哪些检查', '看懂狗粮配料表'],
  VI00004: ['老年犬的关节护理'],
  VI00005: ['幼猫到家第一周', '猫三联什么时候打'],
  VI00006: ['室内猫也要驱虫吗', '猫咪体检看哪几项'],
  VI00007: ['老年猫多喝水的办法'],
}

export default subject({
  ...Object.fromEntries(
    pictures.map(([name, drawn]) => [
      name,
      ({ file }: { file(text: string, type: string): unknown }) => file(drawn, 'image/svg+xml'),
    ]),
  ),

  'POST /scrm-mini-api/wepage/getList': ({ body }) => {
    const { groupCode = '' } = (body.criteria ?? {}) as { groupCode?: string }
    const result = (videos[groupCode] ?? []).map((name, index) => ({
      name,
      url: `/sandbox-video/${groupCode}-${index}.mp4`,
      poster: `/sandbox-picture/story/${groupCode < 'VI00005' ? 'dog' : 'cat'}-${groupCode}${index}.png`,
    }))
    return { result, total: result.length }
  },
})
