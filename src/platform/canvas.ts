import { loadPicture } from './media'
import { keepFile } from './tempFiles'
import { breakLines } from './textLines'

interface Box {
  x: number
  y: number
  width: number
  height: number
  /** radius of the corners; half the side makes a circle */
  radius?: number
}

export interface PictureNode extends Box {
  type: 'picture'
  src: string
  /** `fill` stretches, `cover` crops, `contain` shows the whole picture; `fill` when left out */
  fit?: 'fill' | 'cover' | 'contain'
  /** without this picture, such as a code to scan, there is no poster */
  needed?: boolean
}

/** Two colours that flow into each other from one x to another. */
export interface Gradient {
  colors: [string, string]
  from: number
  to: number
}

export interface BoxNode extends Box {
  type: 'box'
  color: string | Gradient
}

export interface TextNode {
  type: 'text'
  text: string
  /** start, middle or end of the lines, by `align` */
  x: number
  /** baseline of the first line, or its upper edge when `fromTop` is set */
  y: number
  size: number
  color: string
  weight?: number
  align?: 'left' | 'center' | 'right'
  fromTop?: boolean
  /** the text breaks into lines no wider than this */
  width?: number
  /** most lines to show; the last one then ends in "…" */
  lines?: number
  lineHeight?: number
  /** struck through, as an old price */
  strike?: boolean
}

export type PosterNode = PictureNode | BoxNode | TextNode

export interface Poster {
  width: number
  height: number
  /** pixels of the finished picture to one unit of the layout; as fine as the screen when left out */
  ratio?: number
  /** the kind of file; photos are far smaller as "image/jpeg", which knows no transparency */
  fileType?: 'image/png' | 'image/jpeg'
  nodes: PosterNode[]
}

type Brush = CanvasRenderingContext2D

/** A poster is drawn without the pictures that cannot be loaded, unless it is worth nothing then. */
async function pictureOf(node: PosterNode) {
  if (node.type !== 'picture' || !node.src) return undefined
  try {
    return (await loadPicture(node.src)).picture
  } catch (error) {
    if (node.needed) throw error
    console.warn(`The poster lacks the picture ${node.src.slice(0, 200)}`, error)
    return undefined
  }
}

/** iPhones know `roundRect` from iOS 16 on. */
function outline(brush: Brush, { x, y, width, height, radius = 0 }: Box) {
  const [right, bottom, round] = [x + width, y + height, Math.min(radius, width / 2, height / 2)]
  brush.beginPath()
  brush.moveTo(x + round, y)
  brush.arcTo(right, y, right, bottom, round)
  brush.arcTo(right, bottom, x, bottom, round)
  brush.arcTo(x, bottom, x, y, round)
  brush.arcTo(x, y, right, y, round)
  brush.closePath()
}

function drawPicture(brush: Brush, node: PictureNode, picture: HTMLImageElement) {
  const { x, y, width, height, fit = 'fill' } = node
  brush.save()
  outline(brush, node)
  brush.clip()
  if (fit === 'fill') brush.drawImage(picture, x, y, width, height)
  else {
    const across = width / picture.naturalWidth
    const down = height / picture.naturalHeight
    const scale = fit === 'cover' ? Math.max(across, down) : Math.min(across, down)
    const w = picture.naturalWidth * scale
    const h = picture.naturalHeight * scale
    brush.drawImage(picture, x + (width - w) / 2, y + (height - h) / 2, w, h)
  }
  brush.restore()
}

function drawBox(brush: Brush, node: BoxNode) {
  if (typeof node.color === 'string') brush.fillStyle = node.color
  else {
    const gradient = brush.createLinearGradient(node.color.from, 0, node.color.to, 0)
    node.color.colors.forEach((color, index) => gradient.addColorStop(index, color))
    brush.fillStyle = gradient
  }
  outline(brush, node)
  brush.fill()
}

function drawText(brush: Brush, node: TextNode) {
  const { text, x, y, size, color, weight = 400, align = 'left', width = Infinity, lines, strike } = node
  brush.font = `${weight} ${size}px ${getComputedStyle(document.body).fontFamily || 'sans-serif'}`
  brush.fillStyle = color
  brush.textAlign = align
  const lineHeight = node.lineHeight ?? size * 1.4
  // letters stand in the middle of their line; their baseline lies a third of their size below it
  const first = node.fromTop ? y + lineHeight / 2 + size * 0.36 : y
  const measure = (part: string) => brush.measureText(part).width
  breakLines(text, width, measure, lines).forEach((line, index) => {
    const baseline = first + index * lineHeight
    brush.fillText(line, x, baseline)
    if (!strike) return
    const length = measure(line)
    const start = x - { left: 0, center: length / 2, right: length }[align]
    brush.fillRect(start, baseline - size * 0.34, length, Math.max(1, size / 16))
  })
}

/** Turns what a canvas shows into a file and answers with its path. */
export async function toTempFile(canvas: HTMLCanvasElement, type: Poster['fileType'] = 'image/png') {
  const file = await new Promise<Blob | null>(resolve => canvas.toBlob(resolve, type, 0.92))
  if (!file) throw { errMsg: 'canvasToTempFilePath:fail' }
  return keepFile(file)
}

/**
 * Draws a poster and answers with the path of its file. Nodes lie over one another in the order of the list; a picture
 * that cannot be loaded is left out, or fails the poster if it is `needed`.
 */
export async function drawPoster({ width, height, ratio = devicePixelRatio, fileType, nodes }: Poster) {
  const pictures = await Promise.all(nodes.map(pictureOf))
  const canvas = document.createElement('canvas')
  canvas.width = Math.round(width * ratio)
  canvas.height = Math.round(height * ratio)
  const brush = canvas.getContext('2d')!
  brush.scale(ratio, ratio)
  nodes.forEach((node, index) => {
    const picture = pictures[index]
    if (node.type === 'text') drawText(brush, node)
    else if (node.type === 'box') drawBox(brush, node)
    else if (picture) drawPicture(brush, node, picture)
  })
  return toTempFile(canvas, fileType)
}
