/**
 * An item's taxes. Those from the server count only while what they were asked for is unchanged; the rule stands here
 * and in no screen. Without them the phone works out the IPI alone.
 */
import { Network } from '@/base/aparelho/Network'
import { isSemResposta } from '@/empresa/integracao/respostas'
import { calculaTotaisTributaveis, percentualDe } from '../calculo/cadeiaPreco'
import { numero } from '../calculo/numeros'
import type { ObjetoItem } from '../ObjetoItem'
import { Calculador } from './Calculador'
import { naSuaVez } from './naSuaVez'

export interface Tributado {
  /** The inputs of the request, as one text to compare. */
  entradas: string
  /** The discount of the states' agreements, which the server put in the item's `valorDesconto`. */
  valorDesconto: number
  /** As it was sent: the item holds the server's, which may be adjusted and mustn't be adjusted again. */
  percentualMvaIcmsSt?: number
}

/** The "no" of the tax flags; their "yes" is 1. */
const NAO = 2
const IPI = { TRIBUTADO: 1, NAO_TRIBUTADO: 2 }
const ICMS_NAO_TRIBUTADO = 3

const VALORES = [
  'valorIpi',
  'baseIpi',
  'valorIcms',
  'baseIcms',
  'valorIcmsSt',
  'baseIcmsSt',
  'descontoIsencaoIcms',
] as const

/**
 * What each item's requests are under way for. Inputs that change and come back don't bring an older request back to
 * life: the rates that it went with have been replaced.
 */
const consultas = new WeakMap<ObjetoItem, { entradas: string; emCurso: number }>()
/** For each item, the calls of `calculaTributacaoItens` in which it still waits for its turn. */
const esperas = new WeakMap<ObjetoItem, number>()

/** Asks for the items that have no taxes and no prospect of them. They must have been priced. */
export function completaTributacao(itens: readonly ObjetoItem[]): Promise<void> {
  return calculaTributacaoItens(itens.filter((item) => !item.possuiDadosTributacao && !isAguardando(item)))
}

/** A request for other figures doesn't count: its answer will be dropped. */
function isAguardando(alvo: ObjetoItem): boolean {
  const item = alvo.pedido.observa(alvo)
  const consulta = consultas.get(item)
  return !!esperas.get(item) || (!!consulta?.emCurso && consulta.entradas === entradasTributacao(item))
}

function contaEspera(alvo: ObjetoItem, passo: 1 | -1): void {
  const item = alvo.pedido.observa(alvo)
  esperas.set(item, numero(esperas.get(item)) + passo)
}

/**
 * A few items at a time; fails at the end, with the first failure. After a request without an answer no further item is
 * asked for: each could wait out its time limit.
 */
export async function calculaTributacaoItens(itens: readonly ObjetoItem[]): Promise<void> {
  const falhas: unknown[] = []
  async function atende(item: ObjetoItem): Promise<void> {
    contaEspera(item, -1)
    if (item.pedido.isEncerrado || falhas.some(isSemResposta)) return
    await calculaTributacaoItem(item).catch((erro) => falhas.push(erro))
  }
  for (const item of itens) contaEspera(item, 1)
  await Promise.all(itens.map((item) => naSuaVez(() => atende(item))))
  if (falhas.length) throw falhas[0]
}

/** The item must have been priced. An answer that arrives after its inputs have changed is dropped. */
async function calculaTributacaoItem(alvo: ObjetoItem): Promise<void> {
  const item = alvo.pedido.observa(alvo)
  const entradas = entradasTributacao(item)
  const anterior = consultas.get(item)
  const consulta = anterior?.entradas === entradas ? anterior : { entradas, emCurso: 0 }
  consultas.set(item, consulta)
  consulta.emCurso++
  try {
    await buscaTributos(item, entradas, () => consultas.get(item) === consulta && entradasTributacao(item) === entradas)
  } finally {
    consulta.emCurso--
  }
}

async function buscaTributos(item: ObjetoItem, entradas: string, isAtual: () => boolean): Promise<void> {
  if (item.tributado?.entradas !== entradas) {
    const percentuais = await Calculador.inicializaItem(item)
    if (!percentuais || !isAtual() || item.pedido.isEncerrado) return
    Object.assign(item, percentuais)
  }
  const { percentualMvaIcmsSt } = item.tributado ?? item
  const tributos = await Calculador.calculaItem(item)
  if (!tributos || !isAtual()) return
  Object.assign(item, tributos)
  aceitaTributos(item, { entradas, valorDesconto: tributos.valorDesconto, percentualMvaIcmsSt })
  item.calculaValorTotal()
  item.pedido.somaItens()
}

/** The taxes that the item holds count for its figures as they are now, unless `tributado` names others. */
export function aceitaTributos(item: ObjetoItem, tributado?: Tributado): void {
  item.possuiDadosTributacao = true
  item.tributado = tributado ?? {
    entradas: entradasTributacao(item),
    valorDesconto: numero(item.valorDesconto),
    percentualMvaIcmsSt: item.percentualMvaIcmsSt,
  }
}

export function confereTributos(item: ObjetoItem): void {
  const { tributado } = item
  if (!tributado) return
  const isDescontoDoServidor = numero(item.valorDesconto) === tributado.valorDesconto
  if (!isDescontoDoServidor || tributado.entradas !== entradasTributacao(item)) descartaTributos(item)
}

/** The item's `valorDesconto` where it is the server's; 0 where it was typed. */
export function descontoTributario(item: ObjetoItem): number {
  const valorDesconto = numero(item.valorDesconto)
  return valorDesconto === item.tributado?.valorDesconto ? valorDesconto : 0
}

/** The amounts and the server's discount go; a discount that was typed over it stays. */
export function descartaTributos(item: ObjetoItem): void {
  if (numero(item.valorDesconto) === item.tributado?.valorDesconto) item.valorDesconto = 0
  for (const valor of VALORES) if (item[valor]) item[valor] = 0
  item.tributado = undefined
  item.possuiDadosTributacao = false
}

/** What an item knows of its taxes before the server is asked, from its product and the order's customer. */
export function inicializaDadosFiscais(item: ObjetoItem): void {
  const { cliente } = item.pedido
  descartaTributos(item)
  consultas.delete(item.pedido.observa(item))
  item.idSituacaoTributariaIcms = ICMS_NAO_TRIBUTADO
  item.clienteIcmsSuspenso = NAO
  item.percentualInterestadualUnico = NAO
  item.clienteIpiSuspenso = cliente.ipiSuspenso || NAO
  item.idSituacaoTributariaIpi = cliente.tributacaoIpi || item.produto?.tipoTributacaoIpi || IPI.NAO_TRIBUTADO
  item.percentualIpi = item.produto?.percentualIpi || undefined
}

/**
 * The phone's own IPI, while the server has given none. Where the server will be asked none is made, but one that was
 * made offline keeps following the item's total.
 */
export function calculaIPI(item: ObjetoItem): void {
  if (item.possuiDadosTributacao) return
  if (!item.valorIpi && item.pedido.emMemoria.isCalculaTributacao && Network.isOnline()) return
  item.baseIpi = item.valorTotalLiquido
  if (item.idSituacaoTributariaIpi === IPI.TRIBUTADO && item.clienteIpiSuspenso === NAO) {
    item.valorIpi = percentualDe(numero(item.baseIpi), item.percentualIpi)
  }
}

/** The order's gross total goes with the request too, but every other item moves it: it doesn't count here. */
function entradasTributacao(item: ObjetoItem): string {
  const { idCliente, tipoPedido, zonaFranca, frete } = item.pedido
  const { liquido, bruto } = calculaTotaisTributaveis(item, item.pedido)
  const doItem = [item.idProduto, item.tipoTransacao, liquido.toFixed(2), bruto.toFixed(2)]
  return [...doItem, idCliente, tipoPedido, !!zonaFranca, numero(frete)].join(' ')
}
