/** The checks that an item must pass to enter an order, and again whenever the order is saved or sent. */
import { isSameDay } from 'date-fns'
import { Data } from '@/base/utils/Data'
import { equivale } from '@/base/utils/limites'
import { ValidaException } from '@/base/utils/ValidaException'
import { buscaVarios } from '@/dados/db/buscaVarios'
import { Configuracoes } from '@/empresa/configuracoes/Configuracoes'
import { ItemListaPrecoProduto } from '@/modulos/lista-preco/ItemListaPrecoProduto'
import { ListaPrecoPedido } from '@/modulos/lista-preco/ListaPrecoPedido'
import { ListaPrecoValidaQuantidadeMinima } from '@/modulos/lista-preco/limites/ListaPrecoValidaQuantidadeMinima'
import { ProdutoValidaQuantidade } from '@/modulos/produto/ProdutoValidaQuantidade'
import { numero, soma } from '../calculo/numeros'
import { buscaProdutos } from '../consultas/produtosItens'
import type { ObjetoItem } from '../ObjetoItem'
import { descricaoProduto, nomeItem, validaCamposItem } from './camposItem'
import { ValidaDescontoAcrescimoMaximo } from './ValidaDescontoAcrescimoMaximo'

/** Checks every item's own fields first, then the company's rules item by item. The data is read once for all items. */
export async function validaItens(itens: readonly ObjetoItem[], isBrowserProduto = false): Promise<void> {
  itens.forEach(validaCamposItem)
  const lidas = await Configuracoes.busca(
    'isBloqueiaQuantidadeMinimaProduto',
    'isBloqueiaQuantidadeMultiplaProduto',
    'isAceitaGrade',
    'isAceitaGradeFechada',
    'isUtilizaIndiceCurso',
    'isAceitaDataEntregaItem',
  )
  const produtoDe = await buscaProdutos(itens)
  const [validaPreco, itemListaDe, gradesFechadas, validaTransporte] = await Promise.all([
    ValidaDescontoAcrescimoMaximo.prepara(itens, produtoDe),
    ItemListaPrecoProduto.buscaVarios(itens.filter((item) => item.isTipoPedidoVenda())),
    buscaVarios('GradeFechada', { idProduto: lidas.isAceitaGradeFechada ? itens.map((item) => item.idProduto) : [] }),
    ListaPrecoPedido.preparaValidacaoTransporte(),
  ])
  const comGradeFechada = new Set(gradesFechadas.map(({ idProduto }) => idProduto))

  for (const item of itens) {
    const produto = produtoDe(item)
    validaPreco(item)
    ListaPrecoValidaQuantidadeMinima.validaQuantidade(item, itemListaDe(item))
    if (lidas.isBloqueiaQuantidadeMinimaProduto) ProdutoValidaQuantidade.validaQuantidadeMinima(item)
    if (lidas.isBloqueiaQuantidadeMultiplaProduto) ProdutoValidaQuantidade.validaQuantidadeMultipla(item)
    if (lidas.isAceitaGrade && produto?.idGrade) validaGrade(item)
    if (comGradeFechada.has(item.idProduto)) validaGradeFechada(item, isBrowserProduto)
    if (lidas.isUtilizaIndiceCurso && produto?.indiceCurso) validaCursoProduto(item)
    if (lidas.isAceitaDataEntregaItem) validaDataEntregaItem(item)
    validaTransporte(item.pedido, item.idListaPrecoProduto)
  }
}

function validaGrade(item: ObjetoItem): void {
  if (isRateada(item.itensGrade, item.quantidade)) return
  throw new ValidaException(`O rateio da quantidade do item (${nomeItem(item)}) na grade está inválido!`, item.indice)
}

/** In the product browser one choice may hold several closed grids, of which each becomes an item. */
function validaGradeFechada(item: ObjetoItem, isBrowserProduto: boolean): void {
  const { itensGradeFechadaOriginal: digitados = [] } = item
  const isCerta = isBrowserProduto
    ? digitados.length > 0 && isRateada(digitados, item.quantidadeEscolhida)
    : isRateada(item.itensGrade, item.quantidade)
  if (isCerta) return
  const recusa = `O rateio da quantidade do item (${nomeItem(item)}) na grade fechada está inválido!`
  throw new ValidaException(recusa, item.indice)
}

function isRateada(tamanhos: readonly { quantidade?: number }[], quantidade: number | undefined): boolean {
  return equivale(
    soma(tamanhos, (tamanho) => tamanho.quantidade),
    numero(quantidade),
  )
}

function validaCursoProduto(item: ObjetoItem): void {
  if (numero(item.curso)) return
  const produto = `${item.idProduto} - ${descricaoProduto(item)}`
  const recusa = `Curso do item ${produto}<br> deve ser informada devido ao produto possuir indice informado`
  throw new ValidaException(recusa, item.indice)
}

/** An item with the order's date follows it, so that date is left to the checks of the header. */
function validaDataEntregaItem(item: ObjetoItem): void {
  if (!item.dataEntrega || isSameDay(item.dataEntrega, item.pedido.dataEntrega ?? 0)) return
  if (Data.isDataMaiorIgualDataAtual(item.dataEntrega)) return
  const recusa = `A data de entrega do item(${nomeItem(item)}) não pode ser inferior a data atual`
  throw new ValidaException(recusa, item.indice)
}
