/** The login and logout requests of the app's web service. */
import { CONFIG } from '@/config'
import type { RequisicaoHttp } from '@/plataforma/http'
import { paraBase64Latin1 } from './credencial'
import { getUrlKnd, type PerfilServidor } from './enderecos'

/** The user waits before a busy screen meanwhile. */
const LIMITE_LOGIN = 60_000

export function requisicaoLogin(perfil: PerfilServidor): RequisicaoHttp {
  return {
    metodo: 'POST',
    url: getUrlKnd(perfil, CONFIG.webServiceLogin),
    parametros: { contexto: perfil.contexto },
    formulario: formularioLogin(perfil),
    cookies: true,
    tempoLimite: LIMITE_LOGIN,
  }
}

export function requisicaoLogout(perfil: PerfilServidor): RequisicaoHttp {
  return { metodo: 'POST', url: getUrlKnd(perfil, CONFIG.webServiceLogout), cookies: true, tempoLimite: LIMITE_LOGIN }
}

export function formularioLogin({ usuario = '', senha }: PerfilServidor): Record<string, string> {
  return { usuario, senha: paraBase64Latin1(senha) }
}
