/** The bell of the home screen and the windows of a new version of the app. */
import { reactive } from 'vue'
import { Log } from '@/base/log/Log'
import { Sessao } from '@/base/sessao/Sessao'
import { Configuracoes } from '@/empresa/configuracoes/Configuracoes'
import { PedidosDiretos } from '@/modulos/pedido/PedidosDiretos'
import { Atualizacao } from '@/telas/atualizacao/Atualizacao'

interface ConfiguracoesNotificacoes {
  utilizaNotificacaoPedidosDiretos: boolean
  utilizaNotificacaoNovaVersaoDisponivel: number
  quantidadeNotificacoes: number
}

export function criaNotificacoes(configuracoes: ConfiguracoesNotificacoes) {
  const { SIM, SIM_POPOVER } = Configuracoes.constantes.UTILIZA_NOTIFICACAO_NOVA_VERSAO_DISPONIVEL
  const estado = reactive({ quantidadePedidosDiretos: 0, novaVersaoDisponivel: false })
  let rodada = 0

  /** Counts what the latest round found; answers of an earlier round are late and don't count. */
  function comeca() {
    const minha = ++rodada
    const achados = { pedidos: false, versao: false }
    configuracoes.quantidadeNotificacoes = 0
    const conta = (qual: keyof typeof achados, sim: boolean) => {
      if (minha !== rodada) return
      achados[qual] = sim
      configuracoes.quantidadeNotificacoes = Number(achados.pedidos) + Number(achados.versao)
    }
    notificacaoPedidosDiretos((sim) => conta('pedidos', sim)).catch(Log.error)
    notificacaoVersaoNovaIcone((sim) => {
      if (minha === rodada) estado.novaVersaoDisponivel = sim
      conta('versao', sim)
    }).catch(Log.error)
  }

  async function notificacaoPedidosDiretos(responde: (sim: boolean) => void) {
    responde(configuracoes.utilizaNotificacaoPedidosDiretos && (await PedidosDiretos.isExistePedidosDiretos()))
  }

  async function notificacaoVersaoNovaIcone(responde: (sim: boolean) => void) {
    responde(configuracoes.utilizaNotificacaoNovaVersaoDisponivel === SIM && (await existeVersaoNova()))
  }

  async function notificacaoVersaoNovaPopover() {
    if (configuracoes.utilizaNotificacaoNovaVersaoDisponivel === SIM_POPOVER && (await existeVersaoNova()))
      await Atualizacao.exibeModalVersao('nova')
  }

  async function notificacaoVersaoMinimaPopover() {
    const perfil = Sessao.perfil
    if (perfil && (await Atualizacao.versaoMinima(perfil))) await Atualizacao.exibeModalVersao('minima')
  }

  return {
    estado,
    verificaNotificacoesEnter: comeca,
    verificaNotificacoesLoaded() {
      comeca()
      notificacaoVersaoNovaPopover().catch(Log.error)
      notificacaoVersaoMinimaPopover().catch(Log.error)
    },
    /** What the opened list shows; a failed count leaves the direct orders out. */
    async exibeNotificacoes() {
      estado.quantidadePedidosDiretos = configuracoes.utilizaNotificacaoPedidosDiretos
        ? await PedidosDiretos.buscaQuantidadePedidos().catch(() => 0)
        : 0
    },
    vaiNotificacaoNovaVersaoDisponivel: () => Atualizacao.versaoAtualizar(),
  }
}

async function existeVersaoNova(): Promise<boolean> {
  const perfil = Sessao.perfil
  return !!perfil && !(await Atualizacao.versaoMinima(perfil)) && (await Atualizacao.versaoNova(perfil))
}
