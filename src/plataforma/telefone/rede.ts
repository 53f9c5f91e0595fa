import { type ConnectionStatus, Network } from '@capacitor/network'
import type { Rede, TipoRede } from '../rede'

const TIPOS: Record<string, TipoRede> = { wifi: 'wifi', cellular: 'movel', none: 'nenhuma' }

/** Asks once and then follows the plugin's notices, so that the answer is there without waiting. */
export async function redeTelefone(): Promise<Rede> {
  let estado: ConnectionStatus = await Network.getStatus()
  await Network.addListener('networkStatusChange', (novo) => {
    estado = novo
  })
  return {
    tipo: () => TIPOS[estado.connectionType] ?? 'outra',
    // The plugin takes a network without the internet for none, but the company's server may stand in it.
    conectada: () => estado.connected || ['wifi', 'cellular'].includes(estado.connectionType),
  }
}
