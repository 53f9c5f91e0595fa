/** The price list on the order's header: a term or a freight type takes it away, and the next may bring it back. */
import { shallowRef } from 'vue'
import type { ListaPrecoProduto } from '@/dados/model/precos'
import { ListaPreco } from '@/modulos/lista-preco/ListaPreco'
import { ListaPrecoPedido } from '@/modulos/lista-preco/ListaPrecoPedido'
import { buscaListaPadrao } from '@/modulos/pedido/condicoes/padroesPedido'
import type { ObjetoPedido } from '@/modulos/pedido/ObjetoPedido'
import { ofereceNovosPrecos } from '../capa/recarregaPrecos'

export function criaListaCapa(pedido: ObjetoPedido) {
  const idAoAbrir = pedido.idListaPrecoProduto
  /** Undefined until it is read. */
  const buscaPermitidas = shallowRef<() => ListaPrecoProduto[]>()

  const buscaListas = () => buscaPermitidas.value?.() ?? pedido.listasPreco ?? []

  function isPermitida(idListaPrecoProduto: number): boolean {
    // After a failed read nobody knows whether an empty `listasPreco` allows every list or none.
    if (!buscaPermitidas.value && !pedido.listasPreco?.length) return true
    return ListaPreco.containsListaPreco(buscaListas(), idListaPrecoProduto)
  }

  /** The field shows an invalid list as empty, so it is taken off the order too, until it is valid again. */
  function confere(): void {
    const id = pedido.idListaPrecoProduto || pedido.listaRetirada
    pedido.listaRetirada = id
    pedido.idListaPrecoProduto = isPermitida(id) ? id : 0
  }

  return {
    confere,

    async carrega(): Promise<void> {
      const idListaInicial = pedido.cliente.idListaPreco || (await buscaListaPadrao(pedido))
      buscaPermitidas.value = await ListaPrecoPedido.preparaListasCapa(pedido, idListaInicial)
    },

    /** What the field offers. */
    opcoes: () =>
      buscaListas().map(({ idListaPrecoProduto, descricao = '' }) => ({
        chave: idListaPrecoProduto,
        valor: descricao,
      })),

    /** The valid lists depend on the term and on both freight types. */
    async recarrega(): Promise<void> {
      await ListaPrecoPedido.atualizaListasValidas(pedido)
      confere()
    },

    /** The user has chosen himself, perhaps none: the one taken away doesn't come back. */
    esqueceRetirada(): void {
      pedido.listaRetirada = 0
    },

    /** Only if the list has changed since the screen opened. */
    ofereceNovosPrecos: () => ofereceNovosPrecos(pedido, idAoAbrir),
  }
}
