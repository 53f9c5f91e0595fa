import { ConexaoConfiguracaoMobile } from '@/modulos/db/ConexaoConfiguracaoMobile'
import { navegacao } from '@/modulos/navegacao/navegacao'
import { Sessao } from '@/modulos/sessao/Sessao'

/** Closes the open profile, if any, and shows the login screen. No server is called. */
export function encerraPerfil(): void {
  if (Sessao.perfil) {
    ConexaoConfiguracaoMobile.setConexaoGenerica()
    Sessao.define(undefined)
  }
  navegacao.vai('home-menu-lateral.login-login')
}
