import { Falha } from '@/base/utils/Falha'
import { ConexaoConfiguracao } from './ConexaoConfiguracao'

/** The database that holds the profiles and what belongs to no profile. */
export const ConexaoGenerica = 'knDB.db'

interface DonoBase {
  contexto: string
  usuario: string
}

/** Makes the generic database or a profile's database the current one. */
export const ConexaoConfiguracaoMobile = {
  setConexaoGenerica(): void {
    ConexaoConfiguracao.setNomeConexao(ConexaoGenerica)
  },

  setConexaoPerfil(perfil: DonoBase | undefined): void {
    if (!perfil) throw new Falha('Perfil não definido')
    ConexaoConfiguracao.setNomeConexao(ConexaoConfiguracaoMobile.montaNomeConexaoPerfil(perfil))
  },

  getNomeConexao(): string | undefined {
    return ConexaoConfiguracao.getNomeConexao()
  },

  montaNomeConexaoPerfil(perfil: DonoBase): string {
    return `kn_${nomeSeguro(perfil.contexto)}_${nomeSeguro(perfil.usuario)}.db`
  },

  isConexaoGenerica(): boolean {
    return ConexaoConfiguracao.getNomeConexao() === ConexaoGenerica
  },
}

/** The user types both names: only what a file name can't hold is percent-encoded. */
function nomeSeguro(texto: string): string {
  // biome-ignore lint/suspicious/noControlCharactersInRegex: control characters are among the unsafe ones
  return texto.replace(/[%/\\:*?"<>|\u0000-\u001f\u007f]/g, (letra) => {
    return `%${letra.charCodeAt(0).toString(16).toUpperCase().padStart(2, '0')}`
  })
}
