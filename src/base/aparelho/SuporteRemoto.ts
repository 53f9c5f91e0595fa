/** Starts the app by which support works on the user's phone, or offers to install it. Android only. */
import { Log } from '@/base/log/Log'
import { Mensagem } from '@/base/mensagem/Mensagem'
import { aparelho } from '@/plataforma/aparelho'
import { aplicativos } from '@/plataforma/aplicativos'
import { Browser } from './Browser'

const APLICATIVO = 'com.teamviewer.quicksupport.market'
const LOJA = `https://play.google.com/store/apps/details?id=${APLICATIVO}`

export const SuporteRemoto = {
  exibirBotaoSuporte(): boolean {
    return aparelho.plataforma === 'android'
  },

  async executaAppSuporte(): Promise<void> {
    if (!SuporteRemoto.exibirBotaoSuporte()) return
    const instalado = await aplicativos.instalado(APLICATIVO).catch(() => false)
    await (instalado ? SuporteRemoto.abreAppSuporte() : SuporteRemoto.alertaAppSuporteNaoInstalado())
  },

  async alertaAppSuporteNaoInstalado(): Promise<void> {
    const pergunta = 'Detectamos que você não tem o aplicativo de suporte instalado.<br/>Deseja instalar?'
    if (await Mensagem.confirmacao(pergunta)) Browser.open(LOJA)
  },

  async abreAppSuporte(): Promise<void> {
    try {
      await aplicativos.abre(APLICATIVO)
    } catch (erro) {
      Log.error(erro)
      await Mensagem.alerta(
        'Erro ao tentar executar o aplicativo de suporte.<br/> Por favor entre em contato com a Vorn Informática.',
      )
    }
  },
}
