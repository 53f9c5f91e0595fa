/** A product's starting price: its own or the customer's, replaced by that of a repeated sale or of a list. */
import { buscaVarios } from '@/dados/db/buscaVarios'
import type { ItemNotaFiscal } from '@/dados/model/faturamento'
import type { FaixaListaPrecoCliente } from '@/dados/model/precos'
import type { Produto } from '@/dados/model/produtos'
import { Configuracoes } from '@/empresa/configuracoes/Configuracoes'
import { CondicaoListaPrecoProduto } from '@/modulos/lista-preco/CondicaoListaPrecoProduto'
import { precoAvulso } from '@/modulos/lista-preco/faixas'
import { ListaPrecoCliente } from '@/modulos/lista-preco/ListaPrecoCliente'
import { ListaPrecoPedido } from '@/modulos/lista-preco/ListaPrecoPedido'
import type { OpcaoLista } from '@/modulos/lista-preco/precos/precosLista'
import { arredondaPreco, numero } from '../calculo/numeros'
import { PedidoItemInicializadorDesconto } from '../calculo/PedidoItemInicializadorDesconto'
import type { Contexto } from './configuracoesBrowser'
import { avaliaEscolha } from './criaItemPedido'
import { criaEscolha, definePreco, type Escolha } from './Escolha'

export interface ProdutoComPreco {
  escolha: Escolha
  /** Absent where the company's products have no list to choose. */
  listasDisponiveis?: OpcaoLista[]
  /** The customer has prices of his own, but none for this product. */
  carregouPrecoCadastroProduto: boolean
  faixaListaPrecoCliente?: FaixaListaPrecoCliente
}

/** By product, the sale that the order is to repeat. */
export type VendasRepetidas = ReadonlyMap<number | undefined, ItemNotaFiscal>

const { ACEITA_DATA_ENTREGA_ITEM } = Configuracoes.constantes

/** For any number of products, in their order and in a few statements. Fails rather than guess a price. */
export async function carregaPrecos(
  produtos: readonly Produto[],
  vendas: VendasRepetidas,
  contexto: Contexto,
): Promise<ProdutoComPreco[]> {
  const { configuracoes } = contexto
  const [grupos, faixasCliente, opcoes] = await Promise.all([
    buscaVarios('GrupoProduto', { idGrupoProduto: produtos.map(({ idGrupoProduto }) => idGrupoProduto) }),
    buscaFaixasCliente(produtos, contexto),
    buscaOpcoes(produtos, contexto),
  ])
  const linhas = produtos.map((produto, posicao): ProdutoComPreco => {
    const faixa = faixasCliente.find(({ idProduto }) => idProduto === produto.idProduto)
    const grupo = grupos.find(({ idGrupoProduto }) => idGrupoProduto === produto.idGrupoProduto)
    const preco = comPercentual(faixa?.preco || produto.preco, grupo?.percentualDescontoAcrescimo, produto)
    return {
      escolha: inicializaDadosItem(produto, preco, vendas.get(produto.idProduto), contexto),
      listasDisponiveis: opcoes?.[posicao],
      carregouPrecoCadastroProduto: configuracoes.isPrecoCliente && !faixa?.preco,
      faixaListaPrecoCliente: faixa,
    }
  })
  const semPrecoCliente = linhas.filter((linha) => !linha.faixaListaPrecoCliente?.preco)
  if (opcoes) await loadPrecoLista(semPrecoCliente, vendas, contexto)
  for (const { escolha } of linhas) avaliaEscolha(escolha, contexto)
  return linhas
}

function inicializaDadosItem(produto: Produto, preco: number, venda: ItemNotaFiscal | undefined, contexto: Contexto) {
  const { configuracoes, pedido } = contexto
  const escolha = criaEscolha(produto, configuracoes.transacao.tipo)
  escolha.percentualDesconto = configuracoes.percentualDescontoEspecial
  const vendida = numero(venda?.quantidadeVendida)
  escolha[configuracoes.isTipoTransacaoUnicaPedido ? configuracoes.transacao.quantidade : 'quantidade'] = vendida
  const precoVenda =
    venda && !configuracoes.isInicializaPrecoListaItemHistorico
      ? arredondaPreco(numero(venda.valorTotalItem) / vendida, produto)
      : undefined
  definePreco(escolha, precoAvulso(precoVenda ?? preco))
  if (configuracoes.getAceitaDataEntregaItem === ACEITA_DATA_ENTREGA_ITEM.ACEITA_INICIALIZA_DATA_PEDIDO) {
    escolha.dataEntrega = pedido.dataEntrega
  }
  return escolha
}

async function loadPrecoLista(linhas: ProdutoComPreco[], vendas: VendasRepetidas, contexto: Contexto): Promise<void> {
  const { configuracoes, pedido } = contexto
  const perguntas = linhas.map(({ escolha: { idProduto, quantidade }, listasDisponiveis = [] }) => ({
    idProduto,
    quantidade,
    idListaPrecoProduto: escolheLista(listasDisponiveis, vendas.get(idProduto), contexto),
  }))
  const precos = await ListaPrecoPedido.buscaPrecos(perguntas)
  const aoPrecoDaLista: Escolha[] = []
  for (const [posicao, { escolha }] of linhas.entries()) {
    const preco = precos[posicao]
    if (!preco?.preco) {
      // A representative with lists of his own can't sell a product that has no price in them.
      if (configuracoes.isPossuiListasRepresentante) definePreco(escolha, precoAvulso(0))
      continue
    }
    const { valorUnitario: precoVenda } = escolha
    escolha.idListaPrecoProduto = numero(perguntas[posicao]?.idListaPrecoProduto)
    definePreco(escolha, preco)
    if (!vendas.has(escolha.idProduto) || configuracoes.isInicializaPrecoListaItemHistorico)
      aoPrecoDaLista.push(escolha)
    else mantemPrecoVenda(escolha, precoVenda, contexto)
  }
  await CondicaoListaPrecoProduto.inicializaPercentualItens(aoPrecoDaLista, pedido)
}

function mantemPrecoVenda(escolha: Escolha, precoVenda: number, { configuracoes }: Contexto): void {
  escolha.carregadoPrecoPromocional = false
  escolha.valorUnitario = precoVenda
  if (configuracoes.isInicializaDescontoValorUnitarioLiquido) {
    Object.assign(escolha, PedidoItemInicializadorDesconto.calculaPerdentualDesconto(escolha, precoVenda))
  }
  escolha.precoHistorico = escolha.valorUnitario
}

/**
 * The repeated sale's list, else the mix's first, the header's or the customer's; none if that one lacks the product.
 */
function escolheLista(opcoes: OpcaoLista[], venda: ItemNotaFiscal | undefined, { configuracoes, pedido }: Contexto) {
  const id =
    venda?.idListaPrecoProduto ||
    (configuracoes.isUtilizaMixProdutos && opcoes[0]?.chave) ||
    configuracoes.listaPrecoCapaPedido?.idListaPrecoProduto ||
    pedido.cliente.idListaPreco
  return opcoes.find(({ chave }) => chave === id)?.chave
}

function buscaOpcoes(produtos: readonly Produto[], { configuracoes, pedido }: Contexto) {
  if (!configuracoes.isUtilizaListaPrecoSim || configuracoes.isUtilizaListaPrecoCliente) return undefined
  const { listaPrecoCapaPedido: daCapa } = configuracoes
  const listas = configuracoes.isBloqueiaAlteracaoListaPrecoItens && daCapa ? [daCapa] : pedido.listasPreco
  return ListaPrecoPedido.montaListas(listas, produtos)
}

/** Of each product, the range for the smallest quantities comes first. */
async function buscaFaixasCliente(produtos: readonly Produto[], { configuracoes, pedido }: Contexto) {
  if (!configuracoes.isPrecoCliente) return []
  const ids = produtos.map(({ idProduto }) => idProduto)
  const faixas = await ListaPrecoCliente.buscaFaixas(pedido.idCliente, ids)
  return faixas.sort(
    (a, b) => numero(a.idCombinacao) - numero(b.idCombinacao) || numero(a.sequencia) - numero(b.sequencia),
  )
}

function comPercentual(valor: number | undefined, percentual: number | undefined, produto: Produto): number {
  const preco = numero(valor)
  return percentual ? arredondaPreco(preco + (preco * percentual) / 100, produto) : preco
}
