/**
 * Everything that goes to the app's web service passes here: it gets the token, puts the idle logout off and, when the
 * server answers 401, waits for one login that all refused requests share and is sent again once.
 */
import { Sessao } from '@/base/sessao/Sessao'
import { http, type RequisicaoHttp, type RespostaHttp, semResposta } from '@/plataforma/http'
import { requisicaoLogin, requisicaoLogout } from './autenticacao'
import { getRaizKnd, type PerfilServidor } from './enderecos'
import { isServerVorn, isSucesso } from './respostas'

const timeoutLogout = 60_000
const HEADER_TOKEN = 'vorn-token'
const NAO_AUTORIZADO: RespostaHttp = { ...semResposta(), status: 401, statusText: 'Unauthorized' }

/** What one logged profile holds at the server. A late answer to an earlier profile writes into a forgotten object. */
interface Acesso {
  token?: string
  /** Logins done; a request refused before the newest one needs no other. */
  logins: number
  /** The login under way; it yields the failure, if any. */
  reLogin?: Promise<RespostaHttp | undefined>
}

let acesso: Acesso = { logins: 0 }
let donoAcesso: string | undefined
/** Whose login the cookies stem from; unknown for those that an earlier start of the app has left. */
let donoCookies: string | undefined
let ociosidade: ReturnType<typeof setTimeout> | undefined

Sessao.aoTrocar((perfil) => {
  const dono = perfil && identidade(perfil)
  if (dono !== donoAcesso) acesso = { logins: 0 }
  donoAcesso = dono
})

export const WebServiceBelvaniInterceptor = {
  async envia(requisicao: RequisicaoHttp, perfil: PerfilServidor): Promise<RespostaHttp> {
    const acessoEnvio = acesso
    const { logins } = acesso
    const isDoLogado = () => acesso === acessoEnvio && identidade(perfil) === donoAcesso

    // With another's cookies, and no token or one that has expired, the server would take this for that user's request.
    const suspeitos = donoCookies ? donoCookies !== donoAcesso : !acesso.token
    const cookiesAlheios = suspeitos && isDoLogado() && !requisicao.cabecalhos?.[HEADER_TOKEN]
    const resposta = cookiesAlheios ? NAO_AUTORIZADO : await http.envia(request(requisicao, perfil))
    if (resposta.status !== 401 || !isDoLogado()) return resposta

    if (acesso.logins === logins) {
      const falha = await reLogin(acesso)
      if (falha) return falha
      if (!isDoLogado()) return resposta
    }
    const { [HEADER_TOKEN]: _recusado, ...cabecalhos } = requisicao.cabecalhos ?? {}
    return http.envia(request({ ...requisicao, cabecalhos }, perfil))
  },

  /** A refused login is final. */
  async login(perfil: PerfilServidor): Promise<RespostaHttp> {
    // The cookies may change even if the answer is lost.
    if (donoCookies !== identidade(perfil)) donoCookies = undefined
    const resposta = await http.envia(request(requisicaoLogin(perfil), perfil))
    if (isAceita(resposta)) donoCookies = identidade(perfil)
    return resposta
  },

  /** So is a refused logout: logging in again only to log out would never end. */
  async logout(perfil: PerfilServidor): Promise<RespostaHttp> {
    const resposta = await http.envia(comToken(requisicaoLogout(perfil), perfil))
    if (isAceita(resposta) && donoCookies === identidade(perfil)) donoCookies = undefined
    return resposta
  },
}

function request(requisicao: RequisicaoHttp, perfil: PerfilServidor): RequisicaoHttp {
  clearTimeout(ociosidade)
  ociosidade = setTimeout(() => {
    if (Sessao.perfil) void WebServiceBelvaniInterceptor.logout(Sessao.perfil)
  }, timeoutLogout)
  return comToken(requisicao, perfil)
}

/** The token goes only where it came from, and a request that brings its own keeps it. */
function comToken(requisicao: RequisicaoHttp, perfil: PerfilServidor): RequisicaoHttp {
  if (!acesso.token || identidade(perfil) !== donoAcesso || requisicao.cabecalhos?.[HEADER_TOKEN]) return requisicao
  return { ...requisicao, cabecalhos: { ...requisicao.cabecalhos, [HEADER_TOKEN]: acesso.token } }
}

/** One login for all who ask while it is under way. */
function reLogin(atual: Acesso): Promise<RespostaHttp | undefined> {
  atual.reLogin ??= executaReLogin(atual).finally(() => {
    atual.reLogin = undefined
  })
  return atual.reLogin
}

async function executaReLogin(atual: Acesso): Promise<RespostaHttp | undefined> {
  const resposta = await WebServiceBelvaniInterceptor.login(Sessao.perfil as PerfilServidor)
  if (!isSucesso(resposta)) return resposta
  if (!isServerVorn(resposta)) return { ...semResposta(), status: 0 }
  atual.token = resposta.cabecalhos[HEADER_TOKEN]
  atual.logins++
  return undefined
}

/** A public network's login page answers 200 too: it has logged nobody in or out. */
function isAceita(resposta: RespostaHttp): boolean {
  return isSucesso(resposta) && isServerVorn(resposta)
}

/** A user at one server. */
function identidade(perfil: PerfilServidor): string {
  return JSON.stringify([getRaizKnd(perfil), perfil.contexto, perfil.usuario])
}
