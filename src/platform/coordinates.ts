/*
 * Phones report positions as GPS does (wgs84); maps of mainland China are drawn with an offset that changes from place
 * to place (gcj02). Everything in the app is counted in the maps' coordinates.
 */

/** South, west, north and east edge. */
type Box = [south: number, west: number, north: number, east: number]

const mainland: Box[] = [
  [42.88, 79.44, 49.23, 96.34],
  [39.37, 109.68, 54.15, 135.01],
  [29.52, 73.12, 42.9, 124.15],
  [26.71, 82.96, 29.53, 97.04],
  [20.41, 97.02, 29.53, 124.37],
  [17.87, 107.97, 20.42, 111.75],
]
/** Parts of the boxes above that lie in other countries. */
const abroad: Box[] = [
  [21.78, 119.92, 25.4, 122.5],
  [20.09, 101.86, 22.29, 106.67],
  [20.48, 106.45, 21.55, 108.06],
  [50.32, 109.03, 55.82, 119.13],
  [49.55, 127.45, 55.82, 137.03],
  [42.56, 131.26, 44.9, 137.03],
]

function isMainland(latitude: number, longitude: number) {
  const within = ([south, west, north, east]: Box) =>
    latitude >= south && latitude <= north && longitude >= west && longitude <= east
  return mainland.some(within) && !abroad.some(within)
}

/** half the long axis of the earth's ellipsoid in metres, and its eccentricity squared */
const AXIS = 6378245
const ECCENTRICITY = 0.00669342162296594323

const { PI, abs, cos, sin, sqrt } = Math

/** Three waves over a distance, each with its length and height. */
const waves = (value: number, ...parts: [turns: number, height: number][]) =>
  (parts.reduce((sum, [turns, height]) => sum + height * sin(value * turns * PI), 0) * 2) / 3

const northShift = (x: number, y: number) =>
  -100 +
  2 * x +
  3 * y +
  0.2 * y * y +
  0.1 * x * y +
  0.2 * sqrt(abs(x)) +
  waves(x, [6, 20], [2, 20]) +
  waves(y, [1, 20], [1 / 3, 40]) +
  waves(y, [1 / 12, 160], [1 / 30, 320])

const eastShift = (x: number, y: number) =>
  300 +
  x +
  2 * y +
  0.1 * x * x +
  0.1 * x * y +
  0.1 * sqrt(abs(x)) +
  waves(x, [6, 20], [2, 20]) +
  waves(x, [1, 20], [1 / 3, 40]) +
  waves(x, [1 / 12, 150], [1 / 30, 300])

/** A position as GPS reports it, in the coordinates of the maps. */
export function toMapCoordinates<T extends { latitude: number; longitude: number }>(position: T): T {
  const { latitude, longitude } = position
  if (!isMainland(latitude, longitude)) return position
  const [x, y] = [longitude - 105, latitude - 35]
  const angle = (latitude / 180) * PI
  const curve = 1 - ECCENTRICITY * sin(angle) ** 2
  const north = (northShift(x, y) * 180) / (((AXIS * (1 - ECCENTRICITY)) / (curve * sqrt(curve))) * PI)
  const east = (eastShift(x, y) * 180) / ((AXIS / sqrt(curve)) * cos(angle) * PI)
  return { ...position, latitude: latitude + north, longitude: longitude + east }
}
