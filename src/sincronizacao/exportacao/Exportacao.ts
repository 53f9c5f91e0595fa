/**
 * The place of the uploads in a synchronisation. Nothing is sent yet: what was made on this phone waits on it, and the
 * user reads so at the end of the run.
 */

import type { PerfilLogado } from '@/base/sessao/Sessao'
import { BaseDados } from '@/dados/db/BaseDados'
import type { Conexao } from '@/dados/db/Conexao'
import { buscaNaoEnviados } from '@/empresa/perfil/naoEnviados'

export type PedidoEnviar = { idPedido: number }

let inconsistencias: string[] = []

export const Exportacao = {
  /**
   * The download still stands open on the handle. Commit it before the first record goes out, not when there is none:
   * what the server has accepted stays accepted, whatever becomes of the run. The new layouts then hold at once as well.
   */
  async exporta(_perfil: PerfilLogado, _pedidosEnviar: PedidoEnviar[] | undefined, _conexao: Conexao): Promise<void> {
    const naoEnviados = await buscaNaoEnviados(BaseDados.getConexao().name)
    inconsistencias = naoEnviados ? [`Ainda não enviados, aguardando neste dispositivo: ${naoEnviados}.`] : []
  },

  /** What the server refused since the last `exporta`, as texts for the user. */
  getInconsistencias(): string[] {
    return inconsistencias
  },
}
