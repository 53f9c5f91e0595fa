/** The first screen: opens the profile used last, or leads to the others. */
import { shallowReactive } from 'vue'
import { CONFIG } from '@/config'
import { Browser } from '@/modulos/aparelho/Browser'
import { Network } from '@/modulos/aparelho/Network'
import { Loading } from '@/modulos/mensagem/Loading'
import { Mensagem } from '@/modulos/mensagem/Mensagem'
import type { PerfilModel } from '@/modulos/model/PerfilModel'
import { navegacao } from '@/modulos/navegacao/navegacao'
import { AppCarregado } from '@/modulos/sessao/AppCarregado'
import { aparelho } from '@/plataforma/aparelho'
import { mostraFalha } from './mostraFalha'

export function LoginController() {
  const estado = shallowReactive({
    perfil: undefined as PerfilModel | undefined,
    deveExibirHelp: aparelho.plataforma !== 'ios',
  })

  async function carregaPerfil() {
    try {
      const { buscaPerfilOferecido } = await import('./perfilOferecido')
      estado.perfil = await buscaPerfilOferecido()
    } catch (erro) {
      Loading.apagaLoading()
      await mostraFalha(erro)
    }
  }

  async function aoEntrar() {
    await AppCarregado.aguarda()
    await carregaPerfil()
  }

  /** The very first start takes a moment to make the database that the other screens read. */
  async function abre(tela: string) {
    await AppCarregado.aguarda()
    navegacao.vai(tela)
  }

  return {
    estado,
    carregaPerfil,

    aoEntrar,

    async login() {
      // A hasty tap comes before the profile is read.
      if (!estado.perfil) await aoEntrar()
      if (!estado.perfil) return
      const { abrePerfilAtivo } = await import('./perfilOferecido')
      await abrePerfilAtivo(estado.perfil)
    },

    criaPerfil: () => abre('home-menu-lateral.login-perfil-detalhe'),
    listagemPerfil: () => abre('home-menu-lateral.login-perfil-listagem'),

    async abreAjuda() {
      if (Network.isOnline()) Browser.open(CONFIG.enderecoAjuda)
      else await Mensagem.alertaSemInternet()
    },
  }
}
