/*
 * The map's plane: the world as a square from 0 to 1, x to the east and y to the south. At a zoom level the square is
 * 256 px wide times two to the power of the level.
 */

export interface PlanePoint {
  x: number
  y: number
}

export interface GeoPoint {
  latitude: number
  longitude: number
}

export const MIN_ZOOM = 4
export const MAX_ZOOM = 20

export const worldSize = (zoom: number) => 256 * 2 ** zoom

export function project({ latitude, longitude }: GeoPoint): PlanePoint {
  const sine = Math.sin((Math.max(-85, Math.min(85, latitude)) * Math.PI) / 180)
  return { x: longitude / 360 + 0.5, y: 0.5 - Math.log((1 + sine) / (1 - sine)) / (4 * Math.PI) }
}

export function unproject({ x, y }: PlanePoint): GeoPoint {
  return { latitude: (Math.atan(Math.sinh(Math.PI * (1 - 2 * y))) * 180) / Math.PI, longitude: (x - 0.5) * 360 }
}

/** Metres that one px shows. */
export const metresPerPixel = (latitude: number, zoom: number) =>
  (40075017 * Math.cos((latitude * Math.PI) / 180)) / worldSize(zoom)

/** Centre and zoom at which all points are in view, with free space around them. */
export function fitPoints(points: GeoPoint[], view: { width: number; height: number }, padding: number) {
  const places = points.map(project)
  const span = (axis: 'x' | 'y') => {
    const values = places.map(place => place[axis])
    const [from, to] = [Math.min(...values), Math.max(...values)]
    return { size: to - from, middle: (from + to) / 2 }
  }
  const [x, y] = [span('x'), span('y')]
  const zoomFor = (size: number, room: number) => Math.log2(Math.max(room - 2 * padding, 40) / (size * 256))
  const zoom = Math.min(17, zoomFor(x.size, view.width), zoomFor(y.size, view.height))
  return { centre: { x: x.middle, y: y.middle }, zoom: Math.max(MIN_ZOOM, zoom) }
}
