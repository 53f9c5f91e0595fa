/** The product browser: opens the screen, and joins its small controllers into what the page binds. */
import { computed, shallowRef } from 'vue'
import { Log } from '@/base/log/Log'
import { Loading } from '@/base/mensagem/Loading'
import { Mensagem } from '@/base/mensagem/Mensagem'
import { mostraFalha } from '@/base/mensagem/mostraFalha'
import { navegacao } from '@/base/navegacao/navegacao'
import type { ItemNotaFiscal } from '@/dados/model/faturamento'
import { numero } from '@/modulos/pedido/calculo/numeros'
import type { ObjetoPedido } from '@/modulos/pedido/ObjetoPedido'
import { type Contexto, carregaConfiguracoes } from '@/modulos/pedido/produtos/configuracoesBrowser'
import type { ParametrosListagem } from '@/modulos/produto/RedirecionaListagem'
import { criaConsultasProduto } from './consultasProduto'
import { criaEntradaPreco } from './entradaPreco'
import { criaEntradaQuantidades } from './entradaQuantidades'
import { criaEstadoBrowser } from './estadoBrowser'
import { criaInclusaoProdutos } from './inclusaoProdutos'
import { aceitaCombinacao } from './janelaCombinacoes'
import { criaListagemProdutos } from './listagemProdutos'

export type Browser = ReturnType<typeof criaBrowser>

const avisaPrecos = () => Loading.exibeLoading('Carregando preços')

export function PedidoProdutoBrowserItemController(pedido: ObjetoPedido, parametros: ParametrosListagem) {
  /** Undefined until the settings are read. */
  const browser = shallowRef<Browser>()
  const isEmFrente = navegacao.vigiaTela()
  // Emptied at once: while `dadosHistorico` is filled, the item list opens this browser by itself.
  const historico = pedido.dadosHistorico.idCliente ? [...pedido.dadosHistorico.itens] : undefined
  pedido.dadosHistorico = { idCliente: 0, itens: [] }

  async function carrega(): Promise<void> {
    const configuracoes = await carregaConfiguracoes(pedido)
    browser.value = criaBrowser({ pedido, configuracoes }, parametros, historico, isEmFrente)
    await browser.value.primeiraCarga()
  }

  async function abre(): Promise<void> {
    try {
      await Loading.durante('Carregando produtos', carrega)
    } catch (erro) {
      if (browser.value) return mostraFalha(erro)
      Log.error(erro)
      await Mensagem.alerta('Falha ao carregar as configurações!')
    }
  }

  return {
    browser,
    abre,
    sair: async () => (browser.value ? browser.value.sair() : navegacao.volta()),
  }
}

function criaBrowser(
  contexto: Contexto,
  { filtro, quantidadeLinhasGrid }: ParametrosListagem,
  historico: ItemNotaFiscal[] | undefined,
  isEmFrente: () => boolean,
) {
  const { pedido, configuracoes } = contexto
  const repetidas = historico?.filter(({ quantidadeVendida }) => numero(quantidadeVendida) > 0)
  // The history is newest first and a `Map` keeps a key's last entry: reversed, each product's newest sale wins.
  const vendas = new Map(repetidas?.reverse().map((venda) => [venda.idProduto, venda]))
  const estado = criaEstadoBrowser(contexto, vendas, isEmFrente)
  const { fichas, selecao, comFicha, comJanela } = estado
  const listagem = criaListagemProdutos(estado, filtro)
  const quantidades = criaEntradaQuantidades(estado)
  const preco = criaEntradaPreco(estado)
  const consultas = criaConsultasProduto(estado, listagem)
  const inclusos = computed(() => new Set(pedido.itens.map(({ idProduto }) => idProduto)))

  async function carregaHistorico(itens: ItemNotaFiscal[]): Promise<void> {
    const linhas = await listagem.loadProdutos(itens.flatMap(({ idProduto }) => idProduto ?? [])).catch((erro) => {
      // Otherwise a later search would preselect just those of the past sales that it happens to show.
      vendas.clear()
      throw erro
    })
    avisaPrecos()
    estado.repetidos = linhas.map(({ idProduto }) => idProduto)
    await fichas.carrega(estado.repetidos)
  }

  return {
    configuracoes,
    fichas,
    resumo: selecao.resumo,
    quantidadeLinhasGrid,
    listagem,
    ...criaInclusaoProdutos(estado, listagem),
    isIncluso: (idProduto: number) => inclusos.value.has(idProduto),

    primeiraCarga: () => (historico ? carregaHistorico(historico) : listagem.loadProdutoBrowser(avisaPrecos)),

    showMenuOpcoes: consultas.showMenuOpcoes,

    // The controls of a row, each by the id of its product.
    adicionaQuantidade: comFicha(quantidades.adicionaQuantidade),
    diminuiQuantidade: comFicha(quantidades.diminuiQuantidade),
    aceitacaoQuantidade: comJanela(quantidades.aceitacaoQuantidade),
    aceitacaoGrade: comJanela(quantidades.aceitacaoGrade),
    aceitaCombinacao: comJanela((ficha) => aceitaCombinacao(ficha, estado, quantidades)),
    aceitacaoDescontoAcrescimo: comJanela(preco.aceitacaoDescontoAcrescimo),
    escolheListaPreco: comJanela(preco.escolheListaPreco),
    abrePopover: comJanela(consultas.abrePopover),
    consultaProduto: consultas.consultaProduto,
    consultaComposicao: comJanela(
      configuracoes.isUtilizaComposicao ? consultas.consultaComposicao : quantidades.aceitacaoQuantidade,
    ),
    consultaHistoricoVenda: comJanela(consultas.consultaHistoricoVenda),
    consultaFaixasListaPreco: comJanela(consultas.consultaFaixasListaPreco),
  }
}
