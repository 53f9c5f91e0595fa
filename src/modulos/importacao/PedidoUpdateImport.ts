import type { Conexao } from '@/modulos/db/Conexao'
import type { PerfilLogado } from '@/modulos/sessao/Sessao'

/** Copies the ERP's positions of the orders already sent. */
export const PedidoUpdateImport = {
  async update(_perfil: PerfilLogado, _conexao: Conexao): Promise<void> {},
}
