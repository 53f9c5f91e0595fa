/** The rules of the product's pop-up: which fields it offers, how they follow each other, and what "Ok" keeps. */
import { Configuracoes } from '@/empresa/configuracoes/Configuracoes'
import {
  calculaAcrescimoPeloPercentual,
  calculaPercentualPeloAcrescimo,
  concluiDesconto,
  type DadosDesconto,
  inicializaAceitacaoDesconto,
  inicializadorPercentualDescontoItem,
} from '../calculo/aceitacaoDesconto'
import { ItemPedidoDesconto } from '../calculo/ItemPedidoDesconto'
import { numero } from '../calculo/numeros'
import { PedidoItemInicializadorDesconto as Inicializador } from '../calculo/PedidoItemInicializadorDesconto'
import { TRANSACOES } from '../transacoes'
import type { ConfiguracoesBrowser } from './configuracoesBrowser'
import { baseAcrescimo, type Escolha } from './Escolha'
import type { Ficha } from './leFichas'

const DIGITADOS = [
  'valorUnitario',
  'valorUnitarioLiquido',
  'ordemCompra',
  'valorAcrescimoVirtual',
  'valorAcrescimo',
  'percentualDesconto',
  'percentualAcrescimo',
  'curso',
  'dataEntrega',
  'observacao',
  ...TRANSACOES.map(({ quantidade }) => quantidade),
] as const

type CampoDigitado = (typeof DIGITADOS)[number]
type Digitados = Partial<Pick<Escolha, CampoDigitado>>
export type CampoProduto = CampoDigitado | 'percentualDescontoBotaoCalculo'

/** The pop-up's own record. Fields that are empty or 0 when it opens are left out. */
export type DadosProduto = Digitados & DadosDesconto

const { ACEITA_VALOR_UNITARIO, UTILIZA_ORDEM_COMPRA, PERCENTUAL_DESCONTO_ITEM, PERCENTUAL_ACRESCIMO_ITEM } =
  Configuracoes.constantes

const temOrdemCompra = (configuracoes: ConfiguracoesBrowser) =>
  configuracoes.getUtilizaOrdemCompra === UTILIZA_ORDEM_COMPRA.ITEM
const temDesconto = (configuracoes: ConfiguracoesBrowser) =>
  configuracoes.getPercentualDescontoItem !== PERCENTUAL_DESCONTO_ITEM.NAO
const temAcrescimo = (configuracoes: ConfiguracoesBrowser) =>
  configuracoes.getPercentualAcrescimoItem !== PERCENTUAL_ACRESCIMO_ITEM.NAO
const temQuantidades = (ficha: Ficha, configuracoes: ConfiguracoesBrowser) =>
  configuracoes.isQuantidadeNoProduto && !ficha.utilizaBotaoCombinacao

/** Whether a tap opens the pop-up. `observacao` and `valorAcrescimoVirtual` alone aren't enough. */
export function isAceitaDadosProduto(ficha: Ficha, configuracoes: ConfiguracoesBrowser): boolean {
  return (
    configuracoes.getAceitaValorUnitario !== ACEITA_VALOR_UNITARIO.NAO ||
    configuracoes.isValorAcrescimoItem ||
    temDesconto(configuracoes) ||
    temAcrescimo(configuracoes) ||
    temQuantidades(ficha, configuracoes) ||
    temOrdemCompra(configuracoes) ||
    configuracoes.isUtilizaIndiceCurso ||
    configuracoes.isAceitaDataEntregaItem
  )
}

export function loadCamposDadosProduto(
  ficha: Ficha,
  configuracoes: ConfiguracoesBrowser,
  isListaValorFixo: boolean,
): CampoProduto[] {
  const { getAceitaValorUnitario: aceitaValor, isGeraPercentualDescontoAcrescimo: isDerivado } = configuracoes
  const isPrecoAberto =
    aceitaValor === ACEITA_VALOR_UNITARIO.SIM ||
    (aceitaValor === ACEITA_VALOR_UNITARIO.SIM_ITEM_NAO_PROMOCIONAL && !ficha.escolha.carregadoPrecoPromocional)
  const preco = configuracoes.isInicializaDescontoValorUnitarioLiquido ? 'valorUnitarioLiquido' : 'valorUnitario'
  const se = (isOferecido: unknown, ...campos: CampoProduto[]) => (isOferecido ? campos : [])
  return [
    se(isPrecoAberto && !isListaValorFixo, preco),
    se(temOrdemCompra(configuracoes), 'ordemCompra'),
    se(isDerivado, 'valorAcrescimoVirtual'),
    se(configuracoes.isValorAcrescimoItem && !isDerivado, 'valorAcrescimo'),
    se(temDesconto(configuracoes) && !configuracoes.isAceitaBotaoCalculo, 'percentualDesconto'),
    se(temAcrescimo(configuracoes), 'percentualAcrescimo'),
    se(configuracoes.isUtilizaIndiceCurso && ficha.produto.indiceCurso, 'curso'),
    se(configuracoes.isAceitaDataEntregaItem, 'dataEntrega'),
    se(temQuantidades(ficha, configuracoes), ...configuracoes.transacoesOferecidas.map(({ quantidade }) => quantidade)),
    se(configuracoes.isAceitaObservacaoItem, 'observacao'),
    se(temDesconto(configuracoes) && configuracoes.isAceitaBotaoCalculo, 'percentualDescontoBotaoCalculo'),
  ].flat()
}

export function criaDadosProduto(escolha: Escolha, configuracoes: ConfiguracoesBrowser): DadosProduto {
  return { ...informados(escolha), ...inicializaAceitacaoDesconto(escolha, configuracoes.isAceitaBotaoCalculo) }
}

/** What typing in one field does to the others. */
export function derivaCampos(
  campo: CampoProduto,
  dados: DadosProduto,
  ficha: Ficha,
  configuracoes: ConfiguracoesBrowser,
): void {
  const { escolha } = ficha
  const base = baseAcrescimo(escolha, ficha.itensCombinacao)
  const derivacoes: Partial<Record<CampoProduto, () => void>> = {
    valorUnitarioLiquido: () => inicializadorPercentualDescontoItem(dados, escolha, configuracoes.isAceitaBotaoCalculo),
    percentualDesconto() {
      if (!configuracoes.isInicializaDescontoValorUnitarioLiquido) return
      const { percentualDesconto, valorUnitario } = dados
      dados.valorUnitarioLiquido = percentualDesconto
        ? Inicializador.calculaPercentualValorLiquido(escolha, percentualDesconto)
        : valorUnitario
    },
    valorAcrescimoVirtual() {
      dados.percentualAcrescimo = calculaPercentualPeloAcrescimo(base, dados.valorAcrescimoVirtual)
    },
    percentualAcrescimo() {
      if (!configuracoes.isGeraPercentualDescontoAcrescimo) return
      dados.valorAcrescimoVirtual = calculaAcrescimoPeloPercentual(base, dados.percentualAcrescimo)
    },
    percentualDescontoBotaoCalculo: () => ItemPedidoDesconto.calculaDesconto(dados),
  }
  derivacoes[campo]?.()
}

/** The changes that "Ok" makes. An emptied quantity or date keeps its former value; other fields are taken as typed. */
export function mudancasDe(
  dados: DadosProduto,
  escolha: Escolha,
  configuracoes: ConfiguracoesBrowser,
): Partial<Escolha> {
  const { percentualDesconto = 0, itensDesconto } = concluiDesconto(dados, configuracoes.isAceitaBotaoCalculo)
  const quantidades = TRANSACOES.map(({ quantidade }) => [quantidade, dados[quantidade] ?? escolha[quantidade]])
  return {
    ...Object.fromEntries(quantidades),
    ...mudancaPreco(numero(dados.valorUnitario), escolha),
    dataEntrega: dados.dataEntrega ?? escolha.dataEntrega,
    valorAcrescimo: numero(dados.valorAcrescimo),
    percentualDesconto,
    itensDesconto,
    percentualAcrescimo: numero(dados.percentualAcrescimo),
    valorAcrescimoVirtual: numero(dados.valorAcrescimoVirtual),
    curso: dados.curso || undefined,
    ordemCompra: dados.ordemCompra ?? '',
    observacao: dados.observacao ?? '',
  }
}

/** Emptying the price, or typing the standard one, withdraws a typed price. */
function mudancaPreco(valorUnitario: number, escolha: Escolha): Partial<Escolha> {
  if (valorUnitario === escolha.valorUnitario) return {}
  const isRetirado = !valorUnitario || valorUnitario === escolha.valorUnitarioPadrao
  return { valorUnitario, precoDigitado: isRetirado ? undefined : valorUnitario }
}

function informados(registro: Digitados): Digitados {
  return Object.fromEntries(DIGITADOS.filter((campo) => registro[campo]).map((campo) => [campo, registro[campo]]))
}
