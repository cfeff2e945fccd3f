/** Side of the frame in rpx, and of the cropped picture in pixels. */
export const FRAME = 600

const MAX_ZOOM = 10

export interface Size {
  width: number
  height: number
}

/** How the picture lies behind the frame: its upper left corner, counted from the frame's, and its enlargement. */
export interface Placing {
  x: number
  y: number
  zoom: number
}

/** The size at which the picture's shorter side spans the frame. */
export function fitted({ width, height }: Size): Size {
  const scale = FRAME / Math.min(width, height)
  return { width: width * scale, height: height * scale }
}

/** The nearest placing that leaves no part of the frame empty. */
export function clamped({ x, y, zoom }: Placing, size: Size): Placing {
  const within = (offset: number, length: number) => Math.min(0, Math.max(FRAME - length * zoom, offset))
  return { x: within(x, size.width), y: within(y, size.height), zoom }
}

/** Enlarges the picture by a factor; what lies at the given point of the frame stays there. */
export function enlarged(
  { x, y, zoom }: Placing,
  size: Size,
  factor: number,
  point: { x: number; y: number },
): Placing {
  const next = Math.min(MAX_ZOOM, Math.max(1, zoom * factor))
  const growth = next / zoom
  return clamped({ x: point.x - (point.x - x) * growth, y: point.y - (point.y - y) * growth, zoom: next }, size)
}
