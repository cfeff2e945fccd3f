/** Pieces that a line break may not cut: words and numbers; everything else breaks after any character. */
const pieces = /[\p{Script=Latin}\d][\p{Script=Latin}\d.,'’%-]*|\P{M}\p{M}*/gu

const characters = (text: string) => text.match(/\P{M}\p{M}*/gu) ?? []

/**
 * Breaks a text into lines no wider than `width`. Past `most` lines it ends in "…". `measure` answers with the width
 * that a text takes.
 */
export function breakLines(text: string, width: number, measure: (text: string) => number, most = Infinity) {
  const lines: string[] = []
  for (const paragraph of text.split('\n')) {
    let line = ''
    const add = (piece: string) => {
      if (line && measure(line + piece) > width) {
        lines.push(line.trimEnd())
        line = ''
      }
      line += line ? piece : piece.trimStart()
    }
    for (const piece of paragraph.match(pieces) ?? []) {
      if (measure(piece) > width) characters(piece).forEach(add)
      else add(piece)
    }
    lines.push(line.trimEnd())
  }
  if (lines.length <= most) return lines
  const shown = lines.slice(0, most)
  const last = characters(shown.at(-1) ?? '')
  while (last.length && measure(`${last.join('')}…`) > width) last.pop()
  return [...shown.slice(0, -1), `${last.join('')}…`]
}
