import { navegacao } from '@/base/navegacao/navegacao'
import { Sessao } from '@/base/sessao/Sessao'
import { ConexaoConfiguracaoMobile } from '@/dados/db/ConexaoConfiguracaoMobile'

/** Closes the open profile, if any, and shows the login screen. No server is called. */
export function encerraPerfil(): void {
  esquecePerfil()
  navegacao.vai('home-menu-lateral.login-login')
}

/** Nobody is logged any more; the screen stays. */
export function esquecePerfil(): void {
  if (!Sessao.perfil) return
  ConexaoConfiguracaoMobile.setConexaoGenerica()
  Sessao.define(undefined)
}
