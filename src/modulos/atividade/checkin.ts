/** The check-in of a visit done: the phone's position, which the company may want within a radius of the customer. */
import { Diagnostico } from '@/base/aparelho/Diagnostico'
import { Mapa } from '@/base/aparelho/Mapa'
import { Network } from '@/base/aparelho/Network'
import { Log } from '@/base/log/Log'
import { Loading } from '@/base/mensagem/Loading'
import { justificado, Mensagem } from '@/base/mensagem/Mensagem'
import { posicao } from '@/plataforma/posicao'
import type { RegistroVisita, RegrasRegistro } from './registro'

/** Offline no position is taken: the check-in counts all the same, unless the radius has to be checked. */
export async function executaCheckin(registro: RegistroVisita, regras: RegrasRegistro): Promise<void> {
  if (Network.isOnline()) await buscaPosicaoCheckin(registro, regras)
  else if (regras.validaRaioCheckin) await Mensagem.alertaSemInternet()
  else registro.checkinRealizado = true
}

/** Never fails. A try that comes to nothing leaves an earlier check-in as it was. */
export async function buscaPosicaoCheckin(registro: RegistroVisita, regras: RegrasRegistro): Promise<void> {
  if (registro.desabilitaCheckin) return
  registro.desabilitaCheckin = true
  try {
    if (!(await Diagnostico.isGpsLocationEnabled())) return
    const { latitude, longitude } = await Loading.durante('Buscando posição atual....', () => posicao.atual())
    const { cliente } = registro
    const km = Math.trunc(Mapa.calculaDistanciaKm(latitude, longitude, cliente.latitude, cliente.longitude))
    if (regras.validaRaioCheckin && km > regras.raioCheckin) {
      const texto = `Não foi possível realizar o checkin pois a distância atual para o cliente (${km} km) é superior a máxima permitida (${regras.raioCheckin} km)!`
      await Mensagem.alerta(justificado(texto))
      return
    }
    Object.assign(registro, { checkinRealizado: true, latitudeCheckin: latitude, longitudeCheckin: longitude })
  } catch (erro) {
    Log.log(erro)
  } finally {
    registro.desabilitaCheckin = false
  }
}
