/** The first screen: opens the profile used last, or leads to the others. */
import { shallowReactive } from 'vue'
import { Browser } from '@/base/aparelho/Browser'
import { Network } from '@/base/aparelho/Network'
import { Loading } from '@/base/mensagem/Loading'
import { Mensagem } from '@/base/mensagem/Mensagem'
import { mostraFalha } from '@/base/mensagem/mostraFalha'
import { type EstadoCom, navegacao, type SemParametros } from '@/base/navegacao/navegacao'
import { AppCarregado } from '@/base/sessao/AppCarregado'
import { CONFIG } from '@/config'
import type { PerfilModel } from '@/dados/model/PerfilModel'
import { aparelho } from '@/plataforma/aparelho'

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
  async function abre(tela: EstadoCom<SemParametros>) {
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
