/** One showing of a tab of the order list: its rows, the marks for a synchronisation, and the ways into an order. */
import { reactive, shallowReactive } from 'vue'
import { Mensagem } from '@/base/mensagem/Mensagem'
import { navegacao } from '@/base/navegacao/navegacao'
import { Sessao } from '@/base/sessao/Sessao'
import { criaLista } from '@/componentes/lista/Lista'
import type { PosicaoPedido } from '@/componentes/lista/pesquisa/posicoesPedido'
import { PedidoPosicao } from '@/dados/model/pedidos'
import type { LinhaPedido } from '@/modulos/pedido/consultas/listagemPedidos'
import { type Aba, buscaConfiguracoes, type ConfiguracoesLista, loadPedido, loadPedidoPendente } from './abas'
import { sincronizaMarcados } from './sincronizaMarcados'

const CAPA = 'home-menu-lateral.pedido-manutencao.capa'
/** How many of the newest orders are shown while the rest are read; more than fill a tablet's screen. */
const PRIMEIRAS = 40

export type TelaPedidos = ReturnType<typeof PedidoHomeController>

export function PedidoHomeController(aba: Aba) {
  const estado = shallowReactive({
    configuracoes: undefined as ConfiguracoesLista | undefined,
    posicoesSelecionadas: [] as PosicaoPedido[],
  })
  /** The ids of the orders marked for a synchronisation. */
  const marcados = reactive(new Set<number>())

  const lista = criaLista<LinhaPedido>({
    entidade: 'Pedido',
    primeiras: aba === 'todos' ? PRIMEIRAS : undefined,
    async busca(limite) {
      estado.configuracoes ??= await buscaConfiguracoes(aba)
      const posicoes = estado.posicoesSelecionadas.map(({ idPosicaoPedido }) => idPosicaoPedido)
      return aba === 'todos'
        ? loadPedido(posicoes, limite)
        : loadPedidoPendente(estado.configuracoes.isUtilizaSaldoFlex)
    },
  })

  /** Rejects when the read failed. */
  function recarrega(): Promise<void> {
    marcados.clear()
    return lista.carrega()
  }

  /** Alerts on a failure: an empty list would look like "all sent". */
  function atualiza(): Promise<void> {
    return recarrega().catch(() => Mensagem.alerta('Não foi possível carregar os pedidos!'))
  }

  function marcaPedidoSincronizacao({ idPedido, posicao }: LinhaPedido) {
    // Where only marked orders are sent, one that awaits resending must be markable too, or it would never go.
    const isReenvio =
      posicao === PedidoPosicao.AGUARDANDO_REENVIO && estado.configuracoes?.isTipoSincronizacaoPedidoPorPedido
    if ((posicao === PedidoPosicao.PENDENTE || isReenvio) && !marcados.delete(idPedido)) marcados.add(idPedido)
  }

  return {
    aba,
    estado,
    marcados,
    lista,
    recarrega,
    atualiza,
    filtrarPosicoes: atualiza,
    marcaPedidoSincronizacao,

    manutencaoPedido(linha: LinhaPedido) {
      if (marcados.size) return marcaPedidoSincronizacao(linha)
      const action = linha.posicao === PedidoPosicao.PENDENTE ? 'alterar' : 'consultar'
      navegacao.vai(CAPA, { action, idPedido: linha.idPedido })
    },

    novoPedido(tipoTransacaoPadrao?: number) {
      navegacao.vai(CAPA, { action: 'incluir', tipoTransacaoPadrao })
    },

    async executaAcaoSincronizacao() {
      const pedidos = lista.linhas?.filter(({ idPedido }) => marcados.has(idPedido)) ?? []
      if (!(await Mensagem.confirmacao('Deseja sincronizar os pedidos?'))) return marcados.clear()
      await sincronizaMarcados(pedidos)
      // A run closes the profile when its login has moved to another phone.
      if (!Sessao.perfil) return
      // Reload even after a failure: some orders may have been sent, and must no longer open for editing.
      estado.configuracoes = await buscaConfiguracoes(aba).catch(() => estado.configuracoes)
      await atualiza()
    },
  }
}
