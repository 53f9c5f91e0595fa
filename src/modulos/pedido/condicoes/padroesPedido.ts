/** What a new order starts with: some values at once, the others from the company's settings. */
import { Log } from '@/base/log/Log'
import { Sessao } from '@/base/sessao/Sessao'
import { BaseDados } from '@/dados/db/BaseDados'
import { TipoRepresentante } from '@/dados/model/clientes'
import { TIPO_VENCIMENTO, TipoPercentualCondicaoPagamento } from '@/dados/model/condicoes'
import { PedidoPosicao, TIPO_TRANSACAO_COMODATO, TIPO_TRANSACAO_VENDA, TipoPedido } from '@/dados/model/pedidos'
import { inteiro } from '@/empresa/configuracoes/ajuste'
import { Configuracoes } from '@/empresa/configuracoes/Configuracoes'
import { relogio } from '@/plataforma/relogio'
import { seisEntradas } from '../calculo/cascata'
import { inicializaDataEntrega } from '../dataEntrega'
import type { ObjetoPedido } from '../ObjetoPedido'
import { isRemessa } from '../transacoes'
import { CondicaoPagamentoAcrescimo } from './CondicaoPagamentoAcrescimo'
import { buscaConfiguracoes, buscaEmMemoria } from './configuracoesPedido'
import { EspecieSaida } from './EspecieSaida'
import { TipoPedidoInicializador } from './TipoPedido'

export function inicializaDadosPedido(pedido: ObjetoPedido, tipoTransacaoPadrao?: number): void {
  const { perfil } = Sessao
  Object.assign(pedido, {
    listaDescontoAcrescimo: seisEntradas(),
    listaCondicaoPagamento: seisEntradas(),
    posicao: PedidoPosicao.PENDENTE,
    dataInclusao: relogio.agora(),
    dataUltimaAlteracaoMobile: relogio.agora(),
    percentualDescontoEspecial: 0,
    valorIcms: 0,
    margemLucroEnquadramento: 0,
    tipoPedido: TipoPedido.INDUSTRIALIZACAO,
    tipoRepresentante: TipoRepresentante.REPRESENTANTE,
    idListaPrecoProduto: 0,
    tipoTransacao: tipoTransacaoPadrao || TIPO_TRANSACAO_VENDA,
    tipoPercentualCondicaoPagamento: TipoPercentualCondicaoPagamento.ACRESCIMO,
    zonaFranca: false,
    clienteForaRota: false,
    enviaEmail: false,
    idRepresentante: perfil?.isSupervisor() ? undefined : perfil?.idRepresentante,
  } satisfies Partial<ObjetoPedido>)
  pedido.calculaValorTotal()
  pedido.possuiDadosTributacao = false
  pedido.padroesLidos = lePadroes(pedido)
}

/** The header's list for a customer without one of his own; 0 for none. */
export async function buscaListaPadrao({ tipoTransacao }: ObjetoPedido): Promise<number> {
  const lidas = await Configuracoes.busca(
    'isAceitaListaCapaPedido',
    'getCodListaPrecoPadraoPedido',
    'getCodListaPrecoPadraoComodato',
  )
  if (!lidas.isAceitaListaCapaPedido) return 0
  const comodato = tipoTransacao === TIPO_TRANSACAO_COMODATO && inteiro(lidas.getCodListaPrecoPadraoComodato)
  return comodato || inteiro(lidas.getCodListaPrecoPadraoPedido) || 0
}

/** A failed read leaves its fields as they are. `leCondicaoRemessa` runs last, so that its percentage type wins. */
async function lePadroes(pedido: ObjetoPedido): Promise<void> {
  const [dataEntrega, idEspecieSaida, configuracoes, emMemoria] = await Promise.all([
    inicializaDataEntrega(),
    EspecieSaida.getEspeciePadrao(pedido).catch(Log.error),
    buscaConfiguracoes(),
    buscaEmMemoria(),
    leCapa(pedido).catch(Log.error),
  ])
  Object.assign(pedido, { dataEntrega, dataEntregaPadrao: new Date(dataEntrega), configuracoes, emMemoria })
  if (idEspecieSaida) pedido.idEspecieSaida = idEspecieSaida
  if (isRemessa(pedido.tipoTransacao)) await leCondicaoRemessa(pedido).catch(Log.error)
}

async function leCapa(pedido: ObjetoPedido): Promise<void> {
  const lidas = await Configuracoes.busca(
    'getTipoFreteTransportadora',
    'getTipoPedido',
    'getTransportador',
    'getAceitaDescontoAcrescimoCondicaoPagamento',
  )
  pedido.tipoFrete = inteiro(lidas.getTipoFreteTransportadora) || 0
  pedido.tipoPedido = TipoPedidoInicializador.inicializa(lidas.getTipoPedido) ?? pedido.tipoPedido
  if (lidas.getTransportador) pedido.idTransportador = lidas.getTransportador
  pedido.idListaPrecoProduto = await buscaListaPadrao(pedido)
  const modos = Configuracoes.constantes.ACEITA_DESCONTO_ACRESCIMO_CONDICAO_PAGAMENTO
  const modo = inteiro(lidas.getAceitaDescontoAcrescimoCondicaoPagamento)
  if (modo === modos.SIM_PADRÃO_DESCONTO || modo === modos.SIM_SOMENTE_DESCONTO) {
    pedido.tipoPercentualCondicaoPagamento = TipoPercentualCondicaoPagamento.DESCONTO
  }
}

async function leCondicaoRemessa(pedido: ObjetoPedido): Promise<void> {
  const tipoVencimento = TIPO_VENCIMENTO.REMESSA_TRANSPORTE
  const condicao = await BaseDados.buscarPrimeiro('CondicaoPagamento', { tipoVencimento })
  // Read before the term is set: if this fails, the order gets no term rather than one without its percentages.
  const dados = condicao && (await CondicaoPagamentoAcrescimo.carregaDados(condicao.idCondicaoPagamento))
  pedido.idCondicaoPagamento = condicao?.idCondicaoPagamento ?? 0
  if (dados) CondicaoPagamentoAcrescimo.aplica(dados, pedido)
}
