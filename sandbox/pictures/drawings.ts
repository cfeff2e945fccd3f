/*
 * Builds pictures as strings of SVG markup that the caller joins and puts inside one svg element.
 * Whatever varies comes from a Chooser made out of the picture's name and handed down through the
 * calls, so nothing here is random or remembered. Later pieces of a string cover earlier ones, so
 * the order of joining is the order of depth. The background also defines the gradient `l` that
 * other drawings fill their glow with, so a drawing with a glow must have that background in the
 * same picture.
 */
import { hash } from '../data/places'

/** Backgrounds in the app's colours, each from light to deep. */
const grounds = [
  ['#ffe7b5', '#ffcf73'],
  ['#d8f4ee', '#a5e1d6'],
  ['#ffdfe2', '#ffb6bd'],
  ['#fff1d6', '#ffdb99'],
  ['#ffe6d3', '#ffc59c'],
  ['#e3ecff', '#bcd0fb'],
] as const

/** Picks one of several options by the picture's name, so that a picture always looks the same and others differ. */
export type Chooser = <T>(options: readonly T[], what: string) => T
/**
 * The key `what` separates the choices within one picture: with six options a hash of 17 gives
 * index 5, while another key gives another hash. Renaming a key, or reordering or lengthening a
 * list of options, changes pictures that already exist. The list must not be empty, since a
 * remainder by zero finds no option.
 */
export const chooserFor =
  (seed: string): Chooser =>
  (options, what) =>
    options[hash(what + seed) % options.length]!

/**
 * Turns the five characters that mean something in markup into numeric references, `&` into
 * `&#38;` for example. It works in a single pass, so the ampersands it adds are not escaped again.
 */
export const escape = (text: string) => text.replace(/[&<>"']/g, letter => `&#${letter.charCodeAt(0)};`)

/**
 * The font names stand in single quotes because the list is placed inside an attribute with double
 * quotes; the same holds for `textFont`.
 */
const emojiFont = "'Noto Color Emoji','Apple Color Emoji','Segoe UI Emoji',sans-serif"
export const textFont = "system-ui,'PingFang SC','Noto Sans CJK SC','Noto Sans SC',sans-serif"

/**
 * `x` and `y` are the centre of the emoji, not its baseline. The picture goes in without `escape`,
 * so pass an emoji and never words taken from a name.
 */
export const emoji = (picture: string, x: number, y: number, size: number) =>
  `<text x="${x}" y="${y}" font-size="${size}" font-family="${emojiFont}" text-anchor="middle" dominant-baseline="central">${picture}</text>`

/**
 * Drawn around its own origin and about 20 units wide, hence `size / 20`. It sets no fill and
 * takes that of the group around it: white on backgrounds, yellow in the logo and the loading
 * sign.
 */
const paw = (x: number, y: number, size: number, turn: number) =>
  `<g transform="translate(${x} ${y}) rotate(${turn}) scale(${size / 20})"><ellipse cy="4" rx="6" ry="5"/><circle cx="-7" cy="-3" r="2.6"/><circle cx="-2.6" cy="-7" r="2.8"/><circle cx="2.6" cy="-7" r="2.8"/><circle cx="7" cy="-3" r="2.6"/></g>`

/** A background with a light and some paw prints. */
export function ground(width: number, height: number, choose: Chooser) {
  // Inside this function `light` is the paler colour and hides the function `light` below.
  const [light, deep] = choose(grounds, 'ground')
  const small = Math.min(width, height)
  // The index is part of each key, so each of the four paws gets a place and a turn of its own.
  // The places are shares of the picture, so 0.08 of a width of 750 is 60. Two paws may still land
  // on the same spot.
  const paws = [0, 1, 2, 3]
    .map(index => {
      const x = choose([0.08, 0.2, 0.8, 0.93, 0.5], `x${index}`) * width
      const y = choose([0.1, 0.22, 0.78, 0.9], `y${index}`) * height
      return paw(x, y, small * 0.09, choose([-30, -12, 15, 34], `turn${index}`))
    })
    .join('')
  // The gradient `g` runs from the top left to the bottom right. `l` isn't used by the background
  // itself; it is there for whatever is drawn on top, so renaming it here would blank the glows
  // elsewhere.
  return `<defs><linearGradient id="g" x2="1" y2="1"><stop stop-color="${light}"/><stop offset="1" stop-color="${deep}"/></linearGradient><radialGradient id="l"><stop stop-color="#fff" stop-opacity=".75"/><stop offset="1" stop-color="#fff" stop-opacity="0"/></radialGradient></defs><rect width="${width}" height="${height}" fill="url(#g)"/><g fill="#fff" opacity=".28">${paws}</g>`
}

/**
 * A white glow that fades out towards its edge. It shows only in a picture that also contains
 * `ground`, which defines `l`.
 */
const light = (x: number, y: number, size: number) => `<circle cx="${x}" cy="${y}" r="${size}" fill="url(#l)"/>`

/** A single thing, as an emoji on a background. */
export function thing(picture: string, width: number, height: number, choose: Chooser) {
  const [x, y, small] = [width / 2, height / 2, Math.min(width, height)]
  // At 400 by 400 the emoji is 200 high around the middle and so ends near 300; the shadow lies at
  // 324, just below it.
  const shadow = `<ellipse cx="${x}" cy="${y + small * 0.31}" rx="${small * 0.24}" ry="${small * 0.035}" fill="#5a3c00" opacity=".13"/>`
  return ground(width, height, choose) + light(x, y, small * 0.42) + shadow + emoji(picture, x, y, small * 0.5)
}

/** The head of an animal, filling the picture as a portrait does. */
export const portrait = (picture: string, size: number, choose: Chooser) =>
  ground(size, size, choose) +
  light(size / 2, size / 2, size * 0.5) +
  emoji(picture, size / 2, size * 0.54, size * 0.66)

/**
 * Pairs of title and subtitle, for banners whose name holds no text.
 */
const slogans = [
  ['科学养宠', '每一天都健康'],
  ['爱它，多一点', '好物限时特惠'],
  ['毛孩子的好日子', '从今天开始'],
  ['陪它慢慢长大', '健康管家在身边'],
]

/**
 * Text on the left, an emoji with a glow on the right. Only the first two words are written, as
 * title and subtitle.
 */
export function banner(picture: string, words: string[], width: number, height: number, choose: Chooser) {
  const [title = '', subtitle = ''] = words.length ? words : choose(slogans, 'slogan')
  // The title may fill about 52% of the width. At 750 by 300 five characters stay at the limit of
  // 60, while ten shrink to 390 / 10 = 39. Titles under four characters are measured as four, so
  // they don't grow huge on a narrow banner.
  const size = Math.min(height * 0.2, (width * 0.52) / Math.max(4, title.length))
  const x = width * 0.07
  const write = (text: string, y: number, high: number, weight: number, opacity: number) =>
    `<text x="${x}" y="${y}" font-family="${textFont}" font-size="${high}" font-weight="${weight}" fill="#4a2f00" opacity="${opacity}">${escape(text)}</text>`
  // The centre of the emoji, measured from the right edge: 750 - min(165, 135) = 615 at 750 by
  // 300. With a size of 174 it starts near 528, clear of a title that ends near 443.
  const right = width - Math.min(width * 0.22, height * 0.45)
  // A title without a subtitle sits lower, closer to the middle. An empty subtitle yields an empty
  // string, which adds nothing to the join.
  return [
    ground(width, height, choose),
    light(right, height / 2, height * 0.52),
    emoji(picture, right, height * 0.52, Math.min(height * 0.58, width * 0.34)),
    write(title, height * (subtitle ? 0.48 : 0.56), size, 700, 1),
    subtitle && write(subtitle, height * 0.48 + size * 1.05, size * 0.56, 400, 0.75),
  ].join('')
}

/** A person from the chest up; doctors wear a coat and a stethoscope. */
export function person(doctor: boolean, words: string[], size: number, choose: Chooser) {
  const knows = (...names: string[]) => names.some(name => words.includes(name))
  // Words are compared whole, so `woman` doesn't count as `man`. A male word wins over a female
  // one, and only a name with neither leaves it to the chooser.
  const man =
    knows('man', 'boy', 'nan', 'male') || (!knows('girl', 'nv', 'woman', 'female') && choose([true, false], 'man'))
  const hair = choose(['#2b211c', '#3c2a20', '#1f1d24', '#5b3d2a'], 'hair')
  const skin = choose(['#ffdcc0', '#f8cfae', '#ffe2cc'], 'skin')
  const shirt = doctor
    ? choose(['#19bdab', '#7fb3e6', '#f2a65a'], 'shirt')
    : choose(['#ffb414', '#fb727a', '#19bdab'], 'shirt')
  // `false` stands twice so that glasses are one option in three.
  const glasses = choose([true, false, false], 'glasses')
  // Goes in before the body and the head, so that it hangs behind them; the fringe comes after the
  // head and lies on the forehead.
  const longHair = `<path d="M122 180q-6-100 78-100t78 100l6 92H116z" fill="${hair}"/>`
  const fringe = man
    ? `<path d="M138 168q-8-78 62-80 72 0 62 80-12-34-42-44-44 8-82 44z" fill="${hair}"/>`
    : `<path d="M136 182q-6-92 64-94 70 2 64 94-10-44-52-62-20 40-76 62z" fill="${hair}"/>`
  const coat = `<path d="M64 400q4-110 92-124l44 60 44-60q88 14 92 124z" fill="#fff"/><path d="M156 276l44 124 44-124 14 6-30 118h-56l-30-118z" fill="#e9eef2"/><path d="M160 284q-14 60 12 74M240 284q14 50-8 66" fill="none" stroke="#56646e" stroke-width="7" stroke-linecap="round"/><circle cx="230" cy="356" r="10" fill="#56646e"/>`
  // From back to front, on a grid of 400 by 400. The coat has to follow the shirt, which shows
  // through its open collar, and the glasses have to follow the eyes.
  const parts = [
    ground(400, 400, choose),
    man ? '' : longHair,
    `<path d="M64 400q4-110 92-124h88q88 14 92 124z" fill="${shirt}"/>`,
    doctor ? coat : '',
    `<path d="M176 232h48v48q-24 26-48 0z" fill="${skin}"/><ellipse cx="200" cy="182" rx="58" ry="68" fill="${skin}"/>`,
    fringe,
    `<g fill="#33261f"><circle cx="178" cy="190" r="6"/><circle cx="222" cy="190" r="6"/></g><path d="M184 220q16 14 32 0" fill="none" stroke="#b5563f" stroke-width="6" stroke-linecap="round"/><g fill="#fb727a" opacity=".25"><circle cx="164" cy="208" r="11"/><circle cx="236" cy="208" r="11"/></g>`,
    glasses
      ? `<g fill="none" stroke="#33261f" stroke-width="4"><circle cx="178" cy="190" r="17"/><circle cx="222" cy="190" r="17"/><path d="M195 188h10"/></g>`
      : '',
  ]
  // The background is inside the scaled group too, which is why it is always asked for at 400. A
  // size of 200 scales everything by 0.5.
  return `<g transform="scale(${size / 400})">${parts.join('')}</g>`
}

/** The front of an animal hospital or shop on a sunny day. */
export function house(words: string[], width: number, height: number, choose: Chooser) {
  const colour = choose(['#ffb414', '#19bdab', '#f58b4c'], 'colour')
  // Cut to 12 characters before escaping; cutting afterwards could split a reference such as
  // `&#38;` in two.
  const sign = escape((words[0] ?? '宠物医院').slice(0, 12))
  const pane = (x: number) =>
    `<rect x="${x}" y="176" width="92" height="82" rx="6" fill="#cfeaf4"/><path d="M${x + 12} 246l38-60h16l-38 60z" fill="#fff" opacity=".6"/>`
  // The foot of the trunk is the origin, so a smaller tree still stands on the pavement at 296.
  const tree = (x: number, size: number) =>
    `<g transform="translate(${x} 296) scale(${size})"><rect x="-5" y="-40" width="10" height="40" fill="#a5764a"/><circle cy="-66" r="36" fill="#8fd0a4"/><circle cx="-20" cy="-46" r="24" fill="#7fc596"/></g>`
  // The larger ratio makes the 600 by 360 scene cover the whole picture. At 800 by 360 it is 1.33,
  // so the scene is 480 high.
  const scale = Math.max(width / 600, height / 360)
  // The scene is centred sideways but stands on the lower edge, so what doesn't fit is lost at the
  // top: 120 in the example of 480 on 360. The sky is drawn outside the scaled group at the
  // picture's real size.
  return `<defs><linearGradient id="s" x2="0" y2="1"><stop stop-color="#cfeefa"/><stop offset="1" stop-color="#fff6e0"/></linearGradient></defs><rect width="${width}" height="${height}" fill="url(#s)"/><g transform="translate(${(width - 600 * scale) / 2} ${height - 360 * scale}) scale(${scale})"><g fill="#fff" opacity=".85"><ellipse cx="96" cy="62" rx="46" ry="16"/><ellipse cx="126" cy="50" rx="30" ry="18"/><ellipse cx="500" cy="48" rx="42" ry="14"/></g>${tree(72, 1)}${tree(546, 0.85)}<rect x="112" y="78" width="376" height="220" rx="10" fill="#fffdf8"/><rect x="98" y="94" width="404" height="58" rx="12" fill="${colour}"/><text x="300" y="124" font-family="${textFont}" font-size="${Math.min(32, 330 / sign.length)}" font-weight="700" fill="#fff" text-anchor="middle" dominant-baseline="central">${sign}</text>${pane(132)}${pane(376)}<rect x="246" y="172" width="108" height="126" rx="6" fill="#b9dfec"/><path d="M300 172v126" stroke="#fff" stroke-width="5"/><circle cx="300" cy="52" r="27" fill="#fff"/><path d="M300 36v32M284 52h32" stroke="${colour}" stroke-width="10" stroke-linecap="round"/><rect y="296" width="600" height="64" fill="#f1dfbd"/>${emoji(choose(['🐕', '🐈', '🐩'], 'guest'), 208, 300, 54)}</g>`
}

/** The app's logo, for names that do not say what to draw. */
export const mark = (x: number, y: number, size: number) => `<g fill="#ffb414">${paw(x, y, size, 0)}</g>`

/** The picture of an empty list: a pale animal in a soft circle, without a background. */
export const empty = (picture: string | undefined, width: number, height: number) =>
  `<ellipse cx="${width / 2}" cy="${height * 0.52}" rx="${height * 0.42}" ry="${height * 0.4}" fill="#fff1d0"/><ellipse cx="${width / 2}" cy="${height * 0.86}" rx="${height * 0.3}" ry="${height * 0.03}" fill="#5a3c00" opacity=".08"/>` +
  (picture ? emoji(picture, width / 2, height * 0.52, height * 0.46) : mark(width / 2, height * 0.53, height * 0.36))

/** A pattern that looks like a code; it holds nothing. */
export function code(size: number, choose: Chooser) {
  const cells = 25
  // A ring of 7 by 7 cells around a core of 3 by 3. The even-odd rule is what leaves the space
  // between them open.
  const corner = (x: number, y: number) =>
    `<path d="M${x} ${y}h7v7h-7zM${x + 1} ${y + 1}v5h5v-5z" fill-rule="evenodd"/><path d="M${x + 2} ${y + 2}h3v3h-3z"/>`
  // Keeps 8 by 8 cells clear in three corners: seven for the mark and one as a gap. So (17, 3)
  // stays empty beside the mark that starts at 18, while (17, 8) may hold a dot.
  const free = (x: number, y: number) => !((x < 8 || x > 16) && y < 8) && !(x < 8 && y > 16)
  let dots = ''
  for (let y = 0; y < cells; y++)
    for (let x = 0; x < cells; x++) if (free(x, y) && choose([true, false], `${x} ${y}`)) dots += `M${x} ${y}h1v1h-1z`
  // A margin of 6% on each side leaves 88% for the 25 cells: at 400 that is 24 of margin and 14.08
  // for a cell.
  return `<rect width="${size}" height="${size}" fill="#fff"/><g transform="translate(${size * 0.06} ${size * 0.06}) scale(${(size * 0.88) / cells})" fill="#0e0e0e"><path d="${dots}"/>${corner(0, 0)}${corner(18, 0)}${corner(0, 18)}</g>`
}

/**
 * The animation turns the outer group about the centre of the picture. The paw's own transform
 * sits on an inner group, so the rotation doesn't replace it.
 */
export const loading = (size: number) =>
  `<g fill="#ffb414"><animateTransform attributeName="transform" type="rotate" from="0 ${size / 2} ${size / 2}" to="360 ${size / 2} ${size / 2}" dur="1.6s" repeatCount="indefinite"/>${paw(size / 2, size / 2, size * 0.5, 0)}</g>`
