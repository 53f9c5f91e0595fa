import { Sessao } from '@/base/sessao/Sessao'
import { Data } from '@/base/utils/Data'
import { BaseDados } from '@/dados/db/BaseDados'
import { BaseDadosFiltro, type Filtro, FiltroCondicao, FiltroOperacao } from '@/dados/db/BaseDadosFiltro'
import type { ListaPrecoProduto as RegistroLista } from '@/dados/model/precos'
import { StatusListaPrecoProduto } from '@/dados/model/precos'
import { VisaoDinamica } from '@/empresa/configurador/VisaoDinamica'
import { relogio } from '@/plataforma/relogio'

const { ATIVO } = StatusListaPrecoProduto

/**
 * The company's price lists, and the conditions that tell which of them are in force.
 *
 * The conditions also work on the lists' lines, or on any joined table with the same columns: name it as `entidade`.
 */
export const ListaPrecoProduto = {
  /** The active lists, expired ones included. */
  busca(): Promise<RegistroLista[]> {
    return BaseDados.buscar('ListaPrecoProduto', { ativo: ATIVO })
  },

  /** Empty for a list that doesn't exist or isn't active. */
  carrega(idListaPrecoProduto: number): Promise<RegistroLista[]> {
    return BaseDados.buscar('ListaPrecoProduto', { idListaPrecoProduto, ativo: ATIVO })
  },

  async buscaVisaoDinamica() {
    const filtro = await ListaPrecoProduto.montaFiltroListaDisponivel()
    return VisaoDinamica.buscar<RegistroLista>('ListaPrecoProduto', filtro)
  },

  /** The lists of the logged representative that are in force; whoever has none of his own may use them all. */
  async montaFiltroListaDisponivel(entidade?: string): Promise<Filtro> {
    const idRepresentante = Sessao.perfil?.idRepresentante
    const listas = await BaseDados.buscar('ListaPrecoRepresentante', { idRepresentante })
    return ListaPrecoProduto.adicionaFiltroListaAtiva(montaFiltroListas(listas, entidade), entidade)
  },

  montaFiltroListaAtiva(entidade?: string): Filtro {
    return ListaPrecoProduto.adicionaFiltroListaAtiva(BaseDadosFiltro.create(), entidade)
  },

  /** Changes the filter given. */
  adicionaFiltroListaAtiva(filtro: Filtro, entidade?: string): Filtro {
    return adicionaValidade(filtro.addFiltro(coluna('Ativo', entidade), FiltroCondicao.IGUAL, ATIVO), entidade)
  },
}

/** A filter that matches any of `listas`; when there are none, it matches every list. */
export function montaFiltroListas(
  listas: readonly Pick<RegistroLista, 'idListaPrecoProduto'>[] = [],
  entidade?: string,
): Filtro {
  const filtro = BaseDadosFiltro.create()
  if (!listas.length) return filtro
  const ids = listas.map(({ idListaPrecoProduto }) => idListaPrecoProduto)
  return filtro.addFiltroEm(coluna('id_Lista_Preco_Produto', entidade), ids)
}

/** A list may be used through the whole of its last day. */
export function adicionaValidade(filtro: Filtro, entidade?: string): Filtro {
  const validade = coluna('Data_Validade', entidade)
  return filtro
    .beginExpression()
    .addFiltro(validade, FiltroCondicao.IS, null)
    .addOperacao(FiltroOperacao.OR)
    .addFiltro(validade, FiltroCondicao.MAIOR_IGUAL, relogio.agora())
    .endExpression()
}

/** `adicionaValidade` for a record that was read already. */
export function isDentroDaValidade({ dataValidade }: { dataValidade?: Date }): boolean {
  return !dataValidade || Data.isDataMaiorIgualDataAtual(dataValidade)
}

function coluna(nome: string, entidade?: string): string {
  return entidade ? `${entidade}.${nome}` : nome
}
