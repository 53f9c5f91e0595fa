import { adicionaValidade } from './ListaPrecoProduto'

/** The prices agreed with single customers: they are in force until they expire. */
export const ListaPrecoCliente = {
  /** Changes the filter given. */
  adicionaFiltroListaAtiva: adicionaValidade,
}
