/** The home screen of one order: its customer and figures, the ways to its other screens, and the save. */
import { computed, shallowReactive } from 'vue'
import { Network } from '@/base/aparelho/Network'
import { Log } from '@/base/log/Log'
import { justificado, Mensagem } from '@/base/mensagem/Mensagem'
import { mostraFalha } from '@/base/mensagem/mostraFalha'
import { navegacao } from '@/base/navegacao/navegacao'
import { Saida } from '@/componentes/Saida'
import { PedidoPosicao, TIPO_TRANSACAO_BONIFICACAO, TIPO_TRANSACAO_TROCA } from '@/dados/model/pedidos'
import { ListaPrecoPedido } from '@/modulos/lista-preco/ListaPrecoPedido'
import { PedidoMargemLucro } from '@/modulos/pedido/calculo/PedidoMargemLucro'
import { carregaPosicoes } from '@/modulos/pedido/consultas/listagemPedidos'
import type { DadosHistorico } from '@/modulos/pedido/ObjetoPedido'
import { completaTributacao } from '@/modulos/pedido/tributacao/tributosItem'
import { consultaInformacoes } from '../acoes/consultasPedido'
import type { MolduraPedido } from '../PedidoController'
import { buscaConfiguracoesCapa, type ConfiguracoesCapa } from './configuracoesCapa'
import { recarregaPrecosListasItens } from './recarregaPrecos'
import { salvaPedido } from './salvaPedido'

export type Capa = ReturnType<typeof PedidoCapaController>
type Subtela = 'cliente-browser' | 'adicionais' | 'item' | 'descontos' | 'observacao' | 'destacadores'

/** Between the tap on the save button and its first question, in milliseconds. */
const PAUSA_GRAVACAO = 500
const PROMOCAO_MUDOU =
  'Um ou mais itens foram inseridos com o preço promocional da lista de preços, porém o valor promocional mudou!<br><br>Deseja recarregar o novo preço da lista em todos os itens do pedido?'

export function PedidoCapaController(moldura: MolduraPedido) {
  const { pedido, action } = moldura
  const idTela = navegacao.atual?.id
  const isEmFrente = navegacao.vigiaTela()
  const estado = shallowReactive({
    situacao: 'lendo' as 'lendo' | 'pronta' | 'gravando',
    /** Absent until they have been read once. */
    configuracoes: undefined as ConfiguracoesCapa | undefined,
  })
  /**
   * The `dadosHistorico` for which the item list was already opened. Opening it at every return would trap the user.
   */
  let encaminhado: DadosHistorico | undefined

  const enquadramento = computed(() => {
    const limites = estado.configuracoes?.margem
    return limites && PedidoMargemLucro.buscaEnquadramento(pedido.margemLucro, limites)
  })

  /** At each showing of the screen. */
  async function entra(): Promise<void> {
    const [carregou, configuracoes] = await Promise.all([
      moldura.cargaCompleta,
      buscaConfiguracoesCapa().catch(Log.error),
    ])
    if (!isEmFrente()) return
    if (!carregou) {
      navegacao.volta()
      return Mensagem.alerta('Não foi possível carregar o pedido!')
    }
    if (configuracoes) aplica(configuracoes)
    pedido.calculaValorTotal()
    guardaEnquadramento()
    // `salvaPedido` sets this, yet the order stays open if another screen was in front when the save ended.
    pedido.isEncerrado = false
    pedeTributos()
    if (estado.situacao === 'lendo') return inicia()
    if (pedido.dadosHistorico.idCliente && pedido.dadosHistorico !== encaminhado) {
      encaminhado = pedido.dadosHistorico
      abre('item')
    }
  }

  async function inicia(): Promise<void> {
    estado.situacao = 'pronta'
    if (action === 'incluir' && !pedido.cliente.idCliente) abre('cliente-browser')
    if (action === 'consultar') await carregaPosicoes([pedido]).catch(Log.error)
    if (action === 'alterar') await confereAlteracaoPromocoes().catch(mostraFalha)
  }

  function aplica(configuracoes: ConfiguracoesCapa): void {
    estado.configuracoes = configuracoes
    // Sorted by code, except that the exchange goes right after the bonus: hence the 0.5.
    const lugar = (tipo: number) => (tipo === TIPO_TRANSACAO_TROCA ? TIPO_TRANSACAO_BONIFICACAO + 0.5 : tipo)
    pedido.listaTransacoesDisponiveis = configuracoes.transacoes
      .map(({ tipo, descricao }) => ({ chave: tipo, valor: descricao }))
      .sort((a, b) => lugar(a.chave) - lugar(b.chave))
  }

  /** Updates the margin bands of the order and its items, which the lists show. A new customer or term changes them. */
  function guardaEnquadramento(): void {
    if (enquadramento.value) pedido.margemLucroEnquadramento = enquadramento.value
    const limites = estado.configuracoes?.margem
    if (!limites?.utilizaMargemLucro || action === 'consultar') return
    for (const item of pedido.itens) {
      item.margemLucroEnquadramento &&= PedidoMargemLucro.buscaEnquadramento(item.margemLucro, limites)
    }
  }

  /**
   * Asks in the background for the taxes that are missing, as any change to an item drops them. The save stores them.
   */
  function pedeTributos(): void {
    if (action === 'consultar' || pedido.posicao !== PedidoPosicao.PENDENTE) return
    if (pedido.emMemoria.isCalculaTributacao && Network.isOnline()) completaTributacao(pedido.itens).catch(() => {})
  }

  async function confereAlteracaoPromocoes(): Promise<void> {
    const mudou = await ListaPrecoPedido.verificaAlteracaoPrecosPromocionais(pedido.itens)
    const isAberto = navegacao.historia.telas.some(({ id }) => id === idTela)
    if (!mudou || !isAberto || !(await Mensagem.confirmacao(PROMOCAO_MUDOU))) return
    await recarregaPrecosListasItens(pedido)
    pedeTributos()
  }

  function sai(): void {
    if (isEmFrente()) navegacao.volta()
  }

  const isLivre = () => estado.situacao === 'pronta'

  function abre(subtela: Subtela): void {
    if (isLivre()) navegacao.vai(`home-menu-lateral.pedido-manutencao.${subtela}`)
  }

  return {
    estado,
    entra,
    abre,

    /** The band to show, where there is one. */
    margem: computed(() =>
      estado.configuracoes?.margem.utilizaMargemLucro && pedido.valorTotal ? enquadramento.value : undefined,
    ),

    /** The phone's back button. */
    async voltar(): Promise<void> {
      if (estado.situacao !== 'gravando') await Saida.sairPedido()
    },

    aceitacaoBrowserCliente(): void {
      if (action !== 'consultar') abre('cliente-browser')
    },

    async aceitacaoDescontos(): Promise<void> {
      if (!isLivre()) return
      if (estado.configuracoes?.aceitaPercentuais !== false) return abre('descontos')
      const aviso = 'O Kandoro não está configurado para aceitar os descontos/acréscimos na capa do pedido!'
      await Mensagem.alerta(justificado(aviso))
    },

    async consultaCliente(): Promise<void> {
      if (!isLivre()) return
      const { idCliente } = pedido.cliente
      if (idCliente) navegacao.vai('home-menu-lateral.cliente-consulta-detalhe', { action: 'consultar', idCliente })
      else await Mensagem.alerta('Por favor selecione um cliente!')
    },

    async exibeInformacoesPedido(): Promise<void> {
      if (pedido.posicao === PedidoPosicao.SINCRONIZADO) await consultaInformacoes(() => pedido)
    },

    /** Runs `acao` on the stored order, ignoring unsaved changes, and returns to the list if it succeeds. */
    async executa(acao: (idPedido: number) => Promise<boolean>): Promise<void> {
      if (pedido.idPedido && (await acao(pedido.idPedido))) sai()
    },

    async gravarPedido(): Promise<void> {
      if (!isLivre()) return
      estado.situacao = 'gravando'
      try {
        await new Promise((resolve) => setTimeout(resolve, PAUSA_GRAVACAO))
        guardaEnquadramento()
        if (await salvaPedido(moldura)) sai()
      } finally {
        estado.situacao = 'pronta'
      }
    },
  }
}
