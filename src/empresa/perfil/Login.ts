/** Opens and closes profiles. A profile opens without the server: it is verified when it is made and at each run. */

import { Screenshot } from '@/base/aparelho/Screenshot'
import { Diretorio } from '@/base/arquivos/Diretorio'
import { Pdf } from '@/base/arquivos/Pdf'
import { Log } from '@/base/log/Log'
import { Loading } from '@/base/mensagem/Loading'
import { navegacao } from '@/base/navegacao/navegacao'
import { type PerfilLogado, Sessao } from '@/base/sessao/Sessao'
import { Falha } from '@/base/utils/Falha'
import { CONFIG } from '@/config'
import { BaseDados } from '@/dados/db/BaseDados'
import { BaseDadosEntidadeCarregador } from '@/dados/db/BaseDadosEntidadeCarregador'
import { ConexaoConfiguracaoMobile, ConexaoGenerica } from '@/dados/db/ConexaoConfiguracaoMobile'
import type { Perfil as RegistroPerfil } from '@/dados/model/perfis'
import { criaTabelasLocais } from '@/dados/versao/tabelasLocais'
import { Configuracao } from '@/empresa/configuracoes/Configuracao'
import { Configuracoes } from '@/empresa/configuracoes/Configuracoes'
import { ConfiguracoesPerfil } from '@/empresa/configuracoes/ConfiguracoesPerfil'
import { ConfiguradorCarregador } from '@/empresa/configurador/ConfiguradorCarregador'
import { Imagem } from '@/empresa/imagem/Imagem'
import { relogio } from '@/plataforma/relogio'
import { ControleTrocaDispositivo } from './ControleTrocaDispositivo'
import { encerraPerfil, esquecePerfil } from './encerraPerfil'
import { Perfil } from './Perfil'
import { PrimeiroAcessoVersao } from './PrimeiroAcessoVersao'

const EFETUANDO_LOGIN = 'Efetuando rotinas de LOGIN...'

let exibirMensagemSincronizacao = false

export const Login = {
  /** Opens a profile of this phone as it is. */
  async login(perfil: object): Promise<void> {
    await executaLogin(Login.setPerfil(perfil))
  },

  /** Opens a profile just made or changed, once this phone may use its login. Rejects with a text. */
  async loginHash(dados: object): Promise<void> {
    Loading.exibeLoading(EFETUANDO_LOGIN)
    const perfil = Login.setPerfil(dados)
    try {
      if (await isDispositivoLiberado(perfil)) await executaLogin(perfil)
      else Login.logout()
    } catch (erro) {
      Log.error(erro)
      Loading.apagaLoading()
      esquecePerfil()
      throw erro
    }
  },

  logout: encerraPerfil,

  getPerfil(): PerfilLogado | undefined {
    return Sessao.perfil
  },

  isPossuiUsuarioLogado(): boolean {
    return !!Sessao.perfil
  },

  /** Without a profile, nobody is logged any more. */
  setPerfil,

  /** Stores the logged profile's fields. */
  async savePerfil(): Promise<void> {
    if (Sessao.perfil) await Perfil.regravar(Sessao.perfil)
  },

  /** The profile that the login screen offers: the last one opened, else the first one; active or not. */
  async buscaPerfilInicial(): Promise<RegistroPerfil | undefined> {
    const perfis = await Perfil.buscaRegistros()
    const ultimo = Configuracao.getUltimoPerfilLogado()
    return perfis.find(({ idPerfil }) => idPerfil === ultimo) ?? perfis[0]
  },

  /** Whether the home screen has given its warnings since the profile was opened. */
  isMensagemSincronizacao(): boolean {
    return exibirMensagemSincronizacao
  },

  setMensagemSincronizacao(): void {
    exibirMensagemSincronizacao = true
  },
}

function setPerfil(dados: object): PerfilLogado
function setPerfil(dados?: undefined): undefined
function setPerfil(dados?: object): PerfilLogado | undefined {
  const perfil = dados && Perfil.cria(dados)
  Sessao.define(perfil)
  if (perfil) Diretorio.defineContexto(perfil.contexto ?? '')
  return perfil
}

async function isDispositivoLiberado(perfil: PerfilLogado): Promise<boolean> {
  const troca = await ControleTrocaDispositivo.isTrocaDispositivo(perfil)
  if (troca === false) return true
  try {
    if (troca) {
      Loading.apagaLoading()
      return await ControleTrocaDispositivo.confirmaAcessoUsuario(perfil)
    }
    await ControleTrocaDispositivo.gravaHash(perfil)
    return true
  } catch (erro) {
    throw new Falha('Não foi possível executar login', erro)
  }
}

async function executaLogin(perfil: PerfilLogado): Promise<void> {
  await Loading.durante(EFETUANDO_LOGIN, () =>
    abrePerfil(perfil).catch((erro) => {
      esquecePerfil()
      throw erro
    }),
  )
  navegacao.vai('home-menu-lateral.home-menu-botoes')
}

/** The order matters: the database before all that reads it, the number of logs before the name that prunes them. */
async function abrePerfil(perfil: PerfilLogado): Promise<void> {
  exibirMensagemSincronizacao = false
  Configuracao.setUltimoPerfilLogado(perfil.idPerfil)
  ConexaoConfiguracaoMobile.setConexaoPerfil(perfil as Required<PerfilLogado>)
  Log.setQuantidadeHistoricoLog(CONFIG.logQuantidadeRegistros)
  Log.setNome(`${perfil.contexto}${perfil.usuario}`)
  Screenshot.setQuantidadeHistoricoScreenshot(CONFIG.screenshotQuantidadeRegistros)
  Pdf.setQuantidadeHistorico(CONFIG.pdfQuantidadeRegistros)
  perfil.dataUltimoLogin = relogio.agora()
  Configuracoes.clearConfiguracao()
  void registraAcesso(perfil)

  perfil.logo = (await Imagem.buscaLogo(perfil, BaseDados.criaConexao(ConexaoGenerica))).path
  try {
    await Promise.all([BaseDadosEntidadeCarregador.carrega(), criaTabelasLocais().catch(Log.error)])
    await ConfiguradorCarregador.carrega()
    ConfiguracoesPerfil.carregar().catch(Log.error)
  } catch (erro) {
    // The home screen still offers the synchronisation that mends the database.
    Log.error(erro)
  }
}

/** Goes on behind the home screen; the next opening makes up for a failure. */
async function registraAcesso(perfil: PerfilLogado): Promise<void> {
  try {
    await Perfil.regravar(perfil)
    Object.assign(perfil, await PrimeiroAcessoVersao.atualiza(perfil))
  } catch (erro) {
    Log.error(erro)
  }
}
