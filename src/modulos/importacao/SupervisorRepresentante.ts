import type { Conexao } from '@/modulos/db/Conexao'
import type { PerfilLogado } from '@/modulos/sessao/Sessao'

/** Keeps the data of the representatives whom the profile's own one supervises. */
export const SupervisorRepresentante = {
  async executaSincronizacaoRepresentantesFilhos(_conexao: Conexao, _perfil: PerfilLogado): Promise<void> {},
}
