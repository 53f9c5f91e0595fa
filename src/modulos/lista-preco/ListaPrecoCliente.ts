import type { Filtro } from '@/modulos/db/BaseDadosFiltro'
import { adicionaValidade } from './ListaPrecoProduto'

/** The prices agreed with single customers: they are in force until they expire. */
export const ListaPrecoCliente = {
  /** Changes the filter given. */
  adicionaFiltroListaAtiva: (filtro: Filtro, entidade?: string): Filtro => adicionaValidade(filtro, entidade),
}
