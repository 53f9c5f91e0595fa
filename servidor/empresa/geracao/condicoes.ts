/** Commercial terms and the small tables that every company keeps by hand. */
import type { Registro } from '../tipos'
import { telefoneFixo } from './documentos'
import { LISTA } from './precos'

/** Kinds of due date. */
const VENCIMENTOS = 1
/**
 * Terms 1 and 9 are of this kind, both with `dias` of [0]. In historico.ts an instalment of 0 days
 * gives no open title, so sales on these terms leave none.
 */
const A_VISTA = 2
const APRESENTACAO = 3
/**
 * REMESSA takes the first row of this kind, and historico.ts compares the term of a sale with that
 * very object. A second row of the same kind would still be treated there as charged.
 */
const REMESSA_TRANSPORTE = 4

export interface Condicao {
  /**
   * The number carries meaning: up to 5 a term may be a customer's own, 999 is written out again
   * in exemplos.ts, and the keys of LISTAS_POR_CONDICAO repeat it. Renumber a term in those places
   * too.
   */
  id: number
  descricao: string
  /**
   * 'Boleto' is compared as text, here and in historico.ts, and gives collection place 3; any
   * other text, or none, gives 1.
   */
  forma?: string
  tipo: number
  /** Days until each due date. */
  dias: number[]
  /** One after the other on the order's prices; negative for discounts. */
  percentuais?: number[]
  /** Least total of an order, and the least instalment that its head tells of. */
  minimo?: number
  /**
   * Left out means active. An inactive term is still exported, with `ativo` 0, and
   * CONDICOES_DE_CLIENTE goes by number and does not look at this.
   */
  inativa?: boolean
}

/**
 * Percentages apply in sequence, not as a sum: term 9 takes 100 to 97 and then to 95.06. Term 7
 * has no due dates at all, so code that divides by the length of `dias` must leave it out first.
 */
export const CONDICOES: Condicao[] = [
  { id: 1, descricao: 'À vista', forma: 'Pix ou depósito', tipo: A_VISTA, dias: [0], percentuais: [-3] },
  { id: 2, descricao: '28 dias', forma: 'Boleto', tipo: VENCIMENTOS, dias: [28] },
  { id: 3, descricao: '30/60 dias', forma: 'Boleto', tipo: VENCIMENTOS, dias: [30, 60], minimo: 100 },
  { id: 4, descricao: '28/56/84 dias', forma: 'Boleto', tipo: VENCIMENTOS, dias: [28, 56, 84], minimo: 150 },
  {
    id: 5,
    descricao: '30/60/90/120 dias',
    forma: 'Boleto',
    tipo: VENCIMENTOS,
    dias: [30, 60, 90, 120],
    percentuais: [2.5],
    minimo: 300,
  },
  { id: 6, descricao: 'Contra apresentação', tipo: APRESENTACAO, dias: [5] },
  { id: 7, descricao: 'Remessa, sem cobrança', tipo: REMESSA_TRANSPORTE, dias: [] },
  { id: 8, descricao: '45 dias', forma: 'Cheque', tipo: VENCIMENTOS, dias: [45], inativa: true },
  { id: 9, descricao: 'Antecipado', forma: 'Pix ou depósito', tipo: A_VISTA, dias: [0], percentuais: [-3, -2] },
  // Due dates that the representative types.
  { id: 999, descricao: 'Vencimentos informados', tipo: VENCIMENTOS, dias: [21, 35, 49] },
]

/** The term of whatever leaves the company without being sold. */
export const REMESSA = CONDICOES.find(({ tipo }) => tipo === REMESSA_TRANSPORTE) as Condicao

/** The terms that a customer may have as his own. */
export const CONDICOES_DE_CLIENTE = CONDICOES.filter(({ id }) => id <= 5)

/** By their numbers, from 1. */
const DESCONTOS_ESPECIAIS = [
  { descricao: 'Cliente fiel', percentual: 3 },
  { descricao: 'Cliente ouro', percentual: 5 },
  { descricao: 'Verba de propaganda', percentual: 2 },
]

/**
 * Numbers start at 1, so 2 reads index 1 and gives 5. Null and 0 both mean no discount and give 0;
 * a number without a row, such as 4, throws.
 */
export const percentualEspecial = (id: number | null) => (id ? DESCONTOS_ESPECIAIS[id - 1].percentual : 0)

/**
 * The place in the list makes both the number and the telephone, so add new ones at the end:
 * inserting one shifts those after it, and carrier 1 is the default of examples and invoices.
 * Places from the eighth on are exported as inactive.
 */
const TRANSPORTADORES = [
  'Frota própria',
  'Carga Mansa Transportes',
  'Transportes Três Porteiras',
  'Expresso Maré Baixa',
  'Bússola do Norte Cargas',
  'Cargueiro da Coxilha',
  'Retira na fábrica',
  'Ligeirinho de Pano',
]

/** Terms that go with a price list, and what each adds to its prices there; only companies that tie them use this. */
const LISTAS_POR_CONDICAO: [lista: number, condicoes: Record<number, number>][] = [
  [LISTA.PADRAO, { 1: -3, 2: 0, 3: 0, 4: 0, 5: 2.5, 9: -5, 999: 0 }],
  [LISTA.ATACADO, { 1: -5, 2: -2, 3: 0, 9: -7 }],
  [LISTA.PONTA_DE_ESTOQUE, { 1: 0, 9: 0 }],
]

/**
 * Makes rows numbered from 1, with the name of the number's column given by `chave`: for
 * 'idHolding' the first row is { idHolding: 1, descricao: 'Grupo Vila Rica' }. Reordering the
 * descriptions renumbers them.
 */
const numera = (chave: string, descricoes: string[]): Registro[] =>
  descricoes.map((descricao, posicao) => ({ [chave]: posicao + 1, descricao }))

/**
 * Built once, when the module loads, so whoever imports it shares the same rows. `Object.entries`
 * turns numeric keys into text, which is why they go through `Number` again. Term 7 has an empty
 * `dias` and still counts one due date, because 0 falls through `||` to 1. `satisfies` checks the
 * rows against Registro and keeps the exact table names in the type.
 */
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
  CondicaoPagamentoAcrescimo: CONDICOES.flatMap(({ id, percentuais = [] }) =>
    percentuais.map((percentual, indice) => ({ idCondicaoPagamento: id, sequencia: indice + 1, percentual })),
  ),
  CondicaoListaPrecoProduto: LISTAS_POR_CONDICAO.flatMap(([idListaPrecoProduto, condicoes]) =>
    Object.entries(condicoes).map(([id, percentual]) => ({
      idCondicaoPagamento: Number(id),
      idListaPrecoProduto,
      percentual,
    })),
  ),
  DescontoEspecial: DESCONTOS_ESPECIAIS.map(({ descricao, percentual }, indice) => ({
    idDescontoEspecial: indice + 1,
    descricao,
    percentualDesconto: percentual,
  })),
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
    telefone: telefoneFixo(51, posicao),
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
