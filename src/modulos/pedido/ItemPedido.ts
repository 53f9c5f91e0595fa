import { buscaVarios } from '@/dados/db/buscaVarios'
import type { ItemPedido as RegistroItem } from '@/dados/model/pedidos'
import { calculaCursoValor } from './calculo/cadeiaPreco'
import { seisEntradas } from './calculo/cascata'
import { colunasDe } from './colunas'
import { buscaProdutos } from './consultas/produtosItens'
import { ObjetoItem } from './ObjetoItem'
import type { ObjetoPedido } from './ObjetoPedido'
import { buscaTransacao, type Transacao } from './transacoes'
import { aceitaTributos, inicializaDadosFiscais } from './tributacao/tributosItem'
import { validaItens } from './validacao/validaItens'

/** A record, a stored item with its lists, or another item object. */
export type DadosItem = Partial<RegistroItem> &
  Partial<Pick<ObjetoItem, 'produto' | 'combinacao' | 'itensGrade' | 'itensDesconto' | 'valorAcrescimoVirtual'>> &
  Pick<ObjetoItem, 'valorCursoAplicado' | 'precoHistorico' | 'tributado'>

/** An object with one quantity field for each transaction type, such as a row of the product browser. */
export type QuantidadesPorTipo = Partial<Record<Transacao['quantidade'], number>> & { tipoTransacao?: number }

/** Copied even where the company's dictionary has no column for them: the price and the checks need them. */
const SEMPRE = [
  'tipoTransacao',
  'idCombinacao',
  'idListaPrecoProduto',
  'valorUnitarioPadrao',
  'indiceCurso',
  'curso',
  'carregadoPrecoPromocional',
] as const

/** Makes the item objects of an order. */
export const ItemPedido = {
  /** Items are added by scanning their labels, or by typing in the product browser. */
  TIPO_MODO_ACEITACAO_SCANNER: 0,
  TIPO_MODO_ACEITACAO_DIGITACAO: 1,

  /**
   * Makes an item from `dados`, copying its sizes and discounts; it isn't added to `pedido.itens`. Reads nothing: if
   * `dados` has no `produto`, call `carregaProdutos`. A stored item's taxes are taken as valid; a copy of another item
   * object keeps that item's `tributado`.
   */
  carregar(dados: DadosItem, pedido: ObjetoPedido): ObjetoItem {
    const item = Object.assign(new ObjetoItem(pedido.observa(pedido)), colunasDe('ItemPedido', dados))
    item.produto = dados.produto
    item.combinacao = dados.combinacao
    item.itensGrade = dados.itensGrade?.map((tamanho) => ({ ...tamanho })) ?? []
    item.itensDesconto = seisEntradas(dados.itensDesconto)
    item.valorAcrescimoVirtual = dados.valorAcrescimoVirtual
    item.precoHistorico = dados.precoHistorico
    for (const campo of SEMPRE) Object.assign(item, { [campo]: dados[campo] })
    item.valorCursoAplicado = dados.valorCursoAplicado ?? calculaCursoValor(item)
    if (item.possuiDadosTributacao) aceitaTributos(item, dados.tributado)
    return item
  },

  /** A new item, typed or scanned: `carregar`, then its initial tax data, its weight and its totals. */
  criar(dados: DadosItem, pedido: ObjetoPedido): ObjetoItem {
    const item = ItemPedido.carregar(dados, pedido)
    inicializaDadosFiscais(item)
    item.calculaPesoLiquidoTotal()
    item.calculaValorTotal()
    return item
  },

  /** Gives the items their `produto` and `combinacao`, in two statements for any number of them. */
  async carregaProdutos(itens: readonly ObjetoItem[]): Promise<void> {
    const combinados = itens.filter(({ idCombinacao }) => idCombinacao)
    const [produtoDe, combinacoes] = await Promise.all([
      buscaProdutos(itens),
      buscaVarios('Combinacao', { idProduto: combinados.map(({ idProduto }) => idProduto) }),
    ])
    const porChave = new Map(combinacoes.map((linha) => [`${linha.idProduto} ${linha.idCombinacao}`, linha]))
    for (const item of itens) item.produto = produtoDe(item)
    for (const item of combinados) item.combinacao = porChave.get(`${item.idProduto} ${item.idCombinacao}`)
  },

  /** Checks items of one order in a few statements; fails as the first of them does. */
  validaItens,

  getQuantidadeItem(produto: QuantidadesPorTipo, tipoTransacao?: number): number | undefined {
    const transacao = buscaTransacao(tipoTransacao || produto.tipoTransacao)
    return transacao && produto[transacao.quantidade]
  },

  setQuantidadeItem(produto: QuantidadesPorTipo, quantidade: number | undefined, tipoTransacao?: number): void {
    const transacao = buscaTransacao(tipoTransacao || produto.tipoTransacao)
    if (transacao) produto[transacao.quantidade] = quantidade
  },
}
