import { type Posicao, PRECISAO } from '../posicao'

const DESLIGADA = 'OS-PLUG-GLOC-0007'
const ESPERA = 5_000
/** Time for the user to read the question for his permission, beside the search itself. */
const ESPERA_PERMISSAO = 60_000

export const posicaoTelefone: Posicao = {
  /** On iOS the plugin leaves a call open for good when the location service was off at the first one. */
  async atual() {
    const { Geolocation } = await import('@capacitor/geolocation')
    const { coords } = await Promise.race([Geolocation.getCurrentPosition(PRECISAO), desiste(ESPERA_PERMISSAO)])
    return { latitude: coords.latitude, longitude: coords.longitude }
  },

  /** The plugin refuses to speak of permissions while the service is off. */
  async ligada() {
    const consulta = import('@capacitor/geolocation').then(({ Geolocation }) => Geolocation.checkPermissions())
    return Promise.race([consulta, desiste(ESPERA)]).then(
      () => true,
      (erro) => erro?.code !== DESLIGADA,
    )
  },
}

function desiste(milissegundos: number): Promise<never> {
  return new Promise((_, reject) => setTimeout(() => reject(new Error('posição não encontrada')), milissegundos))
}
