/** The login and logout requests of the app's web service. */
import { Falha } from '@/base/utils/Falha'
import { CONFIG } from '@/config'
import type { RequisicaoHttp } from '@/plataforma/http'
import { isSenhaPerdida, paraBase64Latin1, SENHA_PERDIDA } from './credencial'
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
  if (isSenhaPerdida(senha)) throw new Falha(SENHA_PERDIDA)
  return { usuario, senha: paraBase64Latin1(senha) }
}
