/**
 * How customers leave the phone: the company has deleted them, or nobody here serves them any more. The server tells so
 * only once, while a change or an order of theirs may still wait to be sent: they stay until it has gone. A table of the
 * app's own notes them by the server's ids, and keeps the number that they had here: who comes back gets it again, for
 * his orders, visits and invoices have stayed.
 */
import { Sessao } from '@/base/sessao/Sessao'
import { BaseDados } from '@/dados/db/BaseDados'
import { BaseDadosEntidade } from '@/dados/db/BaseDadosEntidade'
import type { Conexao } from '@/dados/db/Conexao'
import { PedidoPosicao } from '@/dados/model/pedidos'
import { PerfilTipoUsuario } from '@/dados/model/perfis'

/** A customer of the table, as `conclui` finds him. */
interface DeSaida {
  idCliente: number
  razaoSocial: string
  isExcluido: number
  isRecusado: number
  isAvisado: number
}

const EXCLUIDO = 'A empresa excluiu este cliente.'
const ALTERACAO_PERDIDA = 'A empresa excluiu este cliente: as alterações feitas nele não foram aceitas.'
const DE_OUTRO = 'A empresa tirou este cliente da sua carteira: as alterações feitas nele não foram aceitas.'
const COM_PEDIDO = 'Se ela recusar um pedido dele, exclua o pedido ou escolha outro cliente.'

/** What goes with a customer, by the column that names him: his prices too, which may end unheard while he is away. */
const TABELAS = {
  ClienteContato: 'id_Cliente',
  ClienteObservacao: 'id_Cliente',
  ClienteLimiteCredito: 'id_Cliente',
  ClienteRepresentante: 'id_Cliente',
  ItemListaPrecoCliente: 'id_Cliente',
  FaixaListaPrecoCliente: 'id_Cliente',
  ListasPrecoAdicionais: "Tipo = '1' AND id_Entidade",
  Cliente: 'id_Cliente',
}

const entre = (coluna: string) => `${coluna} IN (SELECT value FROM json_each(?))`

export const saidaClientes = {
  /** Those for whom nothing waits go now: it yields them. `isExcluido`: the company has deleted them. */
  async retira(idsCliente: unknown[], isExcluido: boolean, conexao: Conexao): Promise<unknown[]> {
    if (!idsCliente.length) return []
    const sql =
      'INSERT INTO SaidaClientes (idBlv, idCliente, isExcluido) ' +
      `SELECT id_Blv, id_Cliente, ? FROM Cliente WHERE id_Blv AND ${entre('id_Cliente')} ` +
      'ON CONFLICT (idBlv) DO UPDATE SET isExcluido = max(isExcluido, excluded.isExcluido)'
    await BaseDados.execute(sql, [Number(isExcluido), JSON.stringify(idsCliente)], conexao)
    const pendentes = await buscaPendentes(idsCliente, conexao)
    const saem = idsCliente.filter((id) => !pendentes.has(id))
    await saidaClientes.exclui(saem, conexao)
    return saem
  },

  /** At once, whatever waits. */
  async exclui(idsCliente: unknown[], conexao: Conexao): Promise<void> {
    const ids = [JSON.stringify(idsCliente)]
    for (const [tabela, coluna] of Object.entries(TABELAS)) {
      if (!BaseDadosEntidade.isPossuiEntidade(tabela, conexao)) continue
      await BaseDados.execute(`DELETE FROM ${tabela} WHERE ${entre(coluna)}`, ids, conexao)
    }
  },

  /** The company has them for this phone after all. Yields the numbers of those who had left, by their server ids. */
  async volta(idsBlv: unknown[], conexao: Conexao): Promise<Map<unknown, number>> {
    const ids = [JSON.stringify(idsBlv.map(Number))]
    const livre = 'idCliente NOT IN (SELECT id_Cliente FROM Cliente)'
    const sql = `SELECT idBlv, idCliente FROM SaidaClientes WHERE ${entre('idBlv')} AND ${livre}`
    const antigos = await BaseDados.execute<{ idBlv: number; idCliente: number }>(sql, ids, conexao)
    await BaseDados.execute(`DELETE FROM SaidaClientes WHERE ${entre('idBlv')}`, ids, conexao)
    return new Map(antigos.map(({ idBlv, idCliente }) => [idBlv, idCliente]))
  },

  /**
   * After a download, which brings the links too: of those given, who have lost a link, and of those who were to go
   * before, all whom nobody here serves go as soon as nothing of theirs waits. The company may have given them back, if
   * only because it has taken a change of theirs.
   */
  async retiraSemAtendimento(idsCliente: unknown[], conexao: Conexao): Promise<void> {
    await saidaClientes.retira(await buscaSemAtendimento(idsCliente, conexao), false, conexao)
  },

  /** Call before the uploads: what an earlier run was refused goes out again, perhaps for one who has been given back. */
  async esqueceRecusas(): Promise<void> {
    await BaseDados.execute('UPDATE SaidaClientes SET isRecusado = 0')
  },

  /** The company has taken one whom it had deleted, or a new one under his number: he is to stay. */
  async desfazExclusao(idBlv: number, conexao: Conexao): Promise<void> {
    await BaseDados.execute('DELETE FROM SaidaClientes WHERE idBlv = ? AND isExcluido', [idBlv], conexao)
  },

  /**
   * Notes that the server has refused the customer's change. False if he is to stay, or if it may take the change yet:
   * one whom somebody else serves loses it only for a plain refusal.
   */
  async recusa(idBlv: number, isIncerta: boolean): Promise<boolean> {
    const sql =
      'SELECT id_Cliente AS idCliente, isExcluido FROM SaidaClientes JOIN Cliente ON id_Blv = idBlv WHERE idBlv = ?'
    const [deSaida] = await BaseDados.execute<DeSaida>(sql, [idBlv])
    if (!deSaida) return false
    const { idCliente, isExcluido } = deSaida
    if (!isExcluido && (isIncerta || !(await buscaSemAtendimento([idCliente])).includes(idCliente))) return false
    await BaseDados.execute('UPDATE SaidaClientes SET isRecusado = 1 WHERE idBlv = ?', [idBlv])
    return true
  },

  /**
   * Drops the refused changes, and then those whom the company has deleted and for whom nothing waits any more. Yields
   * what the user must hear, once.
   */
  async conclui(conexao: Conexao): Promise<{ texto: string; razaoSocial: string }[]> {
    const deSaida = await BaseDados.execute<DeSaida>(
      'SELECT id_Cliente AS idCliente, Razao_Social AS razaoSocial, isExcluido, isRecusado, isAvisado ' +
        'FROM SaidaClientes JOIN Cliente ON id_Blv = idBlv WHERE isExcluido OR isRecusado',
      [],
      conexao,
    )
    if (!deSaida.length) return []
    const recusados = deSaida.filter(({ isRecusado }) => isRecusado).map(({ idCliente }) => idCliente)
    if (recusados.length) {
      const sql = `UPDATE Cliente SET Cliente_Sincronizado = 1 WHERE ${entre('id_Cliente')}`
      await BaseDados.execute(sql, [JSON.stringify(recusados)], conexao)
    }
    const ids = deSaida.filter(({ isExcluido }) => isExcluido).map(({ idCliente }) => idCliente)
    const saem = await saidaClientes.retira(ids, true, conexao)
    await BaseDados.execute('UPDATE SaidaClientes SET isAvisado = 1 WHERE isExcluido', [], conexao)
    return deSaida.flatMap(({ idCliente, razaoSocial, isExcluido, isRecusado, isAvisado }) => {
      // He goes with the next download.
      if (!isExcluido) return [{ texto: DE_OUTRO, razaoSocial }]
      const isPendente = !saem.includes(idCliente)
      if (!isRecusado && (isAvisado || !isPendente)) return []
      const texto = isRecusado ? ALTERACAO_PERDIDA : EXCLUIDO
      return [{ texto: isPendente ? `${texto}<br>${COM_PEDIDO}` : texto, razaoSocial }]
    })
  },
}

/** Whom nobody here serves, of those given and of those who were to go before. */
async function buscaSemAtendimento(idsCliente: unknown[], conexao = BaseDados.getConexao()): Promise<unknown[]> {
  // Where the dictionary has lost the links, nobody can tell.
  if (!BaseDadosEntidade.isPossuiEntidade('ClienteRepresentante', conexao)) return []
  const deSaida = 'id_Blv IN (SELECT idBlv FROM SaidaClientes WHERE NOT isExcluido)'
  const { linhas } = await BaseDados.consulta(
    `SELECT id_Cliente FROM Cliente WHERE (${entre('id_Cliente')} OR ${deSaida}) ` +
      `AND id_Cliente NOT IN (SELECT id_Cliente FROM ClienteRepresentante WHERE ${montaAtendimento(conexao)})`,
    [JSON.stringify(idsCliente)],
    conexao,
  )
  return linhas.map(([id]) => id)
}

/** Which links are to the profile's own representative or to one whom he supervises. */
function montaAtendimento(conexao: Conexao): string {
  // A supervisor only receives links of his own team.
  if (Sessao.perfil?.tipoUsuario === PerfilTipoUsuario.SUPERVISOR) return 'TRUE'
  const proprio = `id_Representante = ${Number(Sessao.perfil?.idRepresentante) || 0}`
  const tabela = 'RepresentantesSupervisionados'
  if (!BaseDadosEntidade.isPossuiEntidade(tabela, conexao)) return proprio
  return `${proprio} OR id_Representante IN (SELECT id_Representante FROM ${tabela})`
}

/** Those with changes or orders still to be sent: without them an order could never reach the server. */
async function buscaPendentes(idsCliente: unknown[], conexao: Conexao): Promise<Set<unknown>> {
  const { PENDENTE, AGUARDANDO_REENVIO } = PedidoPosicao
  const ids = JSON.stringify(idsCliente)
  let sql = `SELECT id_Cliente FROM Pedido WHERE Posicao IN (${PENDENTE}, ${AGUARDANDO_REENVIO}) AND ${entre('id_Cliente')}`
  // Some companies' dictionaries lack the column.
  const isAnotada = BaseDadosEntidade.get('Cliente', conexao).isPossuiColuna('Cliente_Sincronizado')
  if (isAnotada)
    sql += ` UNION SELECT id_Cliente FROM Cliente WHERE Cliente_Sincronizado = 0 AND ${entre('id_Cliente')}`
  const { linhas } = await BaseDados.consulta(sql, isAnotada ? [ids, ids] : [ids], conexao)
  return new Set(linhas.map(([id]) => id))
}
