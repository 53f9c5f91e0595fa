/** The customers within a chosen radius of the representative. */
import { shallowReactive } from 'vue'
import { Loading } from '@/base/mensagem/Loading'
import { Falha } from '@/base/utils/Falha'
import { criaCirculo } from '@/componentes/mapa/criaCirculo'
import type { Cliente } from '@/dados/model/clientes'
import { ClientesProximos, clientesNoRaio } from '@/modulos/cliente/ClientesProximos'
import { buscaPosicaoAtual, criaMapaClientes } from './criaMapaClientes'

/** From this radius on, in km, this zoom. */
const ZOOMS = [
  [35, 9],
  [20, 10],
  [10, 11],
  [6, 12],
  [3, 13],
] as const
/**
 * Used below the smallest step of 3 km. The starting 5 km pass over 35, 20, 10 and 6 and stop at
 * 3, so the zoom is 13; with 2 km no step fits and it is 14.
 */
const ZOOM_MAXIMO = 14
const CARREGANDO_MAPA = 'Carregando mapa....'

export function ClienteMapaClientesProximosController() {
  const { estado, legenda, monta, exibe } = criaMapaClientes()
  const dados = shallowReactive({ distancia: 5, exibirRaio: false })
  // Kept between calls, so that another radius needs no second read of the customers; entra
  // empties it.
  let clientes: Cliente[] | undefined
  let circulo: ReturnType<typeof criaCirculo> | undefined

  async function montaMapa() {
    if (!clientes) {
      clientes = await ClientesProximos.buscar().catch((erro) => {
        throw new Falha('Não foi possível buscar os clientes.', erro)
      })
      Loading.exibeLoading(CARREGANDO_MAPA)
    }
    const aqui = await buscaPosicaoAtual()
    // Read once, after the position is there, so that customers and zoom go by the same radius
    // even if it is changed while the map is built.
    const { distancia } = dados
    const mapa = await monta(aqui, aqui, clientesNoRaio(clientes, aqui, distancia))
    // The first step that fits is taken, so the table must run from the largest radius down.
    mapa.setZoom(ZOOMS.find(([raio]) => distancia >= raio)?.[1] ?? ZOOM_MAXIMO)
    // The circle needs the drawn map. The switch goes back to off because a new map gets a circle
    // of its own.
    mapa.onComplete = (desenhado) => {
      dados.exibirRaio = false
      circulo = criaCirculo(desenhado, aqui)
    }
    return mapa
  }

  /** The overlay doesn't wait for the map service, which may never answer. */
  const exibeClientesProximos = () =>
    Loading.durante(clientes ? CARREGANDO_MAPA : 'Buscando clientes....', () => exibe(montaMapa))

  return {
    estado,
    dados,
    legenda,
    exibeClientesProximos,

    entra(): Promise<void> {
      clientes = undefined
      return exibeClientesProximos()
    },

    exibeRaio(): void {
      if (!circulo) return
      dados.exibirRaio = !dados.exibirRaio
      circulo.setVisible(dados.exibirRaio)
      // Kilometres to metres: 5 becomes 5000. The distance may have changed since the circle was
      // made.
      circulo.setRadius(dados.distancia * 1000)
    },
  }
}
