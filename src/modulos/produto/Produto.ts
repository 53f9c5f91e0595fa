import { Log } from '@/base/log/Log'
import { BaseDados } from '@/dados/db/BaseDados'
import { BaseDadosFiltro, type Filtro, FiltroCondicao } from '@/dados/db/BaseDadosFiltro'
import type { Produto as RegistroProduto } from '@/dados/model/produtos'
import { VisaoDinamica } from '@/empresa/configurador/VisaoDinamica'
import type { LinhaVisao } from '@/empresa/configurador/VisaoDinamicaSQL'

/** The products that may be sold, as the company's layout lists them: all, or in groups. */
export const Produto = {
  carregar(idProduto?: number): Promise<RegistroProduto | undefined> {
    return idProduto ? BaseDados.buscarPrimeiro('Produto', { idProduto }) : Promise.resolve(undefined)
  },

  busca(filtro?: Filtro, agrupador?: string) {
    return VisaoDinamica.buscar<RegistroProduto & LinhaVisao>('Produto', ativos(filtro), agrupador)
  },

  /** No value when they couldn't be counted: a level that nobody could count isn't taken for an empty one. */
  async totalRegistros(filtro?: Filtro, agrupador?: string): Promise<number | undefined> {
    try {
      return await VisaoDinamica.totalRegistros('Produto', ativos(filtro), agrupador)
    } catch (erro) {
      Log.error(erro)
      return undefined
    }
  },
}

/** The caller's filter stays as it is: screens search with it again and again. */
function ativos(filtro?: Filtro): Filtro {
  return BaseDadosFiltro.create(filtro).addFiltro('Produto.Inativo', FiltroCondicao.IGUAL, 0)
}
