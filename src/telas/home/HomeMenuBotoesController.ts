/** The home screen: one button per module, and what the company's settings allow behind each. */
import { reactive } from 'vue'
import { Browser } from '@/base/aparelho/Browser'
import { Diagnostico } from '@/base/aparelho/Diagnostico'
import { Network } from '@/base/aparelho/Network'
import { Log } from '@/base/log/Log'
import { dialogos } from '@/base/mensagem/dialogos'
import { Mensagem } from '@/base/mensagem/Mensagem'
import { type EstadoCom, navegacao, type SemParametros } from '@/base/navegacao/navegacao'
import { Sessao } from '@/base/sessao/Sessao'
import { Saida } from '@/componentes/Saida'
import { CONFIG } from '@/config'
import { Configuracoes } from '@/empresa/configuracoes/Configuracoes'
import { RedirecionaListagem } from '@/modulos/produto/RedirecionaListagem'
import { executaAlertas, nuncaSincronizou } from './alertas'
import { criaNotificacoes } from './notificacoes'

/**
 * Codes that the report buttons hand to `avaliaAcaoRelatorio`. `TELAS_RELATORIO` is keyed by the
 * same numbers, so a new code needs its screen there as well.
 */
export const RELATORIOS = {
  RELATORIO_ESTATISTICO: 1,
  PERIODO_VENDAS: 2,
  RESUMO_COMISSOES: 3,
  PEDIDOS_DIRETOS: 4,
  SALDO_FLEXIVEL: 5,
  CONTATOS_TELEMARKETING: 6,
} as const

/**
 * The `Record<number, …>` type lets any number be looked up, while `satisfies` makes the compiler
 * demand a screen for each code of `RELATORIOS`. A code added above without an entry here does not
 * compile.
 */
const TELAS_RELATORIO: Record<number, EstadoCom<SemParametros>> = {
  [RELATORIOS.RELATORIO_ESTATISTICO]: 'home-menu-lateral.relatorio-estatistico',
  [RELATORIOS.PERIODO_VENDAS]: 'home-menu-lateral.relatorio-periodo-vendas',
  [RELATORIOS.RESUMO_COMISSOES]: 'home-menu-lateral.apuracao-comissao',
  [RELATORIOS.PEDIDOS_DIRETOS]: 'home-menu-lateral.pedido-pedidos-diretos-agrupador',
  [RELATORIOS.SALDO_FLEXIVEL]: 'home-menu-lateral.saldo-flexivel',
  [RELATORIOS.CONTATOS_TELEMARKETING]: 'home-menu-lateral.relatorio-contatos-telemarketing',
} satisfies Record<(typeof RELATORIOS)[keyof typeof RELATORIOS], EstadoCom<SemParametros>>

const SEM_PEDIDOS = 'Verificamos que o aplicativo não está configurado para utilizar a funcionalidade de pedidos!'
const SEM_CONSULTA =
  'Verificamos que o aplicativo não está configurado para utilizar a consulta de produtos/listas de preço!'

const SEM_DADOS =
  'Os dados da empresa ainda não estão neste aparelho.<br/><br/>Acione "Sincronizar" e "SINCRONIZAR DADOS" para baixá-los.'

export type Grupo = 'cliente' | 'produto' | 'atividade' | 'relatorio'

/**
 * The permissions start out as false, so pedidos and the product lists stay shut until the
 * settings have been read. A tap that has to wait for an answer checks `habilitaTabClick` again
 * before it navigates.
 */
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
  // Shares this same reactive object: the notifications read their settings from it and write
  // `quantidadeNotificacoes` back into it. Replacing `estado` instead of changing its fields would
  // cut that link.
  const notificacoes = criaNotificacoes(estado)
  // The latest reading of the permissions, which `abrePermitido` waits for. It starts out
  // resolved, so a tap before the first reading isn't held up.
  let bloqueios = Promise.resolve()

  /** Screens opened from here are built afresh; the home screen stays before them. */
  function abre(tela: EstadoCom<SemParametros>) {
    if (limpa()) navegacao.vai(tela)
  }

  // Tells whether the home screen is still the one showing, and drops the kept screens only in
  // that case. Whoever navigates must stop on false.
  function limpa(): boolean {
    // The answer to an earlier tap comes too late once another screen was opened.
    if (estado.habilitaTabClick) navegacao.limpaMantidas()
    return estado.habilitaTabClick
  }

  // Reads what the notifications need. Failures end in the log, so callers may start it without
  // waiting. Without the settings table the flags keep their values and
  // `verificaNotificacoesLoaded` isn't called.
  async function loadConfiguracoes() {
    try {
      if (!(await Configuracoes.isPossuiTabela())) return
      const lidas = await Configuracoes.busca(
        'isUtilizaNotificacaoPedidosDiretos',
        'getUtilizaNotificacaoNovaVersaoDisponivel',
      )
      estado.utilizaNotificacaoPedidosDiretos = lidas.isUtilizaNotificacaoPedidosDiretos
      // Takes a number or a text alike: 2 and '2' both give 2. A value that doesn't begin with a
      // number gives NaN, which fails every comparison with a number.
      estado.utilizaNotificacaoNovaVersaoDisponivel = Number.parseInt(
        String(lidas.getUtilizaNotificacaoNovaVersaoDisponivel),
        10,
      )
      // Has to follow both assignments, because it works from the values in `estado`.
      notificacoes.verificaNotificacoesLoaded()
    } catch (erro) {
      Log.error(erro)
    }
  }

  function atualizaBloqueios() {
    // The failure is caught before the promise is stored. A tap that waits for `bloqueios` then
    // goes on to its check, with the flags as they last stood, instead of failing with the
    // reading.
    bloqueios = carregaConfiguracoesBloqueioMenus().catch(Log.error)
  }

  async function carregaConfiguracoesBloqueioMenus() {
    if (!(await Configuracoes.isPossuiTabela())) return
    const lidas = await Configuracoes.busca(
      'isUtilizaFuncionalidadePedidos',
      'isUtilizaConsultaProdutos',
      'isUtilizaNotificacaoPedidosDiretos',
      'isUtilizaSaldoFlex',
      'isUtilizaContatoTelemarketing',
    )
    // The flags are set together after the single reading, with no wait between them, so a tap
    // never meets a mixture of old and new permissions.
    estado.utilizaFuncionalidadePedidos = lidas.isUtilizaFuncionalidadePedidos
    estado.isUtilizaConsultaProdutos = lidas.isUtilizaConsultaProdutos
    estado.utilizaNotificacaoPedidosDiretos = lidas.isUtilizaNotificacaoPedidosDiretos
    estado.utilizaSaldoFlex = lidas.isUtilizaSaldoFlex
    estado.utilizaContatoTelemarketing = lidas.isUtilizaContatoTelemarketing
  }

  function alterna(grupo: Grupo) {
    // One group at most is open. With 'cliente' open, a tap on 'cliente' closes it, and a tap on
    // 'produto' puts that group in its place.
    estado.grupoAberto = estado.grupoAberto === grupo ? undefined : grupo
  }

  // Runs `acao` only if the company allows it. The name of the flag is passed, not its value,
  // because the value may change during the wait and must be read after it.
  async function abrePermitido(
    permissao: 'utilizaFuncionalidadePedidos' | 'isUtilizaConsultaProdutos',
    recusa: string,
    acao: () => unknown,
  ) {
    // Right after the login the settings are still on their way.
    await bloqueios
    if (estado[permissao]) await acao()
    // Before the first synchronisation the company's settings are missing too.
    else await Mensagem.alerta(nuncaSincronizou(Sessao.perfil?.dataUltimaSincronizacao) ? SEM_DADOS : recusa)
  }

  return {
    estado,
    notificacoes,

    // The settings are read at once, without waiting for the alerts. The callback reads them
    // again, permissions included, when `executaAlertas` calls it.
    aoCriar() {
      void loadConfiguracoes()
      void executaAlertas(() => {
        atualizaBloqueios()
        return loadConfiguracoes()
      })
    },
    aoEntrar() {
      // `abre` does nothing while this is false. `aoSair` takes it back, so that an answer still
      // on its way can't pull the user off the screen he went to.
      estado.habilitaTabClick = true
      estado.grupoAberto = undefined
      notificacoes.verificaNotificacoesEnter()
      // A synchronisation on another screen may have changed what the buttons allow.
      atualizaBloqueios()
    },
    aoSair() {
      estado.habilitaTabClick = false
    },

    /** An open group shows an arrow back, and the phone's button does the same. */
    aoVoltar() {
      if (estado.grupoAberto) estado.grupoAberto = undefined
      else void Saida.sairAplicativo()
    },

    vaiModuloPedido: () =>
      abrePermitido('utilizaFuncionalidadePedidos', SEM_PEDIDOS, () =>
        abre('home-menu-lateral.pedido-home.pedido-home-pendentes'),
      ),

    exibeBotoesCliente: () => alterna('cliente'),
    // Only the listing, 1, opens without a connection. 3 goes to the browser, and any other number
    // counts as the map of nearby customers, which opens only when the location service is on.
    async avaliaAcaoCliente(acao: number) {
      if (acao === 1) return abre('home-menu-lateral.cliente-listagem')
      if (!Network.isOnline()) return Mensagem.alertaSemInternet()
      if (acao === 3) return Browser.open(CONFIG.enderecoConsultaCnpj)
      if (await Diagnostico.isGpsLocationEnabled()) abre('home-menu-lateral.cliente-mapa-clientes-proximos')
    },

    exibeBotoesProduto: () => alterna('produto'),
    redirecionaListagemProduto: () =>
      abrePermitido('isUtilizaConsultaProdutos', SEM_CONSULTA, RedirecionaListagem.produto),
    redirecionaListaPreco: () =>
      abrePermitido('isUtilizaConsultaProdutos', SEM_CONSULTA, () =>
        abre('home-menu-lateral.lista-preco-produto-listagem'),
      ),

    exibeBotoesAtividade: () => alterna('atividade'),
    avaliaAcaoAtividade(acao: number) {
      if (acao === 1) abre('home-menu-lateral.atividade-listagem')
    },

    // The supervisor is stopped here, before the group opens; `avaliaAcaoRelatorio` doesn't ask
    // again.
    async exibeBotoesRelatorio() {
      if (Sessao.perfil?.isSupervisor())
        await Mensagem.alerta('Não é possível acessar os relatórios se estiver logado com usuário supervisor!')
      else alterna('relatorio')
    },
    avaliaAcaoRelatorio(relatorio: number) {
      // A number without a screen does nothing.
      const tela = TELAS_RELATORIO[relatorio]
      if (tela) abre(tela)
    },

    vaiModuloSincronizacao: () => abre('home-menu-lateral.home-menu-sincronizar'),

    /** `componente` draws the list and closes with the name of the entry chosen. */
    async exibeNotificacoes(componente: unknown) {
      // Waited for, so that the values read next are the ones this call leaves behind.
      await notificacoes.exibeNotificacoes()
      const { quantidadePedidosDiretos: pedidosDiretos, novaVersaoDisponivel: novaVersao } = notificacoes.estado
      const propriedades = { pedidosDiretos, novaVersao }
      const escolha = await dialogos.abre({ componente, propriedades, botoes: [{ texto: 'OK' }], fechaFora: true })
      // The orders need a parameter, which `abre` doesn't take, so `limpa` is called directly.
      // Closing the window with any other result leads nowhere.
      if (escolha === 'pedidosDiretos' && limpa())
        navegacao.vai('home-menu-lateral.pedido-pedidos-diretos-agrupador', { action: 'notificacao' })
      if (escolha === 'novaVersao') void notificacoes.vaiNotificacaoNovaVersaoDisponivel()
    },
  }
}
