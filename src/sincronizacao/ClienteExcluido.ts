/**
 * Remembers the customers whom the company has deleted and who stay on the phone because a change or an order of theirs
 * still waits to be sent. The server names a deletion only once. The table is local, not in the server's dictionary, and
 * holds the server's ids: those of the phone may pass to others.
 */
import { BaseDados } from '@/dados/db/BaseDados'
import type { Conexao } from '@/dados/db/Conexao'
import { ModelFactory } from '@/dados/db/ModelFactory'

/** A customer of the table, as `conclui` finds him. */
interface Excluido {
  idCliente: number
  razaoSocial: string
  isRecusado: number
  isAvisado: number
}

const EXCLUIDO = 'A empresa excluiu este cliente.'
const ALTERACAO_PERDIDA = 'A empresa excluiu este cliente: as alterações feitas nele não foram aceitas.'
const COM_PEDIDO = 'Se ela recusar um pedido dele, exclua o pedido ou escolha outro cliente.'

export const ClienteExcluido = {
  async grava(idsCliente: unknown[], conexao: Conexao): Promise<void> {
    if (!idsCliente.length) return
    await criaTabela(conexao)
    const sql =
      'INSERT OR IGNORE INTO ClienteExcluido (idBlv) ' +
      'SELECT id_Blv FROM Cliente WHERE id_Blv AND id_Cliente IN (SELECT value FROM json_each(?))'
    await BaseDados.execute(sql, [JSON.stringify(idsCliente)], conexao)
  },

  /** The company has these customers after all. */
  async esquece(idsBlv: unknown[], conexao?: Conexao): Promise<void> {
    await criaTabela(conexao)
    const sql = 'DELETE FROM ClienteExcluido WHERE idBlv IN (SELECT value FROM json_each(?))'
    await BaseDados.execute(sql, [JSON.stringify(idsBlv.map(Number))], conexao)
  },

  /** Notes that the server has refused the customer's change. False if the company hasn't deleted him. */
  async recusa(idBlv: number): Promise<boolean> {
    await criaTabela()
    await BaseDados.execute('UPDATE ClienteExcluido SET isRecusado = 1 WHERE idBlv = ?', [idBlv])
    return (await BaseDados.execute('SELECT 1 FROM ClienteExcluido WHERE idBlv = ?', [idBlv])).length > 0
  },

  /**
   * Drops the refused changes, then the customers for whom nothing waits any more, as `buscaPendentes` tells by their
   * ids. Yields what the user must hear, once.
   */
  async conclui(
    buscaPendentes: (conexao: Conexao) => Promise<Set<unknown>>,
    conexao: Conexao,
  ): Promise<{ texto: string; razaoSocial: string }[]> {
    await criaTabela(conexao)
    const excluidos = await BaseDados.execute<Excluido>(
      'SELECT id_Cliente AS idCliente, Razao_Social AS razaoSocial, isRecusado, isAvisado ' +
        'FROM ClienteExcluido JOIN Cliente ON id_Blv = idBlv',
      [],
      conexao,
    )
    if (!excluidos.length) return []
    const recusados = excluidos.filter(({ isRecusado }) => isRecusado).map(({ idCliente }) => idCliente)
    if (recusados.length) {
      const sql = 'UPDATE Cliente SET Cliente_Sincronizado = 1 WHERE id_Cliente IN (SELECT value FROM json_each(?))'
      await BaseDados.execute(sql, [JSON.stringify(recusados)], conexao)
    }
    const pendentes = await buscaPendentes(conexao)
    for (const { idCliente } of excluidos.filter((excluido) => !pendentes.has(excluido.idCliente))) {
      await ModelFactory.create('Cliente', { idCliente }, conexao).excluirComVinculos(conexao)
    }
    await BaseDados.execute('UPDATE ClienteExcluido SET isRecusado = 0, isAvisado = 1', [], conexao)
    const saidos = 'DELETE FROM ClienteExcluido WHERE idBlv NOT IN (SELECT id_Blv FROM Cliente WHERE id_Blv)'
    await BaseDados.execute(saidos, [], conexao)
    return excluidos.flatMap(({ idCliente, razaoSocial, isRecusado, isAvisado }) => {
      const isPendente = pendentes.has(idCliente)
      if (!isRecusado && (isAvisado || !isPendente)) return []
      const texto = isRecusado ? ALTERACAO_PERDIDA : EXCLUIDO
      return [{ texto: isPendente ? `${texto}<br>${COM_PEDIDO}` : texto, razaoSocial }]
    })
  },
}

function criaTabela(conexao?: Conexao): Promise<unknown> {
  return BaseDados.execute(
    'CREATE TABLE IF NOT EXISTS ClienteExcluido ' +
      '(idBlv INTEGER PRIMARY KEY, isRecusado INTEGER DEFAULT 0, isAvisado INTEGER DEFAULT 0)',
    [],
    conexao,
  )
}
