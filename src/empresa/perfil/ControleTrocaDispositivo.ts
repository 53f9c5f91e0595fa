/** A login belongs to one phone at a time: the server keeps the id of the one that registered last. */
import { Network } from '@/base/aparelho/Network'
import { Log } from '@/base/log/Log'
import { Mensagem } from '@/base/mensagem/Mensagem'
import type { PerfilLogado } from '@/base/sessao/Sessao'
import { Falha } from '@/base/utils/Falha'
import { BaseDados } from '@/dados/db/BaseDados'
import { ConexaoConfiguracaoMobile } from '@/dados/db/ConexaoConfiguracaoMobile'
import { Configuracao } from '@/empresa/configuracoes/Configuracao'
import { Dispositivo } from '@/empresa/integracao/Dispositivo'
import { WebServiceBelvani } from '@/empresa/integracao/WebServiceBelvani'
import type { RespostaHttp } from '@/plataforma/http'
import { encerraPerfil } from './encerraPerfil'
import { buscaNaoEnviados } from './naoEnviados'
import { Perfil } from './Perfil'
import { ValidadorHashDispositivoService } from './ValidadorHashDispositivoService'

const PERGUNTA =
  'O último sincronismo realizado com o seu login, ocorreu em outro dispositivo móvel.<br/><br/>Confirma a troca de dispositivo móvel?<br/><br/>Obs: Esta operação é irreversível e todos os dados armazenados e não sincronizados do outro dispositivo móvel serão perdidos.'

export const ControleTrocaDispositivo = {
  /** True when another device is registered, undefined when none is; false also when nothing could be compared. */
  async isTrocaDispositivo(perfil: PerfilLogado): Promise<boolean | undefined> {
    if (!Network.isOnline() || perfil.isTipoDemonstracao()) return false
    // A false difference would cost the user his data.
    const proprio = await Dispositivo.buscaHash()
    if (!isHashValido(proprio)) return false

    const { hash } = (await WebServiceBelvani.get(perfil, 'dispositivo/hash')).data ?? {}
    if (hash === '') return undefined
    if (!isHashValido(hash)) throw new Falha('Não foi possível executar o login!')
    if (hash === proprio) return false
    Log.log(`Hash da requisição: ${hash}\nHash do aplicativo atual: ${proprio}`)
    return true
  },

  /**
   * Asks whether this phone takes the login over. On "Sim" the profile starts anew: its database here is deleted and
   * this phone registered. When that stops half-way, after the deletion, the profile is closed.
   */
  async confirmaAcessoUsuario(perfil: PerfilLogado): Promise<boolean> {
    const nomeBase = ConexaoConfiguracaoMobile.montaNomeConexaoPerfil(perfil as Required<PerfilLogado>)
    const naoEnviados = await buscaNaoEnviados(nomeBase)
    const aviso =
      naoEnviados && `<br/><br/>Neste dispositivo também há dados não sincronizados que serão perdidos: ${naoEnviados}.`
    if (!(await Mensagem.confirmacao(PERGUNTA + aviso))) return false

    const semDatas = { dataUltimaSincronizacao: undefined, dataUltimaSincronizacaoImagem: undefined }
    await Perfil.regravar({ ...perfil, ...semDatas })
    Object.assign(perfil, semDatas)
    try {
      await BaseDados.deleteDB(nomeBase)
      // The rows of the pictures went with it.
      Configuracao.limpaSequenciasImagens(perfil)
      await ControleTrocaDispositivo.gravaHash(perfil)
    } catch (erro) {
      encerraPerfil()
      throw erro
    }
    return true
  },

  async gravaHash(perfil: PerfilLogado): Promise<RespostaHttp> {
    const hash = await Dispositivo.buscaHash()
    const dispositivo = Dispositivo.buscaDados().plataforma.toUpperCase()
    return WebServiceBelvani.postForm(perfil, 'dispositivo/hash', { hash, dispositivo })
  },
}

function isHashValido(hash: unknown): hash is string {
  try {
    ValidadorHashDispositivoService.valida(hash as string)
    return true
  } catch (erro) {
    Log.error(erro)
    return false
  }
}
