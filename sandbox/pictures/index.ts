/*
 * Answers a request for a picture by drawing it from its path alone. The file name is split into
 * words; these select either a small sign or a kind of picture, which is drawn at the size in the
 * name or at its usual one and wrapped in an svg element. The video is read once, when the module
 * loads, from a path relative to the working directory, so importing fails if it isn't there.
 */
import { readFileSync } from 'node:fs'
import type { Reply } from '../core/services'
import * as drawings from './drawings'
import { iconFor } from './icons'
import { pack, praise } from './packs'
import { room, story } from './scenes'
import { ware } from './wares'
import { emojiFor, wordsOf, writtenWords } from './words'

const isVideo = /\.(mp4|webm|mov)$/i
/** Cat and dog meet, eight seconds long. */
const video = readFileSync('sandbox/pictures/video.webm')
const isPicture = /\.(png|jpe?g|gif|webp|svg)$/i

/**
 * These words make a picture a `person`, and they also turn an avatar into a human instead of an
 * animal.
 */
const people = ['girl', 'boy', 'man', 'woman', 'user', 'person', 'master']

/** What a word of the name says about the kind of picture, and its usual size. */
const kinds = {
  loading: { words: 'loading', size: [120, 120] },
  code: { words: 'qr qrcode wx localwx detailwx code1', size: [400, 400] },
  empty: { words: 'no empty nodata none nothing lose default-empty not nopet', size: [480, 400] },
  hospital: { words: 'hospital hos front storefront clinic house', size: [600, 360] },
  doctor: { words: 'doctor doc expert vet', size: [400, 400] },
  person: { words: people.join(' '), size: [400, 400] },
  avatar: { words: 'avatar head face', size: [400, 400] },
  card: { words: 'share sharebg invit poster', size: [500, 400] },
  banner: { words: 'banner banners ad title', size: [750, 300] },
  ground: { words: 'bg bkg background', size: [750, 420] },
  icon: { words: 'icon icons ico i nav btn', size: [96, 96] },
  thing: { words: 'goods', size: [400, 400] },
  goods: { words: 'wares', size: [400, 400] },
  story: { words: 'story', size: [690, 460] },
} as const
type Kind = keyof typeof kinds

/**
 * Kinds are tried in the order of their keys in `kinds`, so the earlier one wins: `share` with
 * `bg` is a card, not a background. Gives undefined if no word fits.
 */
const kindOf = (words: string[]) =>
  (Object.keys(kinds) as Kind[]).find(kind => kinds[kind].words.split(' ').some(word => words.includes(word)))

/** A picture of goods: the goods themselves, their selling points, or an animal that likes them. */
function goods(words: string[], written: string[], choose: drawings.Chooser) {
  if (words[0] === 'praise') return praise(words.slice(1), written, choose)
  if (words[0] === 'friend') return drawings.portrait(words.includes('dog') ? '🐶' : '🐱', 400, choose)
  // Packs are tried first; words that don't start with a known pack go on to `ware`.
  return pack(words, written, choose) ?? ware(words, choose)
}

/**
 * `words` come from the file name and `all` from the whole path. A kind added to `kinds` needs a
 * case here, or nothing is returned for it.
 */
function draw(kind: Kind, [width, height]: readonly [number, number], name: string, words: string[], all: string[]) {
  const choose = drawings.chooserFor(name)
  const friend = choose(['🐱', '🐶', '🐰'], 'friend')
  // The file name has the first say; the folders help only when it names no subject.
  const subject = emojiFor(words) ?? emojiFor(all)
  const written = writtenWords(name)
  switch (kind) {
    case 'loading':
      return drawings.loading(width)
    case 'code':
      return drawings.code(width, choose)
    case 'empty':
      return drawings.empty(subject, width, height)
    case 'hospital':
      if (words.includes('lobby') || words.includes('ward'))
        return room(words.includes('ward'), written[0] ?? '', width, height, choose)
      return drawings.house(written, width, height, choose)
    case 'doctor':
    case 'person':
      return drawings.person(kind === 'doctor', words, width, choose)
    case 'avatar':
      if (people.some(word => words.includes(word))) return drawings.person(false, words, width, choose)
      // Looks at the file name alone, not at `subject`, so a folder's name can't decide whose head
      // is shown.
      return drawings.portrait(emojiFor(words) ?? friend, width, choose)
    case 'card':
    case 'banner':
      return drawings.banner(subject ?? friend, written, width, height, choose)
    case 'ground':
      return drawings.ground(width, height, choose)
    case 'icon':
      return subject
        ? drawings.emoji(subject, width / 2, height / 2, width * 0.8)
        : drawings.mark(width / 2, height * 0.55, width * 0.7)
    case 'thing':
      return drawings.thing(subject ?? friend, width, height, choose)
    case 'story':
      return story(words.includes('dog') ? '🐶' : '🐱', subject ?? '✨', written[0] ?? '', width, height, choose)
    case 'goods':
      return goods(words, written, choose) ?? drawings.thing(subject ?? friend, width, height, choose)
  }
}

/**
 * A drawing for every picture that the app or the sandbox's data names. `/sandbox-picture/KIND/words.png` asks for one
 * on purpose; a size may stand at the end: `/sandbox-picture/banner/夏日洗护节-第二件半价-bath@750x280.png`. All videos
 * are the same.
 */
export function drawPicture(path: string): Reply | undefined {
  if (isVideo.test(path)) return { headers: { 'content-type': 'video/webm' }, body: video }
  if (!isPicture.test(path)) return undefined
  // Reversed, so the file comes first and then its nearest folder: `/sandbox-picture/banner/x.png`
  // gives `x.png` and `banner`.
  const [file = '', ...folders] = path.split('/').reverse()
  const [, name = '', width, height] = /^(.*?)(?:@(\d{1,4})x(\d{1,4}))?(?:\.\w+)+$/.exec(file) ?? []
  const words = wordsOf(name)
  const asked = path.startsWith('/sandbox-picture/') ? folders[0] : undefined
  // A picture asked for by its kind is never replaced by a sign.
  const sign = asked ? undefined : iconFor(words)
  // An asked folder that isn't a kind is ignored, and the words decide as usual.
  const kind = asked && asked in kinds ? (asked as Kind) : (kindOf(words) ?? 'thing')
  // A sign gives way to these kinds: `no` with `search` is the picture of an empty list, not a
  // magnifying glass.
  const isIcon = sign && !['empty', 'card', 'banner', 'ground', 'loading'].includes(kind)
  const usual = isIcon ? kinds.icon.size : kinds[kind].size
  const size = width ? ([Number(width), Number(height)] as const) : usual
  // Signs live on a grid of 24, so the usual 96 scales them by 4. Only the width counts here.
  const drawn = isIcon
    ? `<g transform="scale(${size[0] / 24})">${sign}</g>`
    : draw(kind, size, name, words, wordsOf(path.replace(isPicture, '')))
  // The body is SVG even when the path ends in `.png`, so the content type has to say so. The same
  // path gives the same drawing, which suits keeping it for an hour.
  return {
    headers: { 'content-type': 'image/svg+xml', 'cache-control': 'max-age=3600' },
    body: `<svg xmlns="http://www.w3.org/2000/svg" width="${size[0]}" height="${size[1]}" viewBox="0 0 ${size[0]} ${size[1]}">${drawn}</svg>`,
  }
}
