import { Falha } from '@/base/utils/Falha'
import { BaseDados } from './BaseDados'
import { BaseDadosEntidade } from './BaseDadosEntidade'
import { BaseDadosFiltro } from './BaseDadosFiltro'
import type { Conexao } from './Conexao'
import type { NomeEntidade, RegistroDe } from './Entidades'

type Ids = readonly (number | undefined)[]

/**
 * The rows in which each property named holds one of its ids, in one statement however many they are:
 * `buscaVarios('Produto', { idProduto: itens.map((item) => item.idProduto) })`. An id that is 0 or missing names
 * nothing, and a property without any other reads nothing.
 */
export async function buscaVarios<N extends NomeEntidade>(
  entidade: N,
  chaves: { [P in keyof RegistroDe<N>]?: Ids },
  conexao?: Conexao,
): Promise<RegistroDe<N>[]> {
  const info = BaseDadosEntidade.get(entidade, conexao ?? BaseDados.getConexao())
  const filtro = BaseDadosFiltro.create()
  for (const [variavel, ids] of Object.entries(chaves as Record<string, Ids>)) {
    const informados = new Set(ids.filter((id): id is number => !!id))
    if (!informados.size) return []
    const coluna = info.getColunaNomeVariavel(variavel)
    if (!coluna) throw new Falha(`Chave inválida na busca de ${entidade}: ${variavel}`)
    filtro.addFiltroEm(coluna.nome, informados)
  }
  return BaseDados.buscar(entidade, filtro, conexao)
}
