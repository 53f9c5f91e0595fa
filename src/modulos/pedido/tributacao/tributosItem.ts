/**
 * An item's taxes. The server's stay valid only while the inputs of their request (`entradasTributacao`) are unchanged;
 * that rule is kept here, not in the screens. Without them the phone calculates only the IPI.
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
  /** The MVA that was sent. The item holds the server's adjusted one, which would be adjusted twice if sent back. */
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
 * The inputs of each item's latest requests, and how many of them are running. If the inputs change and then change
 * back, the older request's answer is still dropped: the rates that it used have been replaced.
 */
const consultas = new WeakMap<ObjetoItem, { entradas: string; emCurso: number }>()
/** How many times each item is waiting in the `naSuaVez` queue. */
const esperas = new WeakMap<ObjetoItem, number>()

/** Asks for the taxes of the items that have none and aren't already waiting for them. The items must be priced. */
export function completaTributacao(itens: readonly ObjetoItem[]): Promise<void> {
  return calculaTributacaoItens(itens.filter((item) => !item.possuiDadosTributacao && !isAguardando(item)))
}

/** Whether the item is queued, or has a request running for its present inputs; any other answer will be dropped. */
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

/** Marks the item's taxes as valid for its present inputs or, if `tributado` is given, for the inputs in it. */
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

/** Clears the tax amounts and the server's discount; a discount that the user typed over it stays. */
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
 * Calculates the IPI on the phone while the server's taxes are missing. Skipped when the server is going to be asked,
 * unless the item already has an IPI from when it was offline, which must follow its total.
 */
export function calculaIPI(item: ObjetoItem): void {
  if (item.possuiDadosTributacao) return
  if (!item.valorIpi && item.pedido.emMemoria.isCalculaTributacao && Network.isOnline()) return
  item.baseIpi = item.valorTotalLiquido
  if (item.idSituacaoTributariaIpi === IPI.TRIBUTADO && item.clienteIpiSuspenso === NAO) {
    item.valorIpi = percentualDe(numero(item.baseIpi), item.percentualIpi)
  }
}

/**
 * Leaves out the order's gross total, though the request sends it: a change to one item would drop the taxes of all.
 */
function entradasTributacao(item: ObjetoItem): string {
  const { idCliente, tipoPedido, zonaFranca, frete } = item.pedido
  const { liquido, bruto } = calculaTotaisTributaveis(item, item.pedido)
  const doItem = [item.idProduto, item.tipoTransacao, liquido.toFixed(2), bruto.toFixed(2)]
  return [...doItem, idCliente, tipoPedido, !!zonaFranca, numero(frete)].join(' ')
}
