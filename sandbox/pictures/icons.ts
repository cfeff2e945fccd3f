/*
 * Turns the words of a picture's name into a small sign on a grid of 24 by 24, or into undefined
 * when they name none. The sign is looked up first, then its colour, and the caller scales the
 * result to the wanted size.
 */
import { emojiFor } from './words'

/*
 * Small signs of the app's own pictures: arrows, ticks, crosses. A name tells the sign, its direction and its colour.
 */
const strokes = {
  left: 'M15 5l-7 7 7 7',
  right: 'M9 5l7 7-7 7',
  up: 'M5 15l7-7 7 7',
  down: 'M5 9l7 7 7-7',
  close: 'M6 6l12 12M18 6L6 18',
  add: 'M12 5v14M5 12h14',
  subtract: 'M5 12h14',
  tick: 'M5 12.5l4.5 4.5L19 7.5',
  search: 'M15.5 15.5L20 20M17 10.5a6.5 6.5 0 1 1-13 0 6.5 6.5 0 0 1 13 0z',
  play: 'M9 6l9 6-9 6z',
  menu: 'M5 7h14M5 12h14M5 17h14',
  home: 'M4 11l8-7 8 7M6 10v9h12v-9',
}
type Stroke = keyof typeof strokes

/**
 * The first row that matches wins, whatever the order of the words: `close` with `right` gives the
 * arrow, because its row comes earlier. Moving a row changes such names.
 */
const names: [Stroke | 'chosen' | 'free', string][] = [
  ['free', 'uncheck unchecked unselect unsel unselected radio circle disabled'],
  ['chosen', 'check checked checkbox selected select sel true duigou right-tick'],
  ['home', 'home'],
  ['left', 'back left'],
  ['up', 'up top opendown'],
  ['down', 'down dowm angle darrow trangle triangle openup sort fall filter'],
  ['right', 'right arrow arrowr more go entry'],
  ['close', 'close delete'],
  ['add', 'add plus'],
  ['subtract', 'subtract minus'],
  ['search', 'search'],
  ['play', 'play replay'],
  ['menu', 'menu list'],
]

/** Beside the name of a thing these words describe that thing; alone they name a tick box. */
const states = ['selected', 'unselected']

const colours: [colour: string, names: string[]][] = [
  ['#fff', ['white']],
  ['#999', ['grey', 'gray', 'disabled']],
  ['#f94c27', ['red']],
  ['#ffb414', ['yellow', 'orange', 'active', 'on']],
]

export function iconFor(words: string[]) {
  // Gives up the sign here, so that the caller can draw the thing itself.
  if (states.some(state => words.includes(state)) && emojiFor(words)) return undefined
  const sign = names.find(([, list]) => list.split(' ').some(word => words.includes(word)))?.[0]
  if (!sign) return undefined
  // Grey is used when no word names a colour; as above, the earliest matching row wins.
  const [colour] = colours.find(([, names]) => names.some(name => words.includes(name))) ?? ['#5b5b5b']
  // The two tick-box states have fixed colours, so `colour` counts only for the stroke signs
  // below.
  if (sign === 'free') return '<circle cx="12" cy="12" r="9" fill="#fff" stroke="#ccc" stroke-width="1.5"/>'
  const line = (path: string, stroke: string) =>
    `<path d="${path}" fill="none" stroke="${stroke}" stroke-width="2" stroke-linecap="round" stroke-linejoin="round"/>`
  if (sign === 'chosen') return `<circle cx="12" cy="12" r="10" fill="#ffb414"/>${line('M7 12.3l3.4 3.4L17 9', '#fff')}`
  return line(strokes[sign], colour)
}
