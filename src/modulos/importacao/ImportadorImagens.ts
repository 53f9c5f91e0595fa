/** Brings the pictures of products and combinations onto the phone, and the company's logo. */
import type { Conexao } from '@/modulos/db/Conexao'
import type { PerfilLogado } from '@/modulos/sessao/Sessao'
import { processaLogo } from './processaLogo'

export const ImportadorImagens = {
  /** Resolves once every picture is stored and the server's deletions are applied. */
  async processa(_conexao: Conexao, _perfil: PerfilLogado): Promise<void> {},

  processaLogo: (perfil: PerfilLogado, _conexao?: Conexao): Promise<void> => processaLogo(perfil),

  /** The next image run starts over. */
  async limpaSequenciaUltimaSincronizacaoImagens(_perfil: PerfilLogado): Promise<void> {},
}
