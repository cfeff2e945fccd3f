/*
 * Turns the words of a picture's name into SVG shapes on a canvas of 400 by 400. The first word
 * picks one of the line drawings, the second may pick a toy that is shown as an emoji, and a word
 * anywhere among them may set the colour. The drawings are templates: they hold the placeholders
 * `c` and `d` where a colour belongs, and `paint` receives the template together with the one
 * colour that was found. A name that fits neither table gives undefined instead of a picture, so
 * the caller has to be ready for that. The tables are constants, and nothing is kept between
 * calls.
 */
import { type Chooser, emoji, ground } from './drawings'
import { paint } from './packs'

/* Toys, bowls, beds, leads and clothes: things without a pack, in a colour (`c`) and its shade (`d`). */
const wares: Record<string, string> = {
  wand: `<path d="M96 322L250 120" stroke="#c99a62" stroke-width="12" stroke-linecap="round"/><path d="M250 120q36-40 58 0t-14 62" fill="none" stroke="#8a8176" stroke-width="4"/><path d="M294 176q-46 26-36 92 40-20 44-60 18 24 10 64 34-44-2-94z" fill="c"/><path d="M294 178l-24 80M296 180l12 80" stroke="d" stroke-width="4"/>`,
  scratch: `<path d="M70 214q130-50 260 0l-30 86q-100 34-200 0z" fill="#d9a766"/><ellipse cx="200" cy="212" rx="130" ry="40" fill="#f0cd96"/><g fill="none" stroke="#b98445" stroke-width="5"><path d="M106 206q94-30 188 0M112 220q88-26 176 0M128 234q72-20 144 0"/></g>`,
  gadget: `<rect x="122" y="104" width="156" height="214" rx="48" fill="#fffdf8"/><rect x="122" y="234" width="156" height="84" rx="40" fill="c"/><circle cx="200" cy="172" r="36" fill="d"/><circle cx="200" cy="172" r="18" fill="#fff" opacity=".85"/><circle cx="200" cy="276" r="9" fill="#fff"/>`,
  tower: `<ellipse cx="200" cy="296" rx="116" ry="34" fill="d"/><ellipse cx="200" cy="282" rx="116" ry="34" fill="c"/><ellipse cx="200" cy="236" rx="92" ry="28" fill="d"/><ellipse cx="200" cy="222" rx="92" ry="28" fill="c"/><ellipse cx="200" cy="178" rx="68" ry="22" fill="d"/><ellipse cx="200" cy="164" rx="68" ry="22" fill="c"/><circle cx="262" cy="214" r="18" fill="#fb727a"/><circle cx="128" cy="270" r="18" fill="#ffd35c"/><circle cx="200" cy="136" r="22" fill="#fffdf8"/>`,
  mat: `<rect x="76" y="118" width="248" height="196" rx="24" fill="c"/><g fill="d"><path d="M100 150q26 30 52 0v34q-26 26-52 0zM174 150q26 30 52 0v34q-26 26-52 0zM248 150q26 30 52 0v34q-26 26-52 0z"/><path d="M100 222q26 30 52 0v34q-26 26-52 0zM174 222q26 30 52 0v34q-26 26-52 0zM248 222q26 30 52 0v34q-26 26-52 0z"/></g><g fill="#fff" opacity=".6"><circle cx="126" cy="290" r="6"/><circle cx="200" cy="290" r="6"/><circle cx="274" cy="290" r="6"/></g>`,
  brush: `<rect x="176" y="196" width="48" height="136" rx="22" fill="c"/><rect x="112" y="92" width="176" height="116" rx="34" fill="c"/><rect x="128" y="108" width="144" height="84" rx="22" fill="#fffdf8"/><g fill="d">${[0, 1, 2, 3, 4].map(at => `<circle cx="${152 + at * 24}" cy="132" r="5"/><circle cx="${152 + at * 24}" cy="152" r="5"/><circle cx="${152 + at * 24}" cy="172" r="5"/>`).join('')}</g>`,
  clipper: `<g fill="none" stroke-linecap="round" stroke-width="18"><path d="M178 210L250 86" stroke="#aeb8bf"/><path d="M222 210L150 86" stroke="#cfd7dc"/></g><circle cx="200" cy="190" r="12" fill="#7f8a92"/><g fill="none" stroke-width="20"><ellipse cx="158" cy="272" rx="34" ry="48" stroke="c" transform="rotate(18 158 272)"/><ellipse cx="242" cy="272" rx="34" ry="48" stroke="c" transform="rotate(-18 242 272)"/></g>`,
  towel: `<path d="M104 132q96-36 192 0v168q-96 34-192 0z" fill="c"/><path d="M104 170q96-36 192 0M104 262q96 34 192 0" fill="none" stroke="#fff" stroke-width="8" opacity=".7"/><path d="M104 132q96 36 192 0-96-36-192 0z" fill="d"/>`,
  basin: `<path d="M78 180q0-70 122-70t122 70v12H78z" fill="#fffdf8"/><path d="M70 190h260l-20 116q-4 18-24 18H114q-20 0-24-18z" fill="c"/><ellipse cx="200" cy="190" rx="130" ry="30" fill="d"/><ellipse cx="200" cy="196" rx="108" ry="20" fill="#e9dcc3"/>`,
  scoop: `<rect x="182" y="64" width="36" height="124" rx="16" fill="c"/><path d="M120 180h160l-14 122q-66 34-132 0z" fill="d"/><g fill="#fffdf8" opacity=".85">${[0, 1, 2, 3].map(at => `<rect x="${150 + at * 28}" y="206" width="12" height="84" rx="6"/>`).join('')}</g>`,
  backpack: `<path d="M112 168q0-84 88-84t88 84v138q0 24-24 24H136q-24 0-24-24z" fill="c"/><circle cx="200" cy="206" r="62" fill="#dff2f7"/><circle cx="200" cy="206" r="62" fill="none" stroke="d" stroke-width="10"/><path d="M172 88q0-26 28-26t28 26" fill="none" stroke="d" stroke-width="12"/><rect x="146" y="284" width="108" height="30" rx="10" fill="d"/>`,
  crate: `<rect x="84" y="140" width="232" height="176" rx="24" fill="c"/><path d="M84 176q0-36 34-36h164q34 0 34 36z" fill="d"/><rect x="122" y="184" width="156" height="112" rx="10" fill="#4b4238"/><g stroke="#e9e3d8" stroke-width="7"><path d="M148 184v112M174 184v112M200 184v112M226 184v112M252 184v112M122 240h156"/></g><path d="M166 140v-18q0-10 10-10h48q10 0 10 10v18" fill="none" stroke="d" stroke-width="12"/>`,
  leash: `<path d="M120 118q90-40 130 34t-40 104-70-34 80-40 84 60-26 78" fill="none" stroke="c" stroke-width="17" stroke-linecap="round"/><path d="M120 118q90-40 130 34" fill="none" stroke="#fff" stroke-width="4" stroke-dasharray="10 10" opacity=".8"/><rect x="90" y="92" width="52" height="44" rx="14" fill="d"/><circle cx="272" cy="326" r="13" fill="none" stroke="#9aa4ab" stroke-width="8"/>`,
  harness: `<path d="M112 116q88 62 176 0l26 72q-40 30-48 118H134q-8-88-48-118z" fill="c"/><path d="M152 132q48 26 96 0l8 46q-56 28-112 0z" fill="#fffdf8" opacity=".5"/><path d="M100 214h200" stroke="#fff" stroke-width="10" opacity=".8"/><rect x="176" y="254" width="48" height="30" rx="8" fill="d"/>`,
  flask: `<rect x="152" y="150" width="96" height="180" rx="26" fill="#e5f5fa"/><path d="M152 220h96v84q0 26-26 26h-44q-26 0-26-26z" fill="#a9dced"/><path d="M138 92h124l-12 66H150z" fill="c"/><rect x="152" y="72" width="96" height="24" rx="12" fill="d"/>`,
  bed: `<ellipse cx="200" cy="262" rx="138" ry="62" fill="d"/><path d="M62 244q-4-86 138-86t138 86q0 58-138 58T62 244z" fill="c"/><ellipse cx="200" cy="238" rx="100" ry="42" fill="#fff7e8"/><g fill="#f3dcb4"><circle cx="160" cy="236" r="5"/><circle cx="200" cy="246" r="5"/><circle cx="240" cy="236" r="5"/></g>`,
  bowl: `<path d="M76 206h248l-34 104q-90 26-180 0z" fill="c"/><ellipse cx="200" cy="206" rx="124" ry="34" fill="d"/><ellipse cx="200" cy="204" rx="100" ry="24" fill="#8a5a34"/><g fill="#b67a48"><circle cx="150" cy="200" r="13"/><circle cx="180" cy="190" r="13"/><circle cx="214" cy="194" r="13"/><circle cx="246" cy="202" r="13"/><circle cx="198" cy="208" r="13"/></g>`,
  tree: `<rect x="86" y="304" width="228" height="22" rx="8" fill="#c99a62"/><rect x="180" y="76" width="30" height="230" fill="#e3c59a"/><g stroke="#c9a674" stroke-width="4"><path d="M180 120h30M180 140h30M180 200h30M180 220h30M180 262h30"/></g><rect x="96" y="160" width="112" height="18" rx="8" fill="c"/><rect x="200" y="228" width="100" height="18" rx="8" fill="c"/><path d="M140 66h112l-10 40q-46 16-92 0z" fill="d"/>`,
  scarf: `<path d="M96 118q104 40 208 0l-12 40q-92 40-184 0z" fill="d"/><path d="M112 156q88 36 176 0l-88 150z" fill="c"/><circle cx="200" cy="214" r="25" fill="#ffd35c"/>`,
  fence: `<g fill="none" stroke="c" stroke-width="10" stroke-linejoin="round"><path d="M64 142l68-30v180l-68 34zM132 112h136v180H132zM268 112l68 30v184l-68-34z"/></g><g stroke="d" stroke-width="6"><path d="M88 132v182M110 122v182M158 112v180M184 112v180M210 112v180M236 112v180M292 122v182M314 132v182"/></g>`,
  wear: `<path d="M130 92q70 34 140 0l64 52-32 48-28-16v140q-74 22-148 0V176l-28 16-32-48z" fill="c"/><path d="M152 100q48 40 96 0l8 10q-56 48-112 0z" fill="d"/><path d="M126 262h148v22H126z" fill="#fff" opacity=".5"/>`,
  cone: `<path d="M84 122h232l-66 176q-50 18-100 0z" fill="c"/><ellipse cx="200" cy="122" rx="116" ry="34" fill="d"/><ellipse cx="200" cy="130" rx="84" ry="20" fill="#fff7e8"/><path d="M150 298q50 18 100 0v16q-50 18-100 0z" fill="d"/>`,
  plant: `<path d="M132 220h136l-18 96q-50 18-100 0z" fill="c"/><rect x="122" y="202" width="156" height="30" rx="10" fill="d"/><g fill="none" stroke="#5fae5b" stroke-width="10" stroke-linecap="round"><path d="M200 204q-4-70-40-106M200 204q6-80 46-100M186 204q-20-50-56-58M216 204q22-50 56-52M200 204V84"/></g>`,
}

/** What a toy is; the other pictures of toys show the same. */
const toys: Record<string, string> = { ball: '🥎', rope: '🪢', disc: '🥏', chicken: '🐔', fish: '🐠', carrot: '🥕' }

/**
 * The colours to choose from when no word of the name is a colour. Both this list and `named` hold
 * a single value for each ware, because the shade is not stored beside it: a drawing that needs
 * two tones gets the second through its `d` placeholder.
 */
const colours = ['#f2b84b', '#f08a7a', '#63b8a8', '#7fa8dc', '#b59add', '#8fc07a', '#e79ab4']
/**
 * Colours that a name can ask for. The keys are compared with whole words, so they must be in
 * lower case and free of separators, or a split name will not meet them. Words such as forest,
 * ocean and rainbow work like the plain ones and give one flat colour, not a pattern. A new key
 * needs no other change, but it also takes effect when the word stands first or second in a name.
 */
const named: Record<string, string> = {
  red: '#e0524d',
  yellow: '#f6c445',
  blue: '#6a9fd8',
  green: '#86be84',
  pink: '#f0a3b6',
  orange: '#f39a48',
  grey: '#a7aeb4',
  white: '#efe7d8',
  black: '#4c4a4e',
  forest: '#7fae72',
  ocean: '#5fa8cc',
  rainbow: '#f08a7a',
}

/**
 * Draws the ware that the words name, or returns undefined if they name none. The position of the
 * first two words matters, while the colour may stand anywhere: bed, blue gives the bed in
 * #6a9fd8, and toy, ball gives the ball, since toy has no drawing and ball is found as the second
 * word. The words are looked up as they come, so they must be in lower case already.
 */
export function ware(words: string[], choose: Chooser) {
  // The empty defaults keep both lookups valid for a name with one word or none; neither table has
  // an empty key, so a missing word finds nothing.
  const [kind = '', detail = ''] = words
  // Looks at the second word alone: a name that consists of just ball finds no toy here and, as
  // there is no drawing called ball either, ends in undefined.
  const toy = toys[detail]
  const drawing = wares[kind]
  // One of the two is enough to go on. After this line a missing drawing implies that there is a
  // toy, which is what the `toy!` further down relies on.
  if (!drawing && !toy) return undefined
  // The first colour in the order of the words wins, so bed, blue, red is blue. Words that are no
  // colour map to undefined and are passed over by `find(Boolean)`. For bed alone nothing remains,
  // and `choose` picks from the list.
  const colour = words.map(word => named[word]).find(Boolean) ?? choose(colours, 'ware')
  // SVG paints in document order, so the order of the parts is their depth: ground, then the round
  // glow and the flat shadow, then the ware on top. The glow refers to a gradient with the id `l`,
  // which the finished picture has to define. A drawing goes before a toy: wand, fish shows the
  // wand. An emoji is placed around the same centre as the glow, 200 and 206, and takes no colour.
  return [
    ground(400, 400, choose),
    `<circle cx="200" cy="206" r="158" fill="url(#l)"/><ellipse cx="200" cy="332" rx="118" ry="12" fill="#5a3c00" opacity=".13"/>`,
    drawing ? paint(drawing, colour) : emoji(toy!, 200, 206, 200),
  ].join('')
}
