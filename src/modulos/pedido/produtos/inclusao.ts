/** Adds the chosen products to the order: all of them, or none. */
import { ValidaException } from '@/base/utils/ValidaException'
import { ListaPrecoGrupoProduto } from '@/modulos/lista-preco/limites/ListaPrecoGrupoProduto'
import { ItemPedido } from '../ItemPedido'
import { calculaTributacaoItens } from '../tributacao/tributosItem'
import type { Contexto } from './configuracoesBrowser'
import { criaItemPedido } from './criaItemPedido'
import type { Escolha } from './Escolha'

/** Fails with a `ValidaException`. If one `Escolha` is to blame, the exception's `indice` is its `key`. */
export async function executaValidacoes(escolhas: readonly Escolha[], contexto: Contexto): Promise<void> {
  if (!escolhas.length) throw new ValidaException('Selecione pelo menos 1 produto!')
  let sequencia = contexto.pedido.itens.length
  const itens = escolhas.flatMap((escolha) =>
    criaItemPedido(escolha, contexto).map((item) => {
      item.sequencia = ++sequencia
      item.indice = escolha.key
      item.itensGradeFechadaOriginal = escolha.itensGrade.filter(({ idGradeFechada }) => idGradeFechada)
      item.quantidadeVendaEscolhida = escolha.quantidade
      return item
    }),
  )
  await ItemPedido.validaItens(itens, true)
  await ListaPrecoGrupoProduto.executaValidacaoPercentualDescontoItemFaixaPrecoGrupoProduto(itens)
}

/** Adds all the items at once, in memory only, and asks for their taxes without waiting. */
export function incluiItens(escolhas: readonly Escolha[], contexto: Contexto): void {
  const { pedido, configuracoes } = contexto
  const novos = escolhas.flatMap((escolha) => criaItemPedido(escolha, contexto))
  const idLista = escolhas.find(({ idListaPrecoProduto }) => idListaPrecoProduto)?.idListaPrecoProduto
  if (idLista && configuracoes.isAceitaListaCapaPedido && !configuracoes.isUtilizaListaPrecoCliente) {
    pedido.idListaPrecoProduto ||= idLista
  }
  const incluidos = novos.map((novo) => pedido.addItem(novo))
  pedido.somaItens()
  calculaTributacaoItens(incluidos).catch(() => {})
}
