import { type Posicao, PRECISAO } from '../posicao'

const DESLIGADA = 'OS-PLUG-GLOC-0007'
const ESPERA = 5_000

export const posicaoTelefone: Posicao = {
  async atual() {
    const { Geolocation } = await import('@capacitor/geolocation')
    const { coords } = await Geolocation.getCurrentPosition(PRECISAO)
    return { latitude: coords.latitude, longitude: coords.longitude }
  },

  /** The plugin refuses to speak of permissions while the service is off. */
  async ligada() {
    const consulta = import('@capacitor/geolocation').then(({ Geolocation }) => Geolocation.checkPermissions())
    const semResposta = new Promise((resolve) => setTimeout(resolve, ESPERA))
    return Promise.race([consulta, semResposta]).then(
      () => true,
      (erro) => erro?.code !== DESLIGADA,
    )
  },
}
