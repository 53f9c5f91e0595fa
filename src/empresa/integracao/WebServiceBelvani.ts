/** The app's only door to the company's server: its web service and the web order-entry system. */

import { Network } from '@/base/aparelho/Network'
import { Data, leData } from '@/base/utils/Data'
import { Falha, SemInternet } from '@/base/utils/Falha'
import { CONFIG } from '@/config'
import { http, type RequisicaoHttp, type RespostaHttp } from '@/plataforma/http'
import { formularioLogin } from './autenticacao'
import { paraBase64Latin1 } from './credencial'
import { Dispositivo } from './Dispositivo'
import {
  getHostBlv,
  getHostDesenvolvimento,
  getHostKnd,
  getHostProducaoBlv,
  getHostProducaoKnd,
  getServidorHostBlv,
  getServidorHostKnd,
  getUrlAcessoBelvani,
  getUrlKnd,
  type PerfilServidor,
} from './enderecos'
import {
  aceitaResposta,
  type FalhaServidor,
  isStatusCodeAtividadeRegistrada,
  isStatusCodeBadRequest,
  isStatusCodeClientErrorNaoTratado,
  isStatusCodePedidoExistente,
  isStatusCodeUnauthorized,
  isWebServiceIndisponivel,
  montaMensagemErroRequest,
  TrocaSenhaExigida,
} from './respostas'
import { WebServiceBelvaniInterceptor } from './WebServiceBelvaniInterceptor'

const URL_LOGIN = 'login/login/mobile'
const URL_LOGOUT = 'login/logout/mobile'
const URL_ENVIO_EMAIL_PEDIDO = 'pedido/%s/envioEmail/mobile'
/** Revision of the API within its version. */
const HEADER_REVISAO = 6

const LIMITE_COMUM = 120_000
/** The company's data may take the server minutes to put together. */
const LIMITE_DADOS = 300_000

type Cabecalhos = Record<string, string>

/**
 * A request that was sent rejects with a `FalhaServidor`, whose `mensagem` is for the user. Nothing is shown or logged
 * here.
 */
export const WebServiceBelvani = {
  getServidorHostKnd,
  getServidorHostBlv,
  getHostProducaoKnd,
  getHostProducaoBlv,
  getHostDesenvolvimento,
  getHostKnd,
  getHostBlv,
  getUrlKnd,
  isStatusCodeBadRequest,
  isStatusCodeUnauthorized,
  isStatusCodeClientErrorNaoTratado,
  isStatusCodePedidoExistente,
  isStatusCodeAtividadeRegistrada,
  isWebServiceIndisponivel,
  montaMensagemErroRequest,

  /** Without a date the server answers with everything. */
  async get(
    perfil: PerfilServidor,
    caminho: string,
    dataUltimaAlteracao?: string,
    pageSize?: number,
    cabecalhos?: Cabecalhos,
  ): Promise<RespostaHttp> {
    return exec(perfil, requisicaoGet(perfil, caminho, dataUltimaAlteracao, pageSize, cabecalhos))
  },

  /** As `get`, for the downloads of a synchronisation, paged or not. */
  getDados(
    perfil: PerfilServidor,
    caminho: string,
    dataUltimaAlteracao?: string,
    pageSize?: number,
  ): Promise<RespostaHttp> {
    return exec(perfil, { ...requisicaoGet(perfil, caminho, dataUltimaAlteracao, pageSize), tempoLimite: LIMITE_DADOS })
  },

  async post(perfil: PerfilServidor, caminho: string, corpo: unknown): Promise<RespostaHttp> {
    return exec(perfil, {
      metodo: 'POST',
      url: getUrlKnd(perfil, caminho),
      cabecalhos: getHeaderCompleto(perfil),
      json: corpo,
    })
  },

  /** A field without a value is left out; a record travels as its JSON text. */
  async postForm(perfil: PerfilServidor, caminho: string, campos: Record<string, unknown>): Promise<RespostaHttp> {
    return exec(perfil, {
      metodo: 'POST',
      url: getUrlKnd(perfil, caminho),
      cabecalhos: getHeaderCompleto(perfil),
      formulario: montaFormulario(campos),
    })
  },

  /** A page of the web order-entry system. */
  async getBlv(perfil: PerfilServidor, caminho: string): Promise<RespostaHttp> {
    return execBlv({ metodo: 'GET', url: getUrlAcessoBelvani(perfil, caminho) })
  },

  async login(perfil: PerfilServidor): Promise<RespostaHttp> {
    return aceitaResposta(await WebServiceBelvaniInterceptor.login(perfil))
  },

  async logout(perfil: PerfilServidor): Promise<RespostaHttp> {
    return aceitaResposta(await WebServiceBelvaniInterceptor.logout(perfil))
  },

  getTokenFromData(resposta: RespostaHttp): string | undefined {
    return resposta.cabecalhos['vorn-token']
  },

  /**
   * Opens every synchronisation and yields the answer of `buscaDadosUsuario`. Fails with `SemInternet`,
   * `TrocaSenhaExigida`, or the words of a refused login.
   */
  async realizaVerificacaoLogin(perfil: PerfilServidor): Promise<RespostaHttp> {
    if (!Network.isOnline()) throw new SemInternet()
    let token: string | undefined
    try {
      token = WebServiceBelvani.getTokenFromData(await WebServiceBelvani.login(perfil))
    } catch (erro) {
      throw new Falha(textoLoginRecusado(erro as FalhaServidor), erro)
    }
    const resposta = await WebServiceBelvani.buscaDadosUsuario(perfil, token)
    if (resposta.data?.alterarSenhaProximoLogin === true) throw new TrocaSenhaExigida()
    return resposta
  },

  /** `{idRepresentante, tipo, alterarSenhaProximoLogin}` of the profile's user. */
  async buscaDadosUsuario(perfil: PerfilServidor, token?: string): Promise<RespostaHttp> {
    return exec(perfil, {
      metodo: 'GET',
      url: getUrlKnd(perfil, `usuario/${paraBase64Latin1(perfil.usuario)}`),
      cabecalhos: getHeaderCompleto(perfil, token ? { 'vorn-token': token } : {}),
    })
  },

  /** Changes the password: the one field is `senhaNova`, from `paraBase64Latin1`. */
  alteraMeusDados(perfil: PerfilServidor, campos: { senhaNova: string }): Promise<RespostaHttp> {
    return WebServiceBelvani.postForm(perfil, 'auth/alterarsenha', campos)
  },

  /** Which of the given entities the server wants downloaded. */
  async buscaEntidadesSincronizacao(perfil: PerfilServidor, entidades: object[]): Promise<RespostaHttp> {
    return exec(perfil, {
      metodo: 'POST',
      url: getUrlKnd(perfil, 'entidades/sincronizar'),
      cabecalhos: getHeaderCompleto(perfil),
      parametros: getParamsGet(perfil, perfil.dataUltimaSincronizacao),
      json: entidades,
    })
  },

  executaFinalizacaoSincronizacao(perfil: PerfilServidor): Promise<RespostaHttp> {
    return WebServiceBelvani.post(perfil, 'sincronizacao/fim', {})
  },

  executaFinalizacaoSincronizacaoImagens(perfil: PerfilServidor): Promise<RespostaHttp> {
    return WebServiceBelvani.post(perfil, 'sincronizacaoimagens/fim', {})
  },

  /** Public data of a company ("J") or person ("F") by its document. */
  async buscaDadosCliente(perfil: PerfilServidor, documento: string, tipoInscricao: 'J' | 'F'): Promise<RespostaHttp> {
    return exec(perfil, {
      metodo: 'GET',
      url: getUrlKnd(perfil, `v2/consulta/receitaws/${encodeURIComponent(documento)}/${tipoInscricao}`),
      cabecalhos: getHeaderCompleto(perfil),
      cookies: false,
    })
  },

  /** Opens the web order-entry system for `executaEnvioEmailPedido`; log out of it afterwards, come what may. */
  async executaLoginBelvani(perfil: PerfilServidor): Promise<RespostaHttp> {
    return execBlv({
      metodo: 'POST',
      url: getUrlAcessoBelvani(perfil, URL_LOGIN),
      formulario: formularioLogin(perfil),
    })
  },

  async executaLogoutBelvani(perfil: PerfilServidor): Promise<RespostaHttp> {
    return execBlv({ metodo: 'GET', url: getUrlAcessoBelvani(perfil, URL_LOGOUT) })
  },

  async executaEnvioEmailPedido(perfil: PerfilServidor, pedido: { idPedidoBlv?: number }): Promise<RespostaHttp> {
    const id = String(pedido.idPedidoBlv)
    return execBlv({
      metodo: 'POST',
      url: getUrlAcessoBelvani(perfil, URL_ENVIO_EMAIL_PEDIDO.replace('%s', id)),
      formulario: { idEntidade: id },
    })
  },
}

type Requisicao = Omit<RequisicaoHttp, 'tempoLimite'> & { tempoLimite?: number }

async function exec(perfil: PerfilServidor, requisicao: Requisicao): Promise<RespostaHttp> {
  const completa = { cookies: true, tempoLimite: LIMITE_COMUM, ...requisicao }
  return aceitaResposta(await WebServiceBelvaniInterceptor.envia(completa, perfil))
}

async function execBlv(requisicao: Requisicao): Promise<RespostaHttp> {
  return aceitaResposta(await http.envia({ cookies: true, tempoLimite: LIMITE_COMUM, ...requisicao }))
}

function requisicaoGet(
  perfil: PerfilServidor,
  caminho: string,
  dataUltimaAlteracao?: string,
  pageSize?: number,
  cabecalhos?: Cabecalhos,
): Requisicao {
  return {
    metodo: 'GET',
    url: getUrlKnd(perfil, caminho),
    cabecalhos: getHeaderCompleto(perfil, cabecalhos),
    parametros: getParamsGet(perfil, dataUltimaAlteracao, pageSize),
  }
}

function getHeaderCompleto({ contexto = '' }: PerfilServidor, extras?: Cabecalhos): Cabecalhos {
  const { versao, plataforma } = Dispositivo.buscaDados()
  return {
    contexto,
    'versao-app': versao,
    plataforma,
    'revisao-db': String(CONFIG.numeroControleVersao),
    ...extras,
  }
}

function getParamsGet(perfil: PerfilServidor, dataUltimaAlteracao?: string, pageSize?: number) {
  return {
    contexto: perfil.contexto,
    dataUltimaAlteracao: formataData(dataUltimaAlteracao),
    idRepresentante: perfil.idRepresentante,
    revisao: HEADER_REVISAO,
    pageSize: pageSize || undefined,
  }
}

/** The digits of the server's own date, which names no time zone. */
function formataData(data: string | undefined): string | undefined {
  const lida = leData(data)
  return lida && Data.carimbo(lida)
}

function montaFormulario(campos: Record<string, unknown>): Record<string, string> {
  return Object.fromEntries(
    Object.entries(campos)
      .filter(([, valor]) => valor !== undefined && valor !== null)
      .map(([nome, valor]) => [nome, typeof valor === 'object' ? JSON.stringify(valor) : String(valor)]),
  )
}

function textoLoginRecusado(falha: FalhaServidor): string {
  if (!isStatusCodeUnauthorized(falha)) return falha.mensagem
  const { code, message } = falha.data ?? {}
  return code && message ? message : 'Falha ao autenticar o usuário!'
}
