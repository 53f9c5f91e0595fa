/** The invoices that the ERP issued to the representative's customers. Nothing on the phone changes them. */
import { leData } from '@/base/utils/Data'
import { BaseDados } from '@/dados/db/BaseDados'
import { BaseDadosFiltro, type Filtro, FiltroCondicao, FiltroOperacao } from '@/dados/db/BaseDadosFiltro'
import type { ItemNotaFiscal, NotaFiscal as RegistroNota } from '@/dados/model/faturamento'
import type { Produto } from '@/dados/model/produtos'
import { TipoJuncao } from '@/empresa/configurador/TipoJuncao'
import { VisaoDinamica } from '@/empresa/configurador/VisaoDinamica'
import { type ConstrutorJuncao, VisaoDinamicaJuncao } from '@/empresa/configurador/VisaoDinamicaJuncao'

export interface ItemComProduto extends ItemNotaFiscal {
  produto?: Produto
}

/** A billed item in a customer's history. */
export interface ItemFaturado extends ItemComProduto {
  /** Issue date of the item's invoice. */
  dataEmissaoOrdenacao?: Date
}

/** What was billed in one month or on one day under one CFOP type. */
export interface SomaFaturada {
  /** The day, or the month's first day, at local midnight. */
  dataEmissaoOrdenacao?: Date
  /** "C" for a billing, "R" for a shipment. */
  tipoCfop?: string
  total?: number
}

const FATURADO = 'F'
const DEVOLVIDO = 'D'
/** The invoice is `Nota` in every statement: the company's layout may join its table too. */
const ITENS_COM_NOTA = `NotaFiscal AS Nota
  JOIN ItemNotaFiscal ON ItemNotaFiscal.Serie = Nota.Serie AND ItemNotaFiscal.Numero = Nota.Numero`

export const NotaFiscal = {
  async carregar(serie?: string, numero?: number): Promise<RegistroNota | undefined> {
    return serie && numero ? BaseDados.buscarPrimeiro('NotaFiscal', { serie, numero }) : undefined
  },

  async carregarItem(serie?: string, numero?: number, sequencia?: number): Promise<ItemComProduto | undefined> {
    if (!serie || !numero || !sequencia) return undefined
    const item = await BaseDados.buscarPrimeiro('ItemNotaFiscal', { serie, numero, sequencia })
    return item && { ...item, produto: await BaseDados.buscarPrimeiro('Produto', { idProduto: item.idProduto }) }
  },

  /** A customer's invoices as the company's layout lists them: all, or those of one day. */
  busca(idCliente: number, dia?: Date) {
    const filtro = BaseDadosFiltro.create().addFiltro('NotaFiscal.id_Cliente', FiltroCondicao.IGUAL, idCliente)
    if (dia) filtro.addPeriodo('NotaFiscal.Data_Emissao', dia, dia)
    return VisaoDinamica.buscar<RegistroNota>('NotaFiscal', filtro)
  },

  /** The billed and the returned items of one invoice, as the company's layout lists them. */
  buscaItens(serie: string, numero: number) {
    const filtro = emSituacao(FATURADO, DEVOLVIDO)
      .addFiltro('ItemNotaFiscal.Serie', FiltroCondicao.IGUAL, serie)
      .addFiltro('ItemNotaFiscal.Numero', FiltroCondicao.IGUAL, numero)
    return VisaoDinamica.buscar<ItemComProduto>('ItemNotaFiscal', filtro, undefined, true)
  },

  /**
   * Everything billed to a customer, newest invoice first, each item with all its columns.
   *
   * Without a product they are rows of the layout `ItemNotaFiscal`; with one, its plain records, which need no layout.
   */
  async buscaItensNotaFiscal(idCliente: number, idProduto?: number): Promise<ItemFaturado[]> {
    if (idProduto) return NotaFiscal.buscaItensProdutos(idCliente, [idProduto])
    const dados = comNota(VisaoDinamicaJuncao.create('ItemNotaFiscal').addAgrupadorCargaTotal('ItemNotaFiscal'))
    const filtro = faturadosPara(idCliente)
    return porEmissao(await VisaoDinamica.buscarDados<ItemComNota>('ItemNotaFiscal', filtro, undefined, dados))
  },

  /** The plain records for any number of products, in one statement. */
  async buscaItensProdutos(idCliente: number, idsProdutos: readonly number[]): Promise<ItemFaturado[]> {
    const filtro = faturadosPara(idCliente).addFiltroEm('ItemNotaFiscal.id_Produto', idsProdutos)
    const dados = comNota(VisaoDinamicaJuncao.create('ItemNotaFiscal'))
    return porEmissao(await VisaoDinamica.buscarVisao<ItemComNota>(dados, filtro))
  },

  /** The products that were ever billed to a customer, each once. */
  async buscaIdsProdutosVendidos(idCliente: number): Promise<number[]> {
    const filtro = faturadosPara(idCliente)
    const { linhas } = await BaseDados.consulta(
      `SELECT DISTINCT ItemNotaFiscal.id_Produto FROM ${ITENS_COM_NOTA}
       WHERE ItemNotaFiscal.id_Produto IS NOT NULL AND ${filtro.getSql()}`,
      filtro.getDados(),
    )
    return linhas.map(([idProduto]) => Number(idProduto))
  },

  /**
   * What was billed to a customer by month, newest first; or, with both dates, by day from `dataInicial` up to the day
   * before `dataFinal`. An invoice belongs to its stored UTC date.
   */
  async buscaItensNotaFiscalCustom(idCliente: number, dataInicial?: Date, dataFinal?: Date): Promise<SomaFaturada[]> {
    const filtro = faturadosPara(idCliente)
    const porDia = dataInicial && dataFinal
    if (porDia) {
      filtro.addFiltro('Nota.Data_Emissao', FiltroCondicao.MAIOR, dataInicial)
      filtro.addFiltro('Nota.Data_Emissao', FiltroCondicao.MENOR, dataFinal)
    }
    const { linhas } = await BaseDados.consulta(
      `SELECT STRFTIME(?, Nota.Data_Emissao) AS Dia, ItemNotaFiscal.Tipo_CFOP, SUM(ItemNotaFiscal.Valor_Fatura) AS Total
       FROM ${ITENS_COM_NOTA} WHERE ${filtro.getSql()} GROUP BY 1, 2 ORDER BY 1 ${porDia ? 'ASC' : 'DESC'}`,
      [porDia ? '%Y-%m-%d' : '%Y-%m-01', ...filtro.getDados()],
    )
    return linhas.map(([dia, tipoCfop, total]) => ({
      dataEmissaoOrdenacao: leData(dia),
      tipoCfop: (tipoCfop as string | null) ?? undefined,
      total: (total as number | null) ?? undefined,
    }))
  },

  calculaTotal(somas: readonly SomaFaturada[]): number {
    return somas.reduce((soma, { total }) => soma + (total ?? 0), 0)
  },
}

type ItemComNota = ItemFaturado & { nota: RegistroNota }

function comNota(visao: ConstrutorJuncao) {
  return visao
    .addJuncao(TipoJuncao.INNER, 'NotaFiscal', ['Serie', 'Numero'], 'Nota')
    .addJuncaoColuna('dataEmissao')
    .getDados()
}

function porEmissao(itens: ItemComNota[]): ItemFaturado[] {
  for (const item of itens) item.dataEmissaoOrdenacao = item.nota.dataEmissao
  return itens.sort((a, b) => Number(b.dataEmissaoOrdenacao ?? 0) - Number(a.dataEmissaoOrdenacao ?? 0))
}

function faturadosPara(idCliente: number): Filtro {
  return emSituacao(FATURADO).addFiltro('Nota.id_Cliente', FiltroCondicao.IGUAL, idCliente)
}

/** An item without a situation is a billed one. */
function emSituacao(...situacoes: string[]): Filtro {
  const filtro = BaseDadosFiltro.create().beginExpression()
  for (const situacao of [null, ...situacoes]) {
    filtro.addFiltro('ItemNotaFiscal.Situacao', FiltroCondicao.IGUAL, situacao).addOperacao(FiltroOperacao.OR)
  }
  return filtro.endExpression()
}
