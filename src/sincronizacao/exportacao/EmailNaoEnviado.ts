/**
 * Remembers the sent orders whose scheduled e-mail failed, until a synchronisation's closing message reports them: the
 * lost connection that stops an e-mail usually ends that run too.
 */
import { BaseDados } from '@/dados/db/BaseDados'
import type { Conexao } from '@/dados/db/Conexao'

export const EmailNaoEnviado = {
  async grava(idPedido: number, texto: string, conexao?: Conexao): Promise<void> {
    await BaseDados.execute('INSERT OR REPLACE INTO EmailNaoEnviado VALUES (?, ?)', [idPedido, texto], conexao)
  },

  async exclui(idPedido: number): Promise<void> {
    await BaseDados.execute('DELETE FROM EmailNaoEnviado WHERE idPedido = ?', [idPedido])
  },

  /** Returns the notes and deletes them, so that each is reported once. */
  async retira(): Promise<{ idPedido: number; texto: string }[]> {
    const avisos = await BaseDados.execute<{ idPedido: number; texto: string }>('SELECT * FROM EmailNaoEnviado')
    if (avisos.length) await BaseDados.execute('DELETE FROM EmailNaoEnviado')
    return avisos
  },
}
