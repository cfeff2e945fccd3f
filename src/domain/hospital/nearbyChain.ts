/** A hospital that redeems a service, as the mall writes it. */
export interface NearbyChain {
  chain_name?: string
  chain_address?: string
  /** province, city and district */
  area_info?: string
  chain_phone?: string[] | null
  /** km */
  distance?: number | string
  tx_lat?: number | string
  tx_lng?: number | string
}

export function firstHospital({ chain_name = '', chain_address = '', area_info = '', ...rest }: NearbyChain) {
  const address = `${area_info.split(' ')[1] ?? ''}${chain_address}`
  const distance = Number(rest.distance)
  return {
    name: chain_name,
    address,
    distance: distance ? distance.toFixed(1) : '',
    phone: rest.chain_phone?.[0] ?? '',
    map: {
      latitude: Number(rest.tx_lat),
      longitude: Number(rest.tx_lng),
      scale: 18,
      name: chain_name,
      address,
    },
  }
}
