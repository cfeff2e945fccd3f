import type { ConnectionStatus } from '@capacitor/network'
import { shallowRef } from 'vue'

export interface NetworkState {
  isConnected: boolean
  /** "wifi", "cellular", "none" or "unknown" */
  networkType: string
}

const networkState = ({ connected, connectionType }: ConnectionStatus): NetworkState => ({
  isConnected: connected,
  networkType: connectionType,
})

export async function getNetworkType() {
  const { Network } = await import('@capacitor/network')
  return networkState(await Network.getStatus())
}

/** Calls the listener whenever the connection changes, until the returned function is called. */
export function onNetworkStatusChange(listener: (state: NetworkState) => void) {
  const handle = import('@capacitor/network').then(({ Network }) =>
    Network.addListener('networkStatusChange', status => listener(networkState(status))),
  )
  return () => void handle.then(({ remove }) => remove())
}

/** Counts how often a lost connection has come back. A watcher can then repeat what failed meanwhile. */
export const reconnections = shallowRef(0)
window.addEventListener('online', () => reconnections.value++)
