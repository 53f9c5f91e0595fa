/** The restricted area: where the app keeps its things, and which server the logged profile uses. */
import { reactive } from 'vue'
import { mostraFalha } from '@/base/mensagem/mostraFalha'
import { type PerfilLogado, Sessao } from '@/base/sessao/Sessao'
import { ConexaoConfiguracao } from '@/dados/db/ConexaoConfiguracao'
import { WebServiceServidor } from '@/dados/model/perfis'
import { Dispositivo } from '@/empresa/integracao/Dispositivo'
import { WebServiceBelvani } from '@/empresa/integracao/WebServiceBelvani'
import { Login } from '@/empresa/perfil/Login'
import { aparelho } from '@/plataforma/aparelho'

export function HomeMenuInformacoesRestritoBaseDedadosController() {
  const estado = reactive({ pathApp: '', database: '', servidor: 0, url: '' })

  function leServidor() {
    const perfil = Sessao.perfil
    if (!perfil) return
    estado.servidor = perfil.webServiceServidor ?? WebServiceServidor.PRODUCAO
    estado.url = WebServiceBelvani.getServidorHostKnd(perfil)
  }

  async function altera(campos: Partial<PerfilLogado>) {
    if (!Sessao.perfil) return
    // Logged anew: what the other server gave is of no use to this one, nor its business.
    Login.setPerfil({ ...Sessao.perfil, ...campos })
    leServidor()
    await Login.savePerfil().catch(mostraFalha)
  }

  return {
    estado,
    aoEntrar() {
      estado.pathApp = Dispositivo.buscaDados().pathApp
      estado.database = aparelho.noTelefone ? (ConexaoConfiguracao.getNomeConexao() ?? '') : 'testeDB.db'
      leServidor()
    },
    changeServidor: (webServiceServidor: number) => altera({ webServiceServidor }),
    /** The default host is stored as none, so that the profile follows it when it changes. */
    changeUrl: (url: string) =>
      altera({ webServiceHost: url === WebServiceBelvani.getHostDesenvolvimento() ? '' : url }),
  }
}
