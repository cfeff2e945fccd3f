import type { GeoPoint } from './projection'

export interface MapCallout {
  content: string
  /** BYCLICK, the default, waits for a tap on the marker */
  display?: 'ALWAYS' | 'BYCLICK'
  color?: string
  bgColor?: string
  borderColor?: string
  /** px, as all sizes here */
  fontSize?: number
  borderRadius?: number
  borderWidth?: number
  padding?: number
  textAlign?: 'left' | 'center' | 'right'
}

export interface MapMarker {
  id: number
  latitude: number | string
  longitude: number | string
  /** address of its picture; without one, or when it cannot be loaded, the marker is a plain pin */
  iconPath?: string
  /** px */
  width?: number
  height?: number
  /** the name that screen readers read out */
  title?: string
  callout?: MapCallout
}

export interface MapRegionChange extends GeoPoint {
  type: 'begin' | 'end'
  /** the user's finger, the user's zooming, or the app */
  causedBy: 'drag' | 'scale' | 'update'
  scale: number
}
