import type { Poster, PosterNode } from '@/platform/canvas'

interface NodeStyle {
  left?: number
  top?: number
  width?: number
  height?: number
  borderRadius?: number
  fontSize?: number
  color?: string
}

export interface CanvasNode {
  type: 'img' | 'roundedImg' | 'text' | 'moreColorText' | 'bg' | 'radiusBg'
  src?: string
  /** without this picture, such as a code to scan, there is no poster */
  needed?: boolean
  text?: string | number
  style?: NodeStyle
  /** pieces of a "moreColorText" */
  children?: { text?: string | number; style?: NodeStyle }[]
}

export interface CanvasAttributes {
  width: number
  height: number
  /** address of the background picture */
  bg?: string
  /** lie over one another in this order */
  children?: CanvasNode[]
}

/** The poster that a page describes. A text without a size or colour takes those of the node before it. */
export function posterOf({ width, height, bg = '', children = [] }: CanvasAttributes): Poster {
  const pen = { size: 10, color: '#000' }
  const draw = ({ type, src = '', needed, text = '', style = {}, children = [] }: CanvasNode): PosterNode[] => {
    const { left: x = 0, top: y = 0, width = 0, height = 0, borderRadius: radius = 0 } = style
    switch (type) {
      case 'img':
        return [{ type: 'picture', src, x, y, width, height, needed }]
      case 'roundedImg':
        return [{ type: 'picture', src, x, y, width: 2 * radius, height: 2 * radius, radius, needed }]
      case 'text':
        pen.size = style.fontSize ?? pen.size
        pen.color = style.color ?? pen.color
        return [{ type: 'text', text: String(text), x, y, ...pen }]
      case 'moreColorText':
        return children.flatMap(piece => draw({ ...piece, type: 'text' }))
      case 'bg':
      case 'radiusBg':
        pen.color = style.color ?? pen.color
        return [{ type: 'box', x, y, width, height, radius: type === 'bg' ? 0 : radius, color: pen.color }]
      default:
        return []
    }
  }
  const background: PosterNode = { type: 'picture', src: bg, x: 0, y: 0, width, height }
  return { width, height, nodes: [background, ...children.flatMap(draw)] }
}
