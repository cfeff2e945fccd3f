/*
 * Composes two kinds of scene from emoji and plain shapes: an article's cover and a hospital's
 * interior. The cover is laid out in shares of the picture's size on the common background, while
 * the interior is drawn on a fixed grid of 600 by 360 and scaled to cover the picture.
 */
import { type Chooser, emoji, escape, ground, textFont } from './drawings'

/* Covers of articles and rooms of hospitals. */

/** The cover of an article: an animal and the subject. */
export function story(friend: string, subject: string, label: string, width: number, height: number, choose: Chooser) {
  const mirror = choose([true, false], 'mirror')
  // Swaps the sides of animal and subject together, so they never collide: at a width of 690 the
  // animal stands at 248 or, mirrored, at 442. The label stays at the top left either way.
  const at = (share: number) => width * (mirror ? 1 - share : share)
  // The unit for the label. At a height of 460 it is 46, so four characters of 28.5 make a pill
  // about 160 wide.
  const pill = height * 0.1
  return [
    ground(width, height, choose),
    `<circle cx="${at(0.36)}" cy="${height * 0.56}" r="${height * 0.42}" fill="url(#l)"/>`,
    emoji(friend, at(0.36), height * choose([0.56, 0.6, 0.64], 'high'), height * 0.62),
    emoji(
      subject,
      at(choose([0.72, 0.76], 'far')),
      height * choose([0.4, 0.52, 0.62], 'up'),
      height * choose([0.3, 0.36], 'size'),
    ),
    label &&
      `<rect x="${height * 0.06}" y="${height * 0.06}" width="${pill * 0.62 * label.length + pill}" height="${pill * 1.3}" rx="${pill * 0.65}" fill="#fff" opacity=".85"/><text x="${height * 0.06 + pill * 0.5}" y="${height * 0.06 + pill * 0.68}" font-family="${textFont}" font-size="${pill * 0.62}" font-weight="600" fill="#4a2f00" dominant-baseline="central">${escape(label)}</text>`,
  ].join('')
}

/** The waiting room of a hospital, or a `ward` in which animals are examined. */
export function room(ward: boolean, label: string, width: number, height: number, choose: Chooser) {
  const colour = choose(['#ffb414', '#19bdab', '#f58b4c'], 'colour')
  // Both sets of furniture are prepared as strings, and only the one that fits `ward` is used
  // below.
  const desk = `<rect x="330" y="170" width="190" height="110" rx="10" fill="#fffdf8"/><rect x="320" y="160" width="210" height="18" rx="8" fill="${colour}"/><rect x="380" y="120" width="56" height="40" rx="5" fill="#56646e"/><path d="M60 250q0-50 40-50h130q40 0 40 50v34H60z" fill="${colour}" opacity=".75"/><rect x="48" y="232" width="30" height="56" rx="10" fill="${colour}"/><rect x="252" y="232" width="30" height="56" rx="10" fill="${colour}"/>`
  const table = `<rect x="170" y="196" width="260" height="18" rx="6" fill="#cfd9df"/><path d="M200 214v76M400 214v76" stroke="#b5c2ca" stroke-width="12"/><path d="M300 20v54" stroke="#b5c2ca" stroke-width="8"/><ellipse cx="300" cy="82" rx="74" ry="16" fill="#e9eff2"/><path d="M236 90l-46 106h220l-46-106z" fill="#fff8d8" opacity=".5"/><rect x="470" y="120" width="84" height="168" rx="8" fill="#fffdf8"/><path d="M470 176h84M470 232h84" stroke="#dfe6ea" stroke-width="4"/>`
  // The patient's place is on top of the table, the waiting animals' are the sofa and the desk.
  // Dog and cat have separate keys, so they vary independently.
  const guests = ward
    ? emoji(choose(['🐶', '🐱', '🐰'], 'guest'), 300, 158, 78)
    : emoji(choose(['🐕', '🐩'], 'dog'), 150, 190, 60) + emoji(choose(['🐈', '🐇'], 'cat'), 470, 138, 46)
  // The larger ratio leaves no gap at the edges; the overflow is cut equally on opposite sides.
  const scale = Math.max(width / 600, height / 360)
  // Guests come last so that they stand in front of the furniture. In a ward the label is placed
  // at -20, above the upper edge, and so isn't seen; elsewhere it is cut to eight characters
  // before escaping.
  return `<g transform="translate(${(width - 600 * scale) / 2} ${(height - 360 * scale) / 2}) scale(${scale})"><rect width="600" height="360" fill="${choose(['#eaf6f4', '#fdf3df', '#eef2fb'], 'wall')}"/><rect y="284" width="600" height="76" fill="#ecd9b8"/><path d="M0 284h600" stroke="#fff" stroke-width="6"/>${ward ? '' : `<rect x="96" y="56" width="150" height="84" rx="8" fill="#cfeaf4"/><path d="M171 56v84M96 98h150" stroke="#fff" stroke-width="6"/>`}<text x="420" y="${ward ? -20 : 76}" font-family="${textFont}" font-size="24" font-weight="700" fill="#6a5a44" text-anchor="middle">${escape(label.slice(0, 8))}</text>${ward ? table : desk}${guests}</g>`
}
