/** Reads all that the product browser knows of some products, in a number of statements that doesn't grow with them. */

import { Log } from '@/base/log/Log'
import { BaseDadosFiltro } from '@/dados/db/BaseDadosFiltro'
import { buscaVarios } from '@/dados/db/buscaVarios'
import type { Produto } from '@/dados/model/produtos'
import { GridProcessadorExpressao, type LinhaProcessada } from '@/empresa/configurador/GridProcessadorExpressao'
import { VisaoDinamica } from '@/empresa/configurador/VisaoDinamica'
import { VisaoDinamicaDados } from '@/empresa/configurador/VisaoDinamicaDados'
import { Imagem, type LocalImagem } from '@/empresa/imagem/Imagem'
import { Estoque } from '@/modulos/estoque/Estoque'
import { type ItemFaturado, NotaFiscal } from '@/modulos/nota-fiscal/NotaFiscal'
import type { Contexto } from './configuracoesBrowser'
import type { Escolha } from './Escolha'
import { LAYOUT_PRODUTOS } from './PedidoVisaoDinamicaProduto'
import { carregaPrecos, type ProdutoComPreco, type VendasRepetidas } from './precoInicial'

export interface Ficha extends ProdutoComPreco {
  /** With all its columns, its joined records and its texts; frozen, so that Vue doesn't make it reactive. */
  readonly produto: Produto & LinhaProcessada
  /** Its quantities go through a grid, or through its combinations. */
  readonly utilizaBotaoGrade: boolean
  /** That grid is a closed one: the product is ordered in boxes. */
  readonly utilizaGradeFechada: boolean
  readonly utilizaBotaoCombinacao: boolean
  /** Its combinations that have a quantity; `Selecao` keeps this up to date. */
  itensCombinacao: Escolha[]
  readonly imagem?: LocalImagem
  /** Absent where the company shows no stock, and when it couldn't be read. */
  readonly quantidadeEstoque?: number
  readonly marcadorCompradoAnteriormente: boolean
  /** What was billed to the customer, newest first. */
  readonly itensNotaFiscal: readonly ItemFaturado[]
}

/** Fails when prices, grids or combinations can't be read. Data that is only displayed is logged and left out. */
export async function leFichas(ids: number[], vendas: VendasRepetidas, contexto: Contexto): Promise<Ficha[]> {
  const { configuracoes, pedido } = contexto
  const se = (isUsado: boolean) => (isUsado ? ids : [])
  const [comPreco, caixas, combinacoes, imagemDe, estoques, comprados, faturados] = await Promise.all([
    buscaProdutos(ids).then((produtos) => carregaPrecos(produtos, vendas, contexto)),
    buscaVarios('GradeFechada', { idProduto: se(configuracoes.isAceitaGradeFechada) }),
    buscaVarios('Combinacao', {
      idProduto: se(configuracoes.isUtilizaCombinacao && configuracoes.isTipoTransacaoUnicaPedido),
    }),
    Imagem.buscaPrimeirasImagens('PRODUTO', ids),
    configuracoes.isExibeQuantidadeEstoque ? Estoque.buscaQuantidades(ids).catch(Log.error) : undefined,
    buscaVarios('PrecoVenda', {
      idErp: [pedido.cliente.idErp],
      idProduto: se(configuracoes.isExibeCompradoAnteriormente),
    }).catch(Log.error),
    configuracoes.isExibeHistoricoBrowserProduto && pedido.idCliente
      ? NotaFiscal.buscaItensProdutos(pedido.idCliente, ids).catch(Log.error)
      : undefined,
  ])
  return comPreco.map((linha) => {
    const { idProduto, produto } = linha.escolha
    const isDele = (registro: { idProduto?: number }) => registro.idProduto === idProduto
    Object.assign(produto, { faixaListaPrecoCliente: linha.faixaListaPrecoCliente })
    GridProcessadorExpressao.processa(LAYOUT_PRODUTOS, [produto])
    const utilizaGradeFechada = caixas.some(isDele)
    return {
      ...linha,
      produto: Object.freeze(produto),
      utilizaBotaoGrade: utilizaGradeFechada || (configuracoes.isAceitaGrade && !!produto.idGrade),
      utilizaGradeFechada,
      utilizaBotaoCombinacao: combinacoes.some((combinacao) => isDele(combinacao) && Number(combinacao.ativo) === 1),
      itensCombinacao: [],
      imagem: imagemDe(idProduto),
      quantidadeEstoque: estoques && (estoques.get(idProduto) ?? 0),
      marcadorCompradoAnteriormente: !!comprados?.some(isDele),
      itensNotaFiscal: faturados?.filter(isDele) ?? [],
    }
  })
}

function buscaProdutos(ids: number[]): Promise<Produto[]> {
  const filtro = BaseDadosFiltro.create().addFiltroEm('Produto.id_Produto', ids)
  return VisaoDinamica.buscarVisao<Produto>(VisaoDinamicaDados.montaVisaoCargaTotal(LAYOUT_PRODUTOS), filtro)
}
