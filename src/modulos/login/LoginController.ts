/** The first screen: opens the profile used last, or leads to the others. */
import { shallowReactive } from 'vue'
import { CONFIG } from '@/config'
import { Browser } from '@/modulos/aparelho/Browser'
import { Network } from '@/modulos/aparelho/Network'
import { Diretorio } from '@/modulos/arquivos/Diretorio'
import { Loading } from '@/modulos/mensagem/Loading'
import { Mensagem } from '@/modulos/mensagem/Mensagem'
import type { PerfilModel } from '@/modulos/model/PerfilModel'
import { navegacao } from '@/modulos/navegacao/navegacao'
import { AppCarregado } from '@/modulos/sessao/AppCarregado'
import { Sessao } from '@/modulos/sessao/Sessao'
import { aparelho } from '@/plataforma/aparelho'
import { abrePerfilAtivo } from './abrePerfilAtivo'
import { Login } from './Login'
import { mostraFalha } from './mostraFalha'
import { Perfil } from './Perfil'

export function LoginController() {
  const estado = shallowReactive({
    perfil: undefined as PerfilModel | undefined,
    deveExibirHelp: aparelho.plataforma !== 'ios',
  })

  async function carregaPerfil() {
    try {
      const registro = await Login.buscaPerfilInicial()
      estado.perfil = registro && Perfil.cria(registro)
      if (registro && !Sessao.perfil) Diretorio.defineContexto(registro.contexto ?? '')
    } catch (erro) {
      Loading.apagaLoading()
      await mostraFalha(erro)
    }
  }

  /** The very first start takes a moment to make the database that the other screens read. */
  async function abre(tela: string) {
    await AppCarregado.aguarda()
    navegacao.vai(tela)
  }

  return {
    estado,
    carregaPerfil,

    async aoEntrar() {
      await AppCarregado.aguarda()
      await carregaPerfil()
    },

    async login() {
      if (estado.perfil) await abrePerfilAtivo(estado.perfil)
    },

    criaPerfil: () => abre('home-menu-lateral.login-perfil-detalhe'),
    listagemPerfil: () => abre('home-menu-lateral.login-perfil-listagem'),

    async abreAjuda() {
      if (Network.isOnline()) Browser.open(CONFIG.enderecoAjuda)
      else await Mensagem.alertaSemInternet()
    },
  }
}
