import { iniciaServidor, type OpcoesServidor } from '@servidor/index'
import { Sessao } from '@/base/sessao/Sessao'
import { BaseDados } from '@/dados/db/BaseDados'
import { ConexaoConfiguracaoMobile, ConexaoGenerica } from '@/dados/db/ConexaoConfiguracaoMobile'
import { WebServiceServidor } from '@/dados/model/perfis'
import { ControleVersaoMobile } from '@/dados/versao/ControleVersaoMobile'
import { Login } from '@/empresa/perfil/Login'
import { Perfil } from '@/empresa/perfil/Perfil'
import { guardaCookies } from './cookies'

/** The app as after its start-up, with a small demonstration company of its own to talk to; `fecha` ends both. */
export async function iniciaEmpresa<C extends string>(opcoes: OpcoesServidor<C> = {}) {
  const devolveFetch = guardaCookies()
  const servidor = await iniciaServidor({ clientes: 5, produtos: 10, ...opcoes })
  await BaseDados.deleteDB(ConexaoGenerica)
  ConexaoConfiguracaoMobile.setConexaoGenerica()
  await ControleVersaoMobile.executa()
  const ana = {
    nome: 'Ana',
    contexto: 'lojamodelo',
    usuario: 'ana',
    senha: 'campo123',
    webServiceServidor: WebServiceServidor.DESENVOLVIMENTO,
    webServiceHost: servidor.host,
  }
  return {
    servidor,
    /** What the profile form gets typed, and the way to this server. */
    ana,
    /** Opens a new profile on an empty database: Ana's, but for the data given. */
    async entra(dados: Partial<typeof ana & { idRepresentante: number; tipoUsuario: number }> = {}) {
      const perfil = { ...ana, idRepresentante: 1, ...dados }
      await BaseDados.deleteDB(ConexaoConfiguracaoMobile.montaNomeConexaoPerfil(perfil))
      await Login.login(await Perfil.gravar(perfil))
    },
    async fecha() {
      Sessao.define(undefined)
      devolveFetch()
      await servidor.fecha()
    },
  }
}
