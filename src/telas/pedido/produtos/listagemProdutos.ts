/** Which products the browser lists, and in which form: the loads, the quick search and the refine panel. */
import { reactive, shallowReactive } from 'vue'
import { Log } from '@/base/log/Log'
import { mostraFalhaAo } from '@/base/mensagem/mostraFalha'
import { Sessao } from '@/base/sessao/Sessao'
import { mapeiaEmFatias } from '@/base/utils/fatias'
import { ordenaLinhas } from '@/base/utils/ordenaLinhas'
import { guarda, leGuardado } from '@/base/utils/registroGuardado'
import { criaLista } from '@/componentes/lista/Lista'
import { BaseDadosFiltro, type Filtro } from '@/dados/db/BaseDadosFiltro'
import { ConfiguracaoFiltro, ExibicaoProdutos } from '@/empresa/configurador/ConfiguracaoFiltro'
import { NavegacaoRapida, type Pesquisa } from '@/empresa/configurador/NavegacaoRapida'
import { NotaFiscal } from '@/modulos/nota-fiscal/NotaFiscal'
import { LAYOUT_PRODUTOS, type LinhaProduto } from '@/modulos/pedido/produtos/PedidoVisaoDinamicaProduto'
import { ProdutoBrowserItem } from '@/modulos/pedido/produtos/ProdutoBrowserItem'
import type { EstadoBrowser } from './estadoBrowser'

export type ListagemProdutos = ReturnType<typeof criaListagemProdutos>

/** Storage key, set once the browser has switched "Vendidos Anteriormente" on by itself, which it does only once. */
const PRODUTOS_VENDIDOS_ANTERIORMENTE = 'FiltroProdutosVendidosAnteriormente'
const HISTORICOS = { MINIMO: 1, MAXIMO: 5 }
/** How many rows are shown while the rest are read. */
const PRIMEIRAS = 60
/** How many rows have their prices read before the list is drawn; the others get theirs when they come into sight. */
const NA_TELA = 12

/** `filtroEntrada` holds the groups chosen on the way in, or the row limit of quick navigation. */
export function criaListagemProdutos({ pedido, configuracoes, fichas }: EstadoBrowser, filtroEntrada?: Filtro) {
  const chave = `ConfiguracaoFiltro-${Sessao.perfil?.contexto}`
  if (configuracoes.isExibeHistoricoBrowserProduto && !leGuardado(PRODUTOS_VENDIDOS_ANTERIORMENTE)) {
    guarda(PRODUTOS_VENDIDOS_ANTERIORMENTE, true)
    ConfiguracaoFiltro.saveCampos(chave, 'produtosVendidosAnteriormente', { marcado: true })
  }
  /** The refine panel's values. Only `quantidadeHistoricoProduto` takes effect before "Aplicar". */
  const opcoes = reactive(ConfiguracaoFiltro.getCampos(chave))
  const estado = shallowReactive({
    exibicao: opcoes.exibicaoProdutos,
    pesquisa: undefined as Pesquisa | undefined,
    /** A counter that the page watches to clear the search bar; raised when the rows no longer come from a search. */
    semPesquisa: 0,
    isPainelAberto: false,
    /** "Vendidos Anteriormente" has left products out of the rows. */
    isSomenteVendidos: false,
  })
  const lista = criaLista<LinhaProduto>({ entidade: LAYOUT_PRODUTOS })
  let filtroBase = filtroMontaRefinamentoPesquisa()
  let cargas = 0

  /** Never fails: where the customer's invoices can't be read, they restrict nothing. */
  async function filtroMontaRefinamentoPesquisa(): Promise<{ filtro: Filtro; isSomenteVendidos: boolean }> {
    const filtro = BaseDadosFiltro.create(filtroEntrada)
    if (estado.exibicao !== ExibicaoProdutos.LISTA) filtro.setLimit(configuracoes.getQuantidadeRegistrosNavegacaoRapida)
    if (opcoes.produtosVendidosAnteriormente.marcado && pedido.idCliente) {
      const vendidos = await NotaFiscal.buscaIdsProdutosVendidos(pedido.idCliente).catch(Log.error)
      if (vendidos?.length)
        return { filtro: filtro.addFiltroEm('Produto.id_Produto', vendidos), isSomenteVendidos: true }
    }
    return { filtro, isSomenteVendidos: false }
  }

  const busca = (filtro: Filtro) =>
    ProdutoBrowserItem.busca(filtro, undefined, pedido, configuracoes.isBloqueiaSelecaoProdutosSemEstoque)

  /**
   * Settles when the first rows are listed, together with their prices. A newer load wins; a failed one changes
   * nothing.
   */
  async function loadProdutoBrowser(aoBuscarPrecos?: () => void): Promise<void> {
    const carga = ++cargas
    const { pesquisa } = estado
    const { filtro: base, isSomenteVendidos } = await filtroBase
    const filtro = pesquisa ? NavegacaoRapida.getFiltro(base, pesquisa) : base
    const limite = filtro.getLimit() || Number.POSITIVE_INFINITY
    // With the user's own sort, read all rows at once: the first ones would move when the rest arrived.
    const isEmPartes = limite > PRIMEIRAS && !lista.isOrdenada
    const lidas = await busca(isEmPartes ? BaseDadosFiltro.create(filtro).setLimit(PRIMEIRAS) : filtro).catch(Log.error)
    if (!lidas || carga !== cargas) return
    const primeiras = lista.isOrdenada ? ordenaLinhas(lidas, lista.ordens) : lidas
    if (primeiras.length) aoBuscarPrecos?.()
    // Rows that fail here ask again when they are drawn or tapped.
    await fichas.carrega(primeiras.slice(0, NA_TELA).map(({ idProduto }) => idProduto)).catch(() => {})
    if (carga !== cargas) return
    estado.isSomenteVendidos = isSomenteVendidos
    lista.linhas = primeiras
    lista.rolagem?.inicio()
    if (isEmPartes && primeiras.length === PRIMEIRAS) void completa(primeiras, filtro, carga)
  }

  /** Reads the remaining rows. Those already drawn stay the same objects, so that a touch on one isn't lost. */
  async function completa(primeiras: LinhaProduto[], filtro: Filtro, carga: number): Promise<void> {
    try {
      const desenhadas = new Map(primeiras.map((linha) => [linha.idProduto, linha]))
      const todas = await mapeiaEmFatias(await busca(filtro), (linha) => desenhadas.get(linha.idProduto) ?? linha)
      if (carga === cargas) lista.linhas = todas
    } catch (erro) {
      // The first rows alone would pass for the whole list.
      if (carga === cargas) await mostraFalhaAo('carregar todos os produtos', erro)
      else Log.error(erro)
    }
  }

  return {
    estado,
    opcoes,
    lista,
    loadProdutoBrowser,

    /**
     * Lists these products, without a row limit, for an order that repeats past sales. Returns those that are on offer.
     */
    async loadProdutos(ids: number[]): Promise<LinhaProduto[]> {
      const filtro = BaseDadosFiltro.create(filtroEntrada).setLimit(undefined).addFiltroEm('Produto.id_Produto', ids)
      const linhas = await busca(filtro)
      lista.linhas = linhas
      return linhas
    },

    pesquisar: () => loadProdutoBrowser(),

    /** These rows stay until the next search. */
    exibeSomente(linhas: LinhaProduto[]): void {
      cargas++
      estado.semPesquisa++
      estado.isSomenteVendidos = false
      lista.linhas = linhas
    },

    async aplicar(): Promise<void> {
      for (const opcao of [
        'exibicaoProdutos',
        'produtosVendidosAnteriormente',
        'quantidadeHistoricoProduto',
      ] as const) {
        ConfiguracaoFiltro.saveCampos(chave, opcao, opcoes[opcao])
      }
      if (estado.exibicao !== opcoes.exibicaoProdutos) lista.linhas = undefined
      estado.exibicao = opcoes.exibicaoProdutos
      estado.pesquisa = undefined
      estado.semPesquisa++
      filtroBase = filtroMontaRefinamentoPesquisa()
      await loadProdutoBrowser()
    },

    inicializar(): void {
      opcoes.exibicaoProdutos = ExibicaoProdutos.LISTA
    },

    alteraQuantidadeHistorico(passo: 1 | -1): void {
      const nova = opcoes.quantidadeHistoricoProduto + passo
      opcoes.quantidadeHistoricoProduto = Math.min(Math.max(nova, HISTORICOS.MINIMO), HISTORICOS.MAXIMO)
    },
  }
}
