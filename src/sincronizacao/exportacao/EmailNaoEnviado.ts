/**
 * Remembers the sent orders whose scheduled e-mail failed, until a closing message tells of them: the dropped line that
 * stops an e-mail mostly ends the run too. The table is the phone's own, and no dictionary makes it.
 */
import { BaseDados } from '@/dados/db/BaseDados'

export const EmailNaoEnviado = {
  async grava(idPedido: number, texto: string): Promise<void> {
    await criaTabela()
    await BaseDados.execute('INSERT OR REPLACE INTO EmailNaoEnviado VALUES (?, ?)', [idPedido, texto])
  },

  /** Each is named once. */
  async retira(): Promise<{ idPedido: number; texto: string }[]> {
    await criaTabela()
    const avisos = await BaseDados.execute<{ idPedido: number; texto: string }>('SELECT * FROM EmailNaoEnviado')
    if (avisos.length) await BaseDados.execute('DELETE FROM EmailNaoEnviado')
    return avisos
  },
}

function criaTabela(): Promise<unknown> {
  return BaseDados.execute('CREATE TABLE IF NOT EXISTS EmailNaoEnviado (idPedido INTEGER PRIMARY KEY, texto TEXT)')
}
