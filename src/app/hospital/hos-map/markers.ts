import type { MapMarker } from '@/platform/mapView/markers'
import type { HosInfo } from '@/utils/services/hospitals'

const LINE = 10
/** A long name stands in two lines. */
const label = (name: string) => (name.length >= LINE ? `${name.slice(0, LINE)}\n${name.slice(LINE)}` : name)

/** A hospital on the map; the chosen one is larger. */
export const hospitalMarker = (hospital: HosInfo, id: number, isChosen: boolean): MapMarker => ({
  id,
  latitude: hospital.hospitalLatitude ?? '',
  longitude: hospital.hospitalLongitude ?? '',
  width: isChosen ? 63 : 42,
  height: isChosen ? 63 : 42,
  title: hospital.hospitalName,
  callout: {
    content: label(hospital.hospitalName ?? ''),
    display: 'ALWAYS',
    padding: 10,
    borderRadius: 4,
    borderColor: '#fff',
    bgColor: '#fff',
    textAlign: 'center',
  },
})
