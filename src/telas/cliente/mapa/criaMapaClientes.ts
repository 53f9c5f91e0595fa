/** What the two customer maps share: the representative's position, and customers with their windows around it. */
import { shallowReactive } from 'vue'
import { Log } from '@/base/log/Log'
import { Falha, textoDaFalha } from '@/base/utils/Falha'
import { type ModeloMapa, VornMapa } from '@/componentes/mapa/VornMapa'
import type { Cliente } from '@/dados/model/clientes'
import { posicaoCliente } from '@/modulos/cliente/ClientesProximos'
import { type Coordenada, posicao } from '@/plataforma/posicao'
import { criaMarcadores } from '../marcadores/criaMarcadores'
import JanelaCliente from './JanelaCliente.vue'

export function criaMapaClientes() {
  const marcadores = criaMarcadores()
  const estado = shallowReactive<{ mapa?: ModeloMapa /** Why there is no map. */; motivo?: string }>({})
  // Numbers the calls of exibe; the highest belongs to the newest.
  let montagens = 0

  return {
    estado,
    legenda: marcadores.legenda,

    // Centre and own position are separate: the radius map passes one point for both, while the
    // map of a single customer is centred on him.
    async monta(centro: Coordenada, aqui: Coordenada, clientes: readonly Partial<Cliente>[]): Promise<ModeloMapa> {
      // Awaited first, so that the marker data is loaded before the customers are handed to their
      // windows below.
      await marcadores.carrega(clientes)
      const mapa = VornMapa.create(centro.latitude, centro.longitude)
      mapa.addMarker({ position: aqui, content: '<p>Você está aqui!</p>' })
      for (const cliente of clientes) {
        const local = posicaoCliente(cliente)
        // Without a position there is nothing to place: he is left out and the others are still
        // drawn.
        if (!local) continue
        // Bound to this customer's position, so that his window can ask for the route without
        // knowing the map or the start.
        const tracaRota = (onComplete: (trecho: google.maps.DirectionsLeg) => void) =>
          mapa.setRota({ origin: aqui, destination: local, provideRouteAlternatives: false, onComplete })
        mapa.addMarker(
          { position: local, icon: 'img/factory.png', content: JanelaCliente },
          { cliente, local, tracaRota },
        )
      }
      return mapa
    },

    /** Shows the map that the work gives. After a failure the former one stays; of two under way the newer counts. */
    async exibe(trabalho: () => Promise<ModeloMapa>): Promise<void> {
      const montagem = ++montagens
      estado.motivo = undefined
      try {
        const mapa = await trabalho()
        // If runs 1 and 2 overlap and 1 ends last, montagens is already 2, and the map of run 1 is
        // dropped.
        if (montagem === montagens) estado.mapa = mapa
      } catch (erro) {
        Log.error(erro)
        // An outdated run is still logged, but may not put its reason over the result of the newer
        // one.
        if (montagem === montagens) estado.motivo = textoDaFalha(erro, 'Não foi possível carregar o mapa.')
      }
    },
  }
}

export function buscaPosicaoAtual(): Promise<Coordenada> {
  // Gives the failure a text about the position and passes the original error along.
  return posicao.atual().catch((erro) => {
    throw new Falha('Não foi possível obter a sua posição.', erro)
  })
}
