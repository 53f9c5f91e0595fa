import { type ConnectionStatus, Network } from '@capacitor/network'
import type { Rede, TipoRede } from '../rede'

const TIPOS: Record<string, TipoRede> = { wifi: 'wifi', cellular: 'movel', none: 'nenhuma' }
const NOVA_PERGUNTA = 1000

/** Follows the plugin's notices, so that the answer is there without waiting. */
export async function redeTelefone(): Promise<Rede> {
  let estado = await Network.getStatus()
  const atualiza = (novo: ConnectionStatus) => {
    estado = novo
  }
  const pergunta = () => void Network.getStatus().then(atualiza, () => {})
  await Network.addListener('networkStatusChange', atualiza)
  // The plugin takes a network without the internet for none, but the company's server may stand in it.
  const conectada = () => estado.connected || ['wifi', 'cellular'].includes(estado.connectionType)

  // Android keeps an app that wakes up off the network for a moment. The plugin tells that, but not the end of it.
  setInterval(() => {
    if (!conectada()) pergunta()
  }, NOVA_PERGUNTA)
  // Nor does it tell of a network that came and went while the app was out of sight.
  document.addEventListener('visibilitychange', pergunta)
  return { tipo: () => TIPOS[estado.connectionType] ?? 'outra', conectada }
}
