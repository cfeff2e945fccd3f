/*
 * Draws goods in a pack with a printed label, or their selling points in large letters, on a
 * picture of 400 by 400. The first word picks a shape, whose placeholder colours are replaced by a
 * brand colour and its shade; the label's rectangle then sets the place and size of the brand,
 * name and emoji. Contents and animals come from small tables of words, and words missing there
 * are simply not drawn.
 */
import { hash } from '../data/places'
import { type Chooser, emoji, escape, ground, textFont } from './drawings'

/*
 * Goods as they stand on a shelf: bags, tins, boxes and bottles with a printed label. The first word of a picture's
 * name is the kind of pack; the others name its contents, the animal that it is for and the text of the label.
 */
interface Pack {
  /** drawn in the colour of the brand (`c`), darker (`d`) where it is in the shade */
  body: string
  /** where the label sits: left, top, width, height */
  label: [number, number, number, number]
  /** letters on the pack itself instead of a white label */
  bare?: true
}

/**
 * A pale strip that looks like reflected light. It is laid over the body, so it suits any brand
 * colour.
 */
const shine = (path: string) => `<path d="${path}" fill="#fff" opacity=".22"/>`

/**
 * The key is the word that asks for the pack. `paint` replaces only a whole attribute value of
 * `"c"` or `"d"`, so the letter c inside path data is left alone, and a new body must write its
 * colours exactly so. Bodies end near 330, where `pack` puts the shadow. In `stick` the bars fan
 * out around a point below the picture; the odd turns -7 and 7 get the plain colour, the even ones
 * the darker.
 */
const packs: Record<string, Pack> = {
  bag: {
    body: `<path d="M112 62q88-12 176 0l10 266q-98 18-196 0z" fill="c"/><path d="M112 62q88-12 176 0l1 20q-89-12-178 0z" fill="d"/>${shine('M126 84l-8 236 26 3 4-240z')}`,
    label: [130, 108, 140, 150],
  },
  sack: {
    body: `<path d="M92 106q108-18 216 0l8 216q-116 20-232 0z" fill="c"/><path d="M92 106q108-18 216 0v16q-108-16-216 0z" fill="d"/><rect x="164" y="74" width="72" height="34" rx="14" fill="none" stroke="d" stroke-width="10"/>${shine('M108 126l-8 190 30 4 4-196z')}`,
    label: [124, 146, 152, 132],
  },
  pouch: {
    body: `<path d="M120 78h160l12 236q-92 20-184 0z" fill="c"/><path d="M120 78h160l1 34H119z" fill="d"/><circle cx="200" cy="95" r="8" fill="#fff" opacity=".8"/>${shine('M134 116l-8 196 22 3 4-199z')}`,
    label: [138, 132, 124, 138],
  },
  jar: {
    body: `<rect x="116" y="112" width="168" height="216" rx="26" fill="c"/><rect x="108" y="76" width="184" height="48" rx="12" fill="d"/>${shine('M132 132h18v180h-18z')}`,
    label: [116, 152, 168, 132],
  },
  tub: {
    body: `<rect x="96" y="130" width="208" height="192" rx="22" fill="c"/><rect x="88" y="98" width="224" height="44" rx="14" fill="d"/>${shine('M112 150h18v156h-18z')}`,
    label: [96, 166, 208, 118],
  },
  can: {
    body: `<path d="M94 128v164q106 56 212 0V128z" fill="c"/><ellipse cx="200" cy="128" rx="106" ry="34" fill="#e4e7ea"/><ellipse cx="200" cy="126" rx="88" ry="25" fill="#f6f8f9"/><ellipse cx="200" cy="114" rx="17" ry="8" fill="none" stroke="#b7bec4" stroke-width="5"/>${shine('M108 160v138l20 9V166z')}`,
    label: [122, 172, 156, 118],
  },
  cup: {
    body: `<path d="M92 148h216l-26 160q-82 26-164 0z" fill="c"/><path d="M82 128h236v24H82z" fill="#e4e7ea"/><path d="M318 128l22-14v24l-22 14z" fill="#cfd5d9"/>${shine('M112 156l20 150 18 4-18-154z')}`,
    label: [126, 166, 148, 116],
  },
  stick: {
    body: [-20, -7, 7, 20]
      .map(
        turn =>
          `<g transform="rotate(${turn} 200 420)"><rect x="180" y="66" width="42" height="262" rx="6" fill="${turn % 2 ? 'c' : 'd'}"/><path d="M180 92h42M180 302h42" stroke="#fff" stroke-width="3" opacity=".6"/></g>`,
      )
      .join(''),
    label: [118, 176, 164, 106],
  },
  tube: {
    body: `<path d="M118 70h164l-28 222H146z" fill="c"/><path d="M118 70h164l-2 18H120z" fill="d"/><rect x="152" y="292" width="96" height="42" rx="8" fill="d"/>${shine('M134 92l22 196h16L152 92z')}`,
    label: [150, 108, 100, 150],
    bare: true,
  },
  bottle: {
    body: `<path d="M124 150q0-34 42-40h68q42 6 42 40v158q0 20-20 20H144q-20 0-20-20z" fill="c"/><rect x="168" y="66" width="64" height="46" rx="8" fill="d"/>${shine('M138 152h16v160h-16z')}`,
    label: [124, 168, 152, 122],
  },
  pump: {
    body: `<path d="M126 168q0-30 40-36h68q40 6 40 36v142q0 18-18 18H144q-18 0-18-18z" fill="c"/><rect x="172" y="104" width="56" height="30" rx="6" fill="d"/><path d="M193 104V74h-40q-14 0-16 14" fill="none" stroke="d" stroke-width="14" stroke-linecap="round"/>${shine('M140 172h16v142h-16z')}`,
    label: [126, 180, 148, 114],
  },
  spray: {
    body: `<path d="M134 178q2-28 40-44h52q38 16 40 44v132q0 18-18 18h-96q-18 0-18-18z" fill="c"/><path d="M176 136V84h-34V62h92q18 0 18 22l-18 8v44z" fill="d"/><path d="M170 96q-6 20-18 26" fill="none" stroke="d" stroke-width="10" stroke-linecap="round"/>${shine('M148 182h14v132h-14z')}`,
    label: [134, 188, 132, 106],
  },
  dropper: {
    body: `<path d="M138 196q0-24 34-32h56q34 8 34 32v112q0 20-20 20h-84q-20 0-20-20z" fill="c"/><rect x="172" y="128" width="56" height="38" rx="6" fill="d"/><path d="M184 128V92q0-22 16-22t16 22v36z" fill="#fff"/>${shine('M150 200h14v112h-14z')}`,
    label: [138, 200, 124, 94],
  },
  box: {
    body: `<path d="M264 94l46 26v188l-46 22z" fill="d"/><path d="M100 94h164v236H100z" fill="c"/><path d="M100 94l44-20h166l-46 20z" fill="c"/><path d="M100 94l44-20h166v46l-46-26z" fill="#fff" opacity=".35"/>${shine('M100 94h18v236h-18z')}`,
    label: [118, 122, 128, 156],
  },
  kit: {
    body: `<rect x="82" y="128" width="236" height="190" rx="28" fill="c"/><path d="M156 128V104q0-18 18-18h52q18 0 18 18v24" fill="none" stroke="d" stroke-width="14"/>${shine('M100 148h18v150h-18z')}`,
    label: [110, 156, 180, 132],
  },
  gift: {
    body: `<rect x="92" y="170" width="216" height="154" rx="10" fill="c"/><rect x="80" y="132" width="240" height="52" rx="10" fill="d"/><path d="M188 132h24v192h-24z" fill="#fff" opacity=".75"/><path d="M200 132q-70 2-62-38 14-30 62 38 48-68 62-38 8 40-62 38z" fill="none" stroke="#fff" stroke-width="12"/>`,
    label: [108, 196, 184, 118],
  },
  ticket: {
    body: `<path d="M64 112q0-16 16-16h240q16 0 16 16v64a24 24 0 0 0 0 48v64q0 16-16 16H80q-16 0-16-16v-64a24 24 0 0 0 0-48z" fill="#fff"/><path d="M64 112q0-16 16-16h240q16 0 16 16v18H64z" fill="c"/><path d="M96 224h208" stroke="c" stroke-width="3" stroke-dasharray="8 8" opacity=".6"/>`,
    label: [84, 138, 232, 164],
    bare: true,
  },
  card: {
    body: `<rect x="56" y="108" width="288" height="182" rx="20" fill="#3b3127"/><path d="M56 220q150 30 288-70v120q0 20-20 20H76q-20 0-20-20z" fill="#f3cf8f" opacity=".3"/>`,
    label: [78, 126, 244, 146],
    bare: true,
  },
}

/** Things in a pack, by the words that name them. */
const contents = new Map(
  `salmon 🐟 fish 🐟 chicken 🍗 beef 🥩 lamb 🍖 duck 🦆 rabbit 🐇 milk 🥛 cheese 🧀 pumpkin 🎃 berry 🫐 leaf 🌿 tea 🍵
  malt 🌾 bone 🦴 gut 🌱 heart 💗 shield 🛡️ pill 💊 medicine 💊 eye 👁️ ear 👂 paw 🐾 tooth 🦷 flower 🌸 bean 🫘 stone 🪨
  ice 💎 wood 🪵 pad 💧 green ♻️ surgery 🩺 lab 🔬 vaccine 💉 deworm 🪲 checkup 📋 bath 🛁 grooming ✂️ spa 🫧 vip 👑
  insurance ☂️ walk 🎒`
    .match(/\w+ \S+/g)!
    .map(pair => pair.split(' ') as [string, string]),
)
/**
 * The first of these words in a name decides the animal.
 */
const friends: Record<string, string> = { cat: '🐱', dog: '🐶', both: '🐾' }

/**
 * Centred on `x` and `y` in both directions, so callers pass the middle of a line. The text is
 * escaped here and must arrive plain.
 */
const write = (text: string, x: number, y: number, size: number, colour: string, weight = 700) =>
  `<text x="${x}" y="${y}" font-family="${textFont}" font-size="${size}" font-weight="${weight}" fill="${colour}" text-anchor="middle" dominant-baseline="central">${escape(text)}</text>`

/** A name around a height, on two lines where one would be small. */
function lettering(text: string, x: number, y: number, width: number, largest: number, colour: string) {
  // Splits when a character would get less than 22 units. On a bag the line is 128.8 wide: five
  // characters get 25.8 each and stay together, six get 21.5 and become three and three. With an
  // odd count the first line takes the extra one, as `slice` drops the fraction. An empty name
  // stays a single empty line.
  const lines =
    width / text.length >= 22 ? [text] : [text.slice(0, (text.length + 1) / 2), text.slice((text.length + 1) / 2)]
  // The first line is never the shorter one, so a size that suits it suits the second as well.
  const size = Math.min(largest, width / lines[0]!.length)
  // Lines spread evenly around `y`: a single one sits on it, two sit 0.575 of the size above and
  // below.
  return lines
    .map((line, index) => write(line, x, y + (index - (lines.length - 1) / 2) * size * 1.15, size, colour))
    .join('')
}

/** Puts colours in place of `c` and `d`. */
export const paint = (drawing: string, colour: string) =>
  drawing.replace(/"([cd])"/g, (_, tone) => `"${tone === 'c' ? colour : shade(colour)}"`)
/**
 * Takes each channel down to 80%: `#f2a33a` becomes `#c2822e`, as 242, 163 and 58 turn into 194,
 * 130 and 46. It reads pairs of digits, so the colour must have six; the padding keeps a channel
 * below 16 at two digits.
 */
const shade = (colour: string) =>
  '#' +
  colour
    .match(/\w\w/g)!
    .map(part =>
      Math.round(parseInt(part, 16) * 0.8)
        .toString(16)
        .padStart(2, '0'),
    )
    .join('')

/**
 * Written with six digits because `shade` needs them. Adding or moving a colour repaints existing
 * goods, since the index is a hash modulo the length.
 */
const brandColours = '#f2a33a #e9685f #2fa797 #4b8fd0 #8a6fc4 #d98a4e #5aa66a #e07fa0 #3d6f8e #c9595f'.split(' ')

/**
 * Gives undefined for an unknown pack, which tells the caller to try another kind of drawing.
 */
export function pack(words: string[], written: string[], choose: Chooser) {
  const [kind = '', content = ''] = words
  const known = packs[kind]
  if (!known) return undefined
  // Two or more written words are brand and name, and the rest is ignored. A single one is the
  // name under the default brand; with none the name stays empty.
  const [brand = '', name = ''] = written.length > 1 ? written : ['Tavro宠物', written[0]]
  // Taken from the brand and not from the picture's name, so that all goods of a brand match.
  // Tickets and gifts go by their contents instead.
  const colour = brandColours[hash(kind === 'ticket' || kind === 'gift' ? content : brand) % brandColours.length]!
  const [x, y, width, height] = known.label
  const middle = x + width / 2
  // Letters must stand out from what is under them: gold on the dark card, white on the coloured
  // tube, brown on white labels and on the ticket, whose body is white.
  const ink = { card: '#f3cf8f', tube: '#fff' }[kind] ?? '#3a2a18'
  // Holds none, one or two emoji, the animal first. The contents are looked up by the second word
  // only, so `bag salmon cat` gives a cat and a fish, while `bag cat` gives just the cat.
  const pictures = [friends[words.find(word => word in friends) ?? ''], contents.get(content)].filter(Boolean)
  const size = height * (known.bare ? 0.4 : 0.3)
  // Background, shadow, pack, label, then print, each on top of the last. The print sits at 12%,
  // 41% and 80% of the label's height: on a bag, whose label starts at 108 and is 150 high, at
  // 126, 169.5 and 228. Two emoji of 45 stand about 26 to the left and right of the middle.
  return [
    ground(400, 400, choose),
    `<ellipse cx="200" cy="332" rx="118" ry="13" fill="#5a3c00" opacity=".16"/>`,
    paint(known.body, colour),
    known.bare ? '' : `<rect x="${x}" y="${y}" width="${width}" height="${height}" rx="12" fill="#fffdf6"/>`,
    write(brand, middle, y + height * 0.12, height * 0.11, known.bare ? ink : colour, 600),
    lettering(name, middle, y + height * 0.41, width * 0.92, height * 0.18, ink),
    ...pictures.map((picture, index) =>
      emoji(picture!, middle + (index - (pictures.length - 1) / 2) * size * 1.15, y + height * 0.8, size),
    ),
  ].join('')
}

/** The selling points of goods in large letters, with their contents. */
export function praise(words: string[], lines: string[], choose: Chooser) {
  // The caller has already taken off the word `praise`, so the contents are again the second word,
  // as in `pack`. Unknown contents get a festive sign.
  const content = contents.get(words[1] ?? '') ?? choose(['🎉', '✨', '💛'], 'content')
  // At most two lines, at heights 76 and 124. The first is 36 large until 350 / length is less,
  // which happens from ten characters on: 350 / 10 = 35. The glow uses the gradient that `ground`
  // defines, and without a named animal the paws stand in.
  return [
    ground(400, 400, choose),
    `<circle cx="200" cy="276" r="112" fill="url(#l)"/>`,
    ...lines
      .slice(0, 2)
      .map((line, index) => write(line, 200, 76 + index * 48, Math.min(index ? 25 : 36, 350 / line.length), '#4a2f00')),
    emoji(content, 156, 276, 120),
    emoji(friends[words.find(word => word in friends) ?? 'both']!, 264, 282, 104),
  ].join('')
}
