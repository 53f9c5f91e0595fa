/** The list from which the order's customer is chosen: all active customers, or those of today's route. */
import { shallowReactive } from 'vue'
import { Log } from '@/base/log/Log'
import { criaLista } from '@/componentes/lista/Lista'
import { Saida } from '@/componentes/Saida'
import type { Cliente } from '@/dados/model/clientes'
import { Configuracoes } from '@/empresa/configuracoes/Configuracoes'
import type { Marcadores } from '@/modulos/cliente/ClienteMarcador'
import { ClienteBrowser } from '@/modulos/pedido/condicoes/ClienteBrowser'
import { Rota } from '@/modulos/rota/Rota'
import { criaMarcadores, PRIMEIRAS } from '@/telas/cliente/marcadores/criaMarcadores'
import { alertaLimiteCredito } from '@/telas/limite-credito/alertaLimiteCredito'
import { voltaCapa } from '../capa/voltaCapa'
import type { MolduraPedido } from '../PedidoController'
import { criaEscolhaCliente, escolheCliente, validaBloqueio } from './escolheCliente'

export type LinhaBrowser = Cliente & Marcadores

export function PedidoBrowserClienteController({ pedido }: MolduraPedido) {
  const estado = shallowReactive({ utilizaVendaRotaDiaria: false, exibeSomenteClientesRota: true })
  const marcadores = criaMarcadores()

  const lista = criaLista<LinhaBrowser>({
    primeiras: PRIMEIRAS,
    async busca(limite) {
      const clientesHoje = await carregaRota()
      const isSomenteRota = estado.utilizaVendaRotaDiaria && estado.exibeSomenteClientesRota
      const clientes = await (isSomenteRota ? buscaDaRota(clientesHoje) : ClienteBrowser.busca(false, [], limite))
      await marcadores.carrega(clientes.slice(0, PRIMEIRAS))
      return clientes
    },
  })
  lista.exibePesquisa = true

  /** Today's route; empty if it can't be read. It is kept in `dadosRota`, from which `clienteForaRota` is set. */
  async function carregaRota(): Promise<number[]> {
    estado.utilizaVendaRotaDiaria = await Configuracoes.isUtilizaVendasRotaDiaria()
    const ids = estado.utilizaVendaRotaDiaria ? await Rota.buscaClientesHoje().catch(Log.error) : []
    pedido.dadosRota.clientesHoje = ids ?? []
    return ids ?? []
  }

  /** Clears the rows first, so that a failed read doesn't leave those of the other filter on the screen. */
  function defineSomenteRota(sim: boolean): Promise<void> {
    estado.exibeSomenteClientesRota = sim
    lista.linhas = undefined
    return lista.carrega().catch(() => {})
  }

  return {
    estado,
    lista,
    marcadores,
    onChangeExibeClientesRota: () => defineSomenteRota(!estado.exibeSomenteClientesRota),

    /** Switches the route filter back on each time the screen is shown. */
    async entra(): Promise<void> {
      if (!estado.exibeSomenteClientesRota) await defineSomenteRota(true)
    },

    /** The phone's back button: an order without a customer has no header to return to. */
    voltar: () => (pedido.cliente.idCliente ? voltaCapa() : Saida.sairPedido()),

    selecionarCliente: criaEscolhaCliente(async ({ idCliente }: Pick<Cliente, 'idCliente'>) => {
      await validaBloqueio(idCliente)
      await escolheCliente(pedido, idCliente)
      await alertaLimiteCredito(pedido)
      voltaCapa()
    }),
  }
}

/** In visiting order; a customer on two routes stands at his first stop. */
async function buscaDaRota(clientesHoje: readonly number[]): Promise<LinhaBrowser[]> {
  if (!clientesHoje.length) return []
  const clientes = await ClienteBrowser.busca(true, clientesHoje)
  return clientes.sort((a, b) => clientesHoje.indexOf(a.idCliente) - clientesHoje.indexOf(b.idCliente))
}
