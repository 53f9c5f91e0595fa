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

/** What holds a quantity for each transaction type, as a row of the product browser does. */
export type QuantidadesPorTipo = Partial<Record<Transacao['quantidade'], number>> & { tipoTransacao?: number }

/** Price and checks depend on these, whether or not the company's dictionary stores them. */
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
   * An item for the order, not yet among its `itens`, with copies of the sizes and discounts of `dados`. It reads
   * nothing: where `dados` brings no product, `carregaProdutos` does. Stored taxes count as they are; those
   * of another item object, for the figures that they were asked for.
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

  /** A new item of the product in `dados`, typed or scanned: with the start values of its taxes, weighed and priced. */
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
