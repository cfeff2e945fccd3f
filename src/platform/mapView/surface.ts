import { type PlanePoint, worldSize } from './projection'

/*
 * Draws the ground of the map: streets, parks, water and houses. Nothing is loaded and nothing is stored: all of it
 * follows from the coordinates alone, so that the same place always looks the same and the map has no edges. Streets
 * are the lines of a grid that is gently bent; every fourth line is a wider street, every sixteenth a motorway.
 */

/** px between two streets at zoom 16 */
const BLOCK = 250
const STREET_ZOOM = 16

const colours = {
  land: '#f5f2ea',
  quarter: '#f1eee5',
  park: '#d3e9c4',
  water: '#b5d9ef',
  house: '#e8e3d7',
  lane: '#ffffff',
  edge: '#e3ded1',
  street: '#ffffff',
  avenue: '#ffe7ac',
  motorway: '#ffd070',
}

export interface View {
  centre: PlanePoint
  zoom: number
  width: number
  height: number
}

/** A number from 0 to 1 that belongs to a cell of the grid. */
function chance(column: number, row: number, salt: number) {
  let seed = Math.imul(column, 374761393) ^ Math.imul(row, 668265263) ^ Math.imul(salt, 1274126177)
  seed = Math.imul(seed ^ (seed >>> 13), 1103515245)
  return ((seed ^ (seed >>> 16)) >>> 0) / 4294967296
}

/** Where a point of the straight grid lies on the bent one. */
const bend = (u: number, v: number): [number, number] => [
  u + 0.18 * Math.sin(v * 0.83 + 1.4 * Math.sin(u * 0.29)) + 0.9 * Math.sin(v * 0.12),
  v + 0.18 * Math.sin(u * 0.71 + 1.2 * Math.sin(v * 0.33)) + 0.9 * Math.sin(u * 0.1 + 2),
]

/** 0 for a street, 1 for an avenue, 2 and more for motorways. */
function rankOf(line: number) {
  let rank = 0
  for (let rest = line; rank < 6 && rest % 4 === 0; rest /= 4) rank++
  return rank
}

export function paintSurface(canvas: CanvasRenderingContext2D, { centre, zoom, width, height }: View) {
  const block = BLOCK * 2 ** (zoom - STREET_ZOOM)
  const size = worldSize(zoom)
  const middle: [number, number] = [(centre.x * size) / block, (centre.y * size) / block]
  const place = (u: number, v: number): [number, number] => {
    const [x, y] = bend(u, v)
    return [(x - middle[0]) * block + width / 2, (y - middle[1]) * block + height / 2]
  }

  // streets that would run into one another are left out, then the distance between lines is `step` blocks
  let rank = 0
  while (block * 4 ** rank < 56) rank++
  const step = 4 ** rank
  const margin = 1.2 + step
  const floor = (value: number) => Math.floor(value / step) * step
  const [left, top] = [floor(middle[0] - width / 2 / block - margin), floor(middle[1] - height / 2 / block - margin)]
  const [right, bottom] = [middle[0] + width / 2 / block + margin, middle[1] + height / 2 / block + margin]

  const shape = (points: [number, number][]) => {
    canvas.beginPath()
    points.forEach(([x, y], index) => (index ? canvas.lineTo(x, y) : canvas.moveTo(x, y)))
  }
  const area = (u: number, v: number, wide: number, high: number) => {
    shape([place(u, v), place(u + wide, v), place(u + wide, v + high), place(u, v + high)])
    canvas.closePath()
    canvas.fill()
  }

  canvas.fillStyle = colours.land
  canvas.fillRect(0, 0, width, height)

  // seen from afar a park stands for all parks around it
  const grain = block < 14 ? step : 1
  for (let u = left; u < right; u += grain) {
    for (let v = top; v < bottom; v += grain) paintQuarter(u, v)
  }

  function paintQuarter(u: number, v: number) {
    const kind = chance(u, v, grain)
    if (kind < 0.13) {
      canvas.fillStyle = colours.park
      area(u, v, grain, grain)
      if (kind < 0.05) paintLake(u, v)
      return
    }
    if (kind > 0.6 && block > 60) {
      canvas.fillStyle = colours.quarter
      area(u, v, grain, grain)
    }
    if (block > 90) paintLanes(u, v)
  }

  function paintLake(u: number, v: number) {
    const [x, y] = place(u + grain / 2, v + grain / 2)
    canvas.fillStyle = colours.water
    canvas.beginPath()
    canvas.ellipse(x, y, block * grain * 0.3, block * grain * 0.19, chance(u, v, 9) * 3, 0, 7)
    canvas.fill()
  }

  function paintLanes(u: number, v: number) {
    const columns = 2 + Math.floor(chance(u, v, 11) * 3)
    const rows = 2 + Math.floor(chance(u, v, 12) * 3)
    if (block > 190) {
      canvas.fillStyle = colours.house
      for (let column = 0; column < columns; column++)
        for (let row = 0; row < rows; row++) paintHouses(u + column / columns, v + row / rows, 1 / columns, 1 / rows)
    }
    canvas.strokeStyle = colours.lane
    canvas.lineWidth = Math.max(1.5, block / 75)
    for (let column = 1; column < columns; column++) {
      shape([place(u + column / columns, v), place(u + column / columns, v + 0.5), place(u + column / columns, v + 1)])
      canvas.stroke()
    }
    for (let row = 1; row < rows; row++) {
      shape([place(u, v + row / rows), place(u + 0.5, v + row / rows), place(u + 1, v + row / rows)])
      canvas.stroke()
    }
  }

  function paintHouses(u: number, v: number, wide: number, high: number) {
    const look = chance(Math.round(u * 12), Math.round(v * 12), 21)
    const [edge, gap] = [0.16, 0.1]
    const inner = (from: number, to: number, top: number, end: number) =>
      area(u + wide * from, v + high * top, wide * (to - from), high * (end - top))
    if (look < 0.2) return
    if (look < 0.6) {
      inner(edge, 0.5 - gap / 2, edge, 1 - edge)
      inner(0.5 + gap / 2, 1 - edge, edge, look < 0.4 ? 0.55 : 1 - edge)
    } else {
      inner(edge, 1 - edge, edge, 0.5 - gap / 2)
      inner(edge, look < 0.8 ? 0.6 : 1 - edge, 0.5 + gap / 2, 1 - edge)
    }
  }

  paintRiver()

  function paintRiver() {
    canvas.strokeStyle = colours.water
    canvas.lineJoin = 'round'
    canvas.lineWidth = Math.max(2, block * 0.34)
    const bed = (u: number, river: number) => river * 21 + 4 * Math.sin(u * 0.11 + river) + 1.2 * Math.sin(u * 0.43)
    if (block < 3) return
    for (let river = Math.floor((top - 6) / 21); river * 21 < bottom + 6; river++) {
      const points: [number, number][] = []
      for (let u = left; u <= right + step; u += Math.max(0.25, step / 24)) points.push(place(u, bed(u, river)))
      shape(points)
      canvas.stroke()
    }
  }

  // all lines of one kind at once, the wide ones last: crossings then look like crossings
  const lines = new Map<number, Path2D>()
  const trace = (line: number, from: number, to: number, point: (along: number) => [number, number]) => {
    // from afar the smallest streets that are left count as avenues
    const kind = Math.min(2, rankOf(line) - Math.max(0, rank - 1))
    let path = lines.get(kind)
    if (!path) lines.set(kind, (path = new Path2D()))
    path.moveTo(...point(from))
    for (let along = from; along <= to + step; along += step / 3) path.lineTo(...point(along))
  }
  for (let u = left; u < right; u += step) trace(u, top, bottom, v => place(u, v))
  for (let v = top; v < bottom; v += step) trace(v, left, right, u => place(u, v))

  const widths = [Math.max(2, block / 38), Math.max(3, block / 28), Math.max(4, block / 23)]
  const fills = [colours.street, colours.avenue, colours.motorway]
  for (const kind of [0, 1, 2]) {
    const path = lines.get(kind)
    if (!path) continue
    const wide = Math.min(widths[kind]!, 26)
    canvas.strokeStyle = colours.edge
    canvas.lineWidth = wide + 1.5
    canvas.stroke(path)
    canvas.strokeStyle = fills[kind]!
    canvas.lineWidth = wide
    canvas.stroke(path)
  }
}
