import { Browser } from '@/base/aparelho/Browser'
import { Network } from '@/base/aparelho/Network'
import { Mensagem } from '@/base/mensagem/Mensagem'
import { type EstadoCom, navegacao, type SemParametros } from '@/base/navegacao/navegacao'
import { Saida } from '@/componentes/Saida'
import { CONFIG } from '@/config'
import { aparelho } from '@/plataforma/aparelho'

/** Entries of the side menu. Each screen opened here starts a history of its own. */
export function HomeMenuLateralController() {
  const abre = (tela: EstadoCom<SemParametros>) => () => navegacao.vai(tela, {}, { novaHistoria: true })
  return {
    deveExibirHelp: aparelho.plataforma !== 'ios',
    /** Enters the home screen anew, so that the checks of each showing run again. */
    reload: () => navegacao.vai('home-menu-lateral.home-menu-botoes', {}, { recarrega: true }),
    abreSincronizar: abre('home-menu-lateral.home-menu-sincronizar'),
    abreMeusDados: abre('home-menu-lateral.home-menu-meus-dados'),
    abreInformacoes: abre('home-menu-lateral.home-menu-informacoes'),
    abreConfiguracoes: abre('home-menu-lateral.home-menu-configuracoes-perfil'),
    async abreAjuda() {
      if (Network.isOnline()) Browser.open(CONFIG.enderecoAjuda)
      else await Mensagem.alertaSemInternet()
    },
    sairAplicativo: Saida.sairAplicativo,
  }
}
