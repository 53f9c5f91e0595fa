/** Commercial terms and the small tables that every company keeps by hand. */
import type { Registro } from '../tipos'
import { LISTA } from './precos'

/** Kinds of due date. */
const VENCIMENTOS = 1
const A_VISTA = 2
const APRESENTACAO = 3
const REMESSA_TRANSPORTE = 4

interface Condicao {
  id: number
  descricao: string
  forma?: string
  tipo: number
  /** Days until each due date. */
  dias: number[]
  /** Negative for a discount. */
  percentual?: number
  minimo?: number
  inativa?: boolean
}

export const CONDICOES: Condicao[] = [
  { id: 1, descricao: 'À vista', forma: 'Pix ou depósito', tipo: A_VISTA, dias: [0], percentual: -3 },
  { id: 2, descricao: '28 dias', forma: 'Boleto', tipo: VENCIMENTOS, dias: [28] },
  { id: 3, descricao: '30/60 dias', forma: 'Boleto', tipo: VENCIMENTOS, dias: [30, 60], minimo: 50 },
  { id: 4, descricao: '28/56/84 dias', forma: 'Boleto', tipo: VENCIMENTOS, dias: [28, 56, 84], minimo: 80 },
  {
    id: 5,
    descricao: '30/60/90/120 dias',
    forma: 'Boleto',
    tipo: VENCIMENTOS,
    dias: [30, 60, 90, 120],
    percentual: 2.5,
    minimo: 150,
  },
  { id: 6, descricao: 'Contra apresentação', tipo: APRESENTACAO, dias: [5] },
  { id: 7, descricao: 'Remessa, sem cobrança', tipo: REMESSA_TRANSPORTE, dias: [] },
  { id: 8, descricao: '45 dias', forma: 'Cheque', tipo: VENCIMENTOS, dias: [45], inativa: true },
  // Due dates that the representative types.
  { id: 999, descricao: 'Vencimentos informados', tipo: VENCIMENTOS, dias: [30] },
]

/** The terms that a customer may have as his own. */
export const CONDICOES_DE_CLIENTE = CONDICOES.filter(({ id }) => id <= 5)

const TRANSPORTADORES = [
  'Frota própria',
  'Rodosul Cargas',
  'Transportes Três Vales',
  'Expresso Litoral',
  'Via Norte Logística',
  'Cargueiro do Planalto',
  'Retira na fábrica',
  'Ligeirinho Encomendas',
]

const numera = (chave: string, descricoes: string[]): Registro[] =>
  descricoes.map((descricao, posicao) => ({ [chave]: posicao + 1, descricao }))

export const CONDICOES_COMERCIAIS = {
  LocalCobranca: numera('idLocalCobranca', ['Carteira', 'Banco, cobrança simples', 'Banco, cobrança registrada']),
  CondicaoPagamento: CONDICOES.map(({ id, descricao, forma, tipo, dias, minimo, inativa }) => ({
    idCondicaoPagamento: id,
    descricao,
    formaPagamento: forma ?? null,
    tipoVencimento: tipo,
    quantidadeVencimentos: dias.length || 1,
    valorMinimoParcela: minimo ?? 0,
    idLocalCobranca: forma === 'Boleto' ? 3 : 1,
    ativo: inativa ? 0 : 1,
  })),
  CondicaoPagamentoAcrescimo: CONDICOES.filter(({ percentual }) => percentual).map(({ id, percentual }) => ({
    idCondicaoPagamento: id,
    sequencia: 1,
    percentual,
  })),
  CondicaoListaPrecoProduto: CONDICOES.filter(({ inativa }) => !inativa).flatMap(({ id, percentual }) =>
    [LISTA.PADRAO, LISTA.ATACADO, LISTA.REDE].map((idListaPrecoProduto) => ({
      idCondicaoPagamento: id,
      idListaPrecoProduto,
      percentual: percentual ?? 0,
    })),
  ),
  DescontoEspecial: [
    { idDescontoEspecial: 1, descricao: 'Cliente fiel', percentualDesconto: 3 },
    { idDescontoEspecial: 2, descricao: 'Cliente ouro', percentualDesconto: 5 },
    { idDescontoEspecial: 3, descricao: 'Verba de propaganda', percentualDesconto: 2 },
  ],
  EspecieSaida: [
    { idEspecieSaida: 1, descricao: 'Venda de produção', tipoPedido: 3 },
    { idEspecieSaida: 2, descricao: 'Venda a consumidor', tipoPedido: 1 },
    { idEspecieSaida: 3, descricao: 'Bonificação', tipoPedido: null },
    { idEspecieSaida: 4, descricao: 'Remessa em comodato', tipoPedido: null },
    { idEspecieSaida: 5, descricao: 'Venda em feira', tipoPedido: 3 },
  ],
  Transportador: TRANSPORTADORES.map((descricao, posicao) => ({
    idTransportador: posicao + 1,
    descricao,
    telefone: 5133330100 + posicao,
    ativo: posicao < 7 ? 1 : 0,
  })),
  ZonaVenda: numera('idZonaVenda', ['Sul', 'Sudeste', 'Nordeste', 'Centro-Oeste', 'Norte']),
  Holding: numera('idHolding', ['Grupo Vila Rica', 'Rede Compre Junto']),
  GrupoCadastro: [
    { idGrupoCadastro: 1, descricao: 'Lojista', idListaPadrao: LISTA.PADRAO },
    { idGrupoCadastro: 2, descricao: 'Atacadista', idListaPadrao: LISTA.ATACADO },
    { idGrupoCadastro: 3, descricao: 'Rede', idListaPadrao: LISTA.REDE },
    { idGrupoCadastro: 4, descricao: 'Consumidor', idListaPadrao: null },
  ],
  Destacador: numera('idDestacador', [
    'Conferir grade',
    'Enviar catálogo',
    'Cliente novo',
    'Entrega agendada',
    'Etiqueta do cliente',
  ]),
  PosicaoPedido: Object.entries({
    1: 'Não faturado',
    2: 'Bloqueado',
    3: 'Recusado',
    22: 'Faturado',
    31: 'Faturado',
    32: 'Não faturado',
    33: 'Parcialmente faturado',
    39: 'Cancelado',
    41: 'Bloqueado',
    42: 'Parcialmente bloqueado',
    43: 'Liberado',
    99: 'Cancelado',
  }).map(([idPosicaoPedido, descricao]) => ({ idPosicaoPedido: Number(idPosicaoPedido), descricao })),
  AcaoTelemarketing: numera('idAcao', [
    'Oferta da coleção',
    'Cobrança amigável',
    'Pós-venda',
    'Reativação',
    'Pesquisa',
  ]),
  Operador: numera('idOperador', ['Daniela Scheffer', 'Jonas Aguiar', 'Priscila Munhoz']),
  // The quantities offered while items are scanned at a fair.
  ConfiguradorGenericoValor: ['1', '6', '12', '24'].map((valor, posicao) => ({
    chavePai: 'scanner',
    chave: `quantidade${posicao + 1}`,
    valor,
  })),
} satisfies Record<string, Registro[]>
