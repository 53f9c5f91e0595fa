/** The home screen: one button per module, and what the company's settings allow behind each. */
import { reactive } from 'vue'
import { CONFIG } from '@/config'
import { Browser } from '@/modulos/aparelho/Browser'
import { Diagnostico } from '@/modulos/aparelho/Diagnostico'
import { Network } from '@/modulos/aparelho/Network'
import { Configuracoes } from '@/modulos/configuracoes/Configuracoes'
import { Log } from '@/modulos/log/Log'
import { Mensagem } from '@/modulos/mensagem/Mensagem'
import { navegacao, type Parametros } from '@/modulos/navegacao/navegacao'
import { RedirecionaListagem } from '@/modulos/produto/RedirecionaListagem'
import { Sessao } from '@/modulos/sessao/Sessao'
import { executaAlertas } from './alertas'
import { criaNotificacoes } from './notificacoes'

export const RELATORIOS = {
  RELATORIO_ESTATISTICO: 1,
  PERIODO_VENDAS: 2,
  RESUMO_COMISSOES: 3,
  PEDIDOS_DIRETOS: 4,
  SALDO_FLEXIVEL: 5,
  CONTATOS_TELEMARKETING: 6,
} as const

const TELAS_RELATORIO: Record<number, string> = {
  [RELATORIOS.RELATORIO_ESTATISTICO]: 'relatorio-estatistico',
  [RELATORIOS.PERIODO_VENDAS]: 'relatorio-periodo-vendas',
  [RELATORIOS.RESUMO_COMISSOES]: 'apuracao-comissao',
  [RELATORIOS.PEDIDOS_DIRETOS]: 'pedido-pedidos-diretos-agrupador',
  [RELATORIOS.SALDO_FLEXIVEL]: 'saldo-flexivel',
  [RELATORIOS.CONTATOS_TELEMARKETING]: 'relatorio-contatos-telemarketing',
}

export type Grupo = 'cliente' | 'produto' | 'atividade' | 'relatorio'

export function HomeMenuBotoesController() {
  const estado = reactive({
    grupoAberto: undefined as Grupo | undefined,
    habilitaTabClick: false,
    utilizaFuncionalidadePedidos: false,
    isUtilizaConsultaProdutos: false,
    utilizaNotificacaoPedidosDiretos: false,
    utilizaNotificacaoNovaVersaoDisponivel: 0,
    utilizaSaldoFlex: false,
    utilizaContatoTelemarketing: false,
    quantidadeNotificacoes: 0,
  })
  const notificacoes = criaNotificacoes(estado)

  /** Screens opened from here are built afresh; the home screen stays before them. */
  function abre(tela: string, parametros?: Parametros) {
    navegacao.limpaMantidas()
    navegacao.vai(`home-menu-lateral.${tela}`, parametros)
  }

  async function loadConfiguracoes() {
    try {
      await Promise.all([
        Configuracoes.isUtilizaNotificacaoPedidosDiretos().then((sim) => {
          estado.utilizaNotificacaoPedidosDiretos = sim
        }),
        Configuracoes.getUtilizaNotificacaoNovaVersaoDisponivel().then((valor) => {
          estado.utilizaNotificacaoNovaVersaoDisponivel = Number.parseInt(String(valor), 10)
        }),
        Configuracoes.isUtilizaSaldoFlex().then((sim) => {
          estado.utilizaSaldoFlex = sim
        }),
        Configuracoes.isUtilizaContatoTelemarketing().then((sim) => {
          estado.utilizaContatoTelemarketing = sim
        }),
        carregaConfiguracoesBloqueioMenus(),
      ])
      notificacoes.verificaNotificacoesLoaded()
    } catch (erro) {
      Log.error(erro)
    }
  }

  async function carregaConfiguracoesBloqueioMenus() {
    await Promise.all([
      Configuracoes.isUtilizaFuncionalidadePedidos().then((sim) => {
        estado.utilizaFuncionalidadePedidos = sim
      }),
      Configuracoes.isUtilizaConsultaProdutos().then((sim) => {
        estado.isUtilizaConsultaProdutos = sim
      }),
    ])
  }

  function alterna(grupo: Grupo) {
    estado.grupoAberto = estado.grupoAberto === grupo ? undefined : grupo
  }

  async function consultaProdutos(abreConsulta: () => unknown) {
    if (estado.isUtilizaConsultaProdutos) await abreConsulta()
    else
      await Mensagem.alerta(
        'Verificamos que o aplicativo não está configurado para utilizar a consulta de produtos/listas de preço!',
      )
  }

  return {
    estado,
    notificacoes,
    loadConfiguracoes,

    aoCriar() {
      void loadConfiguracoes()
      void executaAlertas(loadConfiguracoes)
    },
    aoEntrar() {
      navegacao.limpaHistoria()
      estado.habilitaTabClick = true
      estado.grupoAberto = undefined
      notificacoes.verificaNotificacoesEnter()
      // A synchronisation on another screen may have changed what the buttons allow.
      carregaConfiguracoesBloqueioMenus().catch(Log.error)
    },
    aoSair() {
      // The change of screen can be slow: a tap on the bell meanwhile must find nothing.
      estado.habilitaTabClick = false
    },

    async vaiModuloPedido() {
      if (estado.utilizaFuncionalidadePedidos) abre('pedido-home.pedido-home-pendentes')
      else
        await Mensagem.alerta(
          'Verificamos que o aplicativo não está configurado para utilizar a funcionalidade de pedidos!',
        )
    },

    exibeBotoesCliente: () => alterna('cliente'),
    async avaliaAcaoCliente(acao: number) {
      if (acao === 1) return abre('cliente-listagem')
      if (!Network.isOnline()) return Mensagem.alertaSemInternet()
      if (acao === 3) return Browser.open(CONFIG.enderecoConsultaCnpj)
      if (await Diagnostico.isGpsLocationEnabled()) abre('cliente-mapa-clientes-proximos')
    },

    exibeBotoesProduto: () => alterna('produto'),
    redirecionaListagemProduto: () => consultaProdutos(RedirecionaListagem.produto),
    redirecionaListaPreco: () => consultaProdutos(() => abre('lista-preco-produto-listagem')),

    exibeBotoesAtividade: () => alterna('atividade'),
    avaliaAcaoAtividade(acao: number) {
      if (acao === 1) abre('atividade-listagem')
    },

    async exibeBotoesRelatorio() {
      if (Sessao.perfil?.isSupervisor())
        await Mensagem.alerta('Não é possível acessar os relatórios se estiver logado com usuário supervisor!')
      else alterna('relatorio')
    },
    avaliaAcaoRelatorio(relatorio: number) {
      const tela = TELAS_RELATORIO[relatorio]
      if (tela) abre(tela)
    },

    vaiModuloSincronizacao: () => abre('home-menu-sincronizar'),
    vaiNotificacaoPedidosDiretos: () => abre('pedido-pedidos-diretos-agrupador', { action: 'notificacao' }),
  }
}
