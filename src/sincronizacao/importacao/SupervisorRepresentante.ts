import { Loading } from '@/base/mensagem/Loading'
import type { PerfilLogado } from '@/base/sessao/Sessao'
import { BaseDados } from '@/dados/db/BaseDados'
import { BaseDadosEntidade } from '@/dados/db/BaseDadosEntidade'
import type { Conexao } from '@/dados/db/Conexao'
import type { DadosDe } from '@/dados/db/Entidades'
import { gravaTodos } from '@/dados/db/gravaTodos'
import { saidaClientes } from '@/modulos/cliente/saidaClientes'
import { EntidadesSincronizacao } from './EntidadesSincronizacao'
import { nomesColunas } from './gravaRegistros'
import { Importador, semFilhasAusentes } from './Importador'
import { restringeMarcas } from './processadores/produtos'

/**
 * Besides his own, a representative has the customers of those whom he supervises, with all that hangs on them. They
 * come with the supervision and go with it.
 */
export const SupervisorRepresentante = {
  /** On the open transaction of the synchronisation, after the profile's own import. */
  async executaSincronizacaoRepresentantesFilhos(conexao: Conexao, perfil: PerfilLogado): Promise<void> {
    const entidades = ['Representante', 'RepresentantesSupervisionados']
    if (perfil.isSupervisor() || !entidades.every((nome) => BaseDadosEntidade.isPossuiEntidade(nome, conexao))) return
    // A search leaves out what the dictionary lacks: everybody would count as supervised, and the server refuses that.
    if (!BaseDadosEntidade.get('Representante', conexao).isPossuiColuna('id_Supervisor')) return
    const antes = await buscaIds('RepresentantesSupervisionados', {}, perfil, conexao)
    const chave = { idSupervisor: perfil.idRepresentante, situacao: 'A' }
    const depois = await buscaIds('Representante', chave, perfil, conexao)

    const novos = depois.filter((id) => !antes.includes(id))
    for (const id of depois.filter((id) => antes.includes(id))) await importa(id, perfil.dataUltimaSincronizacao)
    for (const id of novos) await importa(id, undefined)
    const removidos = antes.filter((id) => !depois.includes(id))
    if (removidos.length && isOrigemConhecida(conexao)) {
      Loading.exibeLoading(`Deletando... Rep. ${removidos.join(', ')}<br/><br/>`)
      await deletaDados([...depois, perfil.idRepresentante], removidos, conexao)
    }

    const tabela = 'RepresentantesSupervisionados'
    await Promise.all([BaseDados.excluirAll(tabela, undefined, conexao), BaseDados.flushBash(conexao)])
    await gravaTodos(
      tabela,
      depois.map((idRepresentante) => ({ idRepresentante })),
      conexao,
    )

    async function importa(idRepresentante: number, dataUltimaSincronizacao: PerfilLogado['dataUltimaSincronizacao']) {
      const doRepresentante: PerfilLogado = Object.assign(Object.create(perfil), {
        idRepresentante,
        dataUltimaSincronizacao,
      })
      const importador = Importador.create(
        doRepresentante,
        ({ entidadeExibicao }) => `Sincronizando... Rep. ${idRepresentante}<br/><br/>${entidadeExibicao}`,
      )
      for (const entrada of EntidadesSincronizacao.getEntidadesVinculadasRepresentante()) importador.add(entrada)
      await importador.processa(conexao)
    }
  },

  /**
   * After a download without a date, for which the server names no deletions: the login may have belonged to another
   * representative, whose customers are still here.
   */
  async excluiAnteriores(conexao: Conexao, perfil: PerfilLogado): Promise<void> {
    if (!isOrigemConhecida(conexao)) return
    const tabela = 'RepresentantesSupervisionados'
    const isSemEquipe = perfil.isSupervisor() || !BaseDadosEntidade.isPossuiEntidade(tabela, conexao)
    const supervisionados = isSemEquipe ? [] : await buscaIds(tabela, {}, perfil, conexao)
    const presentes = [...supervisionados, perfil.idRepresentante]
    const { linhas } = await BaseDados.consulta(
      `SELECT DISTINCT id_Representante_Knd FROM Cliente WHERE NOT ${entre('id_Representante_Knd')}`,
      [JSON.stringify(presentes)],
      conexao,
    )
    const anteriores = linhas.map(([id]) => Number(id))
    if (anteriores.length) await deletaDados(presentes, anteriores, conexao)
  },
}

/** Without its mark a row doesn't tell for whom it came, nor without links who is served: nothing can be removed then. */
function isOrigemConhecida(conexao: Conexao): boolean {
  if (!BaseDadosEntidade.isPossuiEntidade('ClienteRepresentante', conexao)) return false
  return EntidadesSincronizacao.getEntidadesVinculadasRepresentante()
    .filter(({ entidade }) => BaseDadosEntidade.isPossuiEntidade(entidade, conexao))
    .every(({ entidade }) => BaseDadosEntidade.get(entidade, conexao).isPossuiColuna('id_Representante_Knd'))
}

/** In ascending order, without the profile's own: he may be listed as his own supervisor. */
async function buscaIds<N extends 'Representante' | 'RepresentantesSupervisionados'>(
  entidade: N,
  chave: DadosDe<N>,
  perfil: PerfilLogado,
  conexao: Conexao,
): Promise<number[]> {
  const representantes = await BaseDados.buscar(entidade, chave, conexao)
  return representantes
    .map(({ idRepresentante }) => idRepresentante)
    .filter((id) => id !== perfil.idRepresentante)
    .sort((a, b) => a - b)
}

/** Which rows of an entity belong to no customer on the phone, where it isn't plain to see from their `id_Cliente`. */
const SEM_CLIENTE: Record<string, string> = {
  PrecoVenda: 'id_Erp NOT IN (SELECT id_Erp FROM Cliente WHERE id_Erp IS NOT NULL)',
  ListasPrecoAdicionais: "(Tipo <> '1' OR id_Entidade NOT IN (SELECT id_Cliente FROM Cliente))",
  ViewVinculacaoPedidoBlv: 'TRUE',
  MarcaRepresentante: 'TRUE',
}

const entre = (coluna: string) => `${coluna} IN (SELECT value FROM json_each(?))`

/**
 * Removes what came for representatives who aren't among those present. A row's mark tells only who imported it last: a
 * customer stays with all his rows while one of those present serves him, and goes with them all after his last link.
 */
async function deletaDados(presentes: unknown[], removidos: number[], conexao: Conexao): Promise<void> {
  const daqui = JSON.stringify(presentes)
  const marcaDeFora = `NOT ${entre('id_Representante_Knd')}`
  const atendido = `id_Cliente IN (SELECT id_Cliente FROM ClienteRepresentante WHERE ${entre('id_Representante')})`
  const { linhas } = await BaseDados.consulta(
    `SELECT id_Cliente FROM Cliente WHERE (${marcaDeFora} OR ${atendido}) AND NOT ${atendido}`,
    [daqui, JSON.stringify(removidos), daqui],
    conexao,
  )
  const semAtendimento = linhas.map(([id]) => id)
  const clientes = JSON.stringify(await saidaClientes.retira(semAtendimento, false, conexao))
  const exclui = (tabela: string, condicao: string, ...valores: string[]) =>
    BaseDados.execute(`DELETE FROM ${tabela} WHERE ${condicao}`, valores, conexao)
  await exclui('ClienteRepresentante', `${marcaDeFora} AND NOT ${entre('id_Representante')}`, daqui, daqui)

  // The customers come first in this list.
  for (const vinculada of EntidadesSincronizacao.getEntidadesVinculadasRepresentante()) {
    const { entidade, importador = {} } = semFilhasAusentes(vinculada, conexao)
    if (!BaseDadosEntidade.isPossuiEntidade(entidade, conexao)) continue
    if (!SEM_CLIENTE[entidade]) await exclui(entidade, entre('id_Cliente'), clientes)
    const semCliente = SEM_CLIENTE[entidade] ?? 'ifnull(id_Cliente, 0) NOT IN (SELECT id_Cliente FROM Cliente)'
    await exclui(entidade, `${marcaDeFora} AND ${semCliente}`, daqui)
    const chave = nomesColunas(entidade, importador.chaveFilhas ?? [], conexao)
    for (const filha of importador.entidadesFilhas ?? []) {
      await exclui(filha, `(${chave}) NOT IN (SELECT ${chave} FROM ${entidade})`)
    }
  }
  await restringeMarcas(conexao)
}
