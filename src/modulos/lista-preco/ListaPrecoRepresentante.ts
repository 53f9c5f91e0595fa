/** The price lists to which the back office has restricted a representative. */
import { BaseDados } from '@/dados/db/BaseDados'
import type {
  ListaPrecoProduto as RegistroLista,
  ListaPrecoRepresentante as RegistroPermissao,
} from '@/dados/model/precos'
import { type FretesPedido, ListaPreco } from './ListaPreco'
import { ListaPrecoProduto } from './ListaPrecoProduto'

export const ListaPrecoRepresentante = {
  /** One row for each list that he may use, in force or not; none for whoever isn't restricted. */
  busca(idRepresentante?: number): Promise<RegistroPermissao[]> {
    return BaseDados.buscar('ListaPrecoRepresentante', { idRepresentante })
  },

  /**
   * Those of his lists that are active and unexpired. When the customer's standard list is one of his and accepts the
   * order's freight types, it is the only one; if it has expired, that leaves none.
   */
  async carregaListasValidas(
    pedido: FretesPedido & { idRepresentante?: number },
    cliente?: { idListaPreco?: number },
  ): Promise<RegistroLista[]> {
    const permitidas = await ListaPrecoRepresentante.busca(pedido.idRepresentante)
    if (!permitidas.length) return []
    const padrao = await ListaPreco.carregaListaPadraoCliente(cliente?.idListaPreco)
    const isSomentePadrao =
      padrao &&
      ListaPreco.containsListaPreco(permitidas, padrao.idListaPrecoProduto) &&
      ListaPreco.isAceitaFrete(pedido, padrao)
    const listas = isSomentePadrao ? [padrao] : await buscaAtivas(permitidas)
    return listas.filter(ListaPreco.isDataListaPrecoValida)
  },
}

export const ListaPrecoRepresentanteValidacao = {
  /** Whether an item's list is among the order's valid lists. */
  isListaPrecoValida: ListaPreco.containsListaPreco,

  /** Whether he has lists of his own; one statement, so ask once for an order. */
  async isUtilizaListaPrecoRepresentante(idRepresentante?: number): Promise<boolean> {
    return (await ListaPrecoRepresentante.busca(idRepresentante)).length > 0
  },
}

async function buscaAtivas(permitidas: RegistroPermissao[]): Promise<RegistroLista[]> {
  const ativas = new Map((await ListaPrecoProduto.busca()).map((lista) => [lista.idListaPrecoProduto, lista]))
  return permitidas.flatMap(({ idListaPrecoProduto }) => ativas.get(idListaPrecoProduto) ?? [])
}
