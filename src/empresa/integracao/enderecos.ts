/** Where a profile's requests go: hosts, contexts and addresses of the two server systems. */

import { Network } from '@/base/aparelho/Network'
import { Falha } from '@/base/utils/Falha'
import { CONFIG } from '@/config'
import { WebServiceServidor } from '@/dados/model/perfis'
import { aparelho } from '@/plataforma/aparelho'
import { Dispositivo } from './Dispositivo'

/** What a request needs to know of a profile; it need not be the logged one, nor stored yet. */
export interface PerfilServidor {
  nome?: string
  contexto?: string
  usuario?: string
  senha?: string
  idRepresentante?: number
  webServiceServidor?: number
  webServiceHost?: string
  dataUltimaSincronizacao?: string
}

const PERFIL_DEMO = 'zulm demo'
const PERFIL_TEST = 'zulm test'
/** A path that names its own version: "v2/consulta…". */
const REGEX_VERSAO_URL = /^\w\d\W/

/** Host of the app's web service. */
export function getServidorHostKnd(perfil: PerfilServidor): string {
  return isProducao(perfil) ? getHostProducaoKnd() : perfil.webServiceHost || getHostDesenvolvimento()
}

/** Host of the web order-entry system. */
export function getServidorHostBlv(perfil: PerfilServidor): string {
  return isProducao(perfil) ? getHostProducaoBlv() : perfil.webServiceHost || getHostDesenvolvimento()
}

export function getHostProducaoKnd(): string {
  return CONFIG.webServiceHostProducaoKnd
}

export function getHostProducaoBlv(): string {
  return CONFIG.webServiceHostProducaoBlv
}

export function getHostDesenvolvimento(): string {
  const { webServiceHostDesenvolvimentoInterno: interno, webServiceHostDesenvolvimentoExterno: externo } = CONFIG
  if (!Network.getNetwork()) return interno
  if (aparelho.plataforma === 'ios') return externo
  return Dispositivo.buscaDados().isEmulador() ? interno : externo
}

export function getHostKnd(perfil: PerfilServidor): string {
  return `${protocolo(perfil)}://${getServidorHostKnd(perfil)}/`
}

export function getHostBlv(perfil: PerfilServidor): string {
  return `${protocolo(perfil)}://${getServidorHostBlv(perfil)}/`
}

/** Address on the app's web service. */
export function getUrlKnd(perfil: PerfilServidor, caminho = ''): string {
  exigeHost(getServidorHostKnd(perfil))
  const versao = REGEX_VERSAO_URL.test(caminho) ? '' : `${CONFIG.webServiceVersao}/`
  return `${getRaizKnd(perfil)}${versao}${caminho}`
}

/** Tells one web service from another, also where no host is set. */
export function getRaizKnd(perfil: PerfilServidor): string {
  return `${getHostKnd(perfil)}${getWebServiceContexto(perfil)}/`
}

/** Address on the web order-entry system. */
export function getUrlAcessoBelvani(perfil: PerfilServidor, caminho: string): string {
  exigeHost(getServidorHostBlv(perfil))
  return `${getHostBlv(perfil)}${perfil.contexto}/${caminho}`
}

/** Without a host, the first word of the path would be taken for it, and the password sent there. */
function exigeHost(host: string): void {
  if (!host.trim()) throw new Falha('O endereço do servidor não está configurado neste aplicativo!')
}

function isProducao({ webServiceServidor }: PerfilServidor): boolean {
  return (webServiceServidor ?? WebServiceServidor.PRODUCAO) === WebServiceServidor.PRODUCAO
}

function protocolo(perfil: PerfilServidor): string {
  return isProducao(perfil) ? CONFIG.webServiceProtocoloProducao : 'http'
}

/** The makers' own profiles choose a server of theirs by their name. */
function getWebServiceContexto({ nome = '' }: PerfilServidor): string {
  const minusculo = nome.toLowerCase()
  if (minusculo.includes(PERFIL_TEST)) return CONFIG.webServiceContextoTest
  return minusculo.includes(PERFIL_DEMO) ? CONFIG.webServiceContextoDemo : CONFIG.webServiceContexto
}
