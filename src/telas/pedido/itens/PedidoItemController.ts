/** The items of the open order: what they come to, and the ways to add, copy, delete and look up one. */

import { computed, shallowRef, watch } from 'vue'
import { Log } from '@/base/log/Log'
import { Mensagem } from '@/base/mensagem/Mensagem'
import { mostraFalha } from '@/base/mensagem/mostraFalha'
import { type Acao, navegacao } from '@/base/navegacao/navegacao'
import { umaPorVez } from '@/base/utils/umaPorVez'
import { criaLista } from '@/componentes/lista/Lista'
import { BaseDados } from '@/dados/db/BaseDados'
import { type PosicaoPedido, TIPO_TRANSACAO_FEIRA } from '@/dados/model/pedidos'
import { Imagem } from '@/empresa/imagem/Imagem'
import { ListaPrecoGrupoProduto } from '@/modulos/lista-preco/limites/ListaPrecoGrupoProduto'
import { soma } from '@/modulos/pedido/calculo/numeros'
import { posicoesDe } from '@/modulos/pedido/consultas/listagemPedidos'
import { ItemPedido } from '@/modulos/pedido/ItemPedido'
import type { ObjetoItem } from '@/modulos/pedido/ObjetoItem'
import type { ObjetoPedido } from '@/modulos/pedido/ObjetoPedido'
import { ProdutoBrowserItem } from '@/modulos/pedido/produtos/ProdutoBrowserItem'
import { incluiEscaneados } from '@/modulos/pedido/scanner/incluiEscaneados'
import { Scanner } from '@/modulos/pedido/scanner/Scanner'
import { RedirecionaListagem } from '@/modulos/produto/RedirecionaListagem'
import { criaVitrine, type LinhaVitrine } from '@/telas/produto/vitrine'
import { showLegendas } from '../marcadores/legendas'
import { aceitaQuantidade, aceitaQuantidadeFeira } from '../scanner/aceitaQuantidade'
import { ItemPedidoTotais } from '../totais/ItemPedidoTotais'
import { type ConfiguracoesItens, carregaConfiguracoes } from './configuracoesItens'

/** Wraps an item, so that what the list loads for it, such as its picture, isn't written on the order. */
export interface LinhaItem extends LinhaVitrine {
  item: ObjetoItem
}

export function PedidoItemController({ pedido, action }: { pedido: ObjetoPedido; action?: Acao }, actionItem?: Acao) {
  const isSomenteLeitura = actionItem === 'consultar'
  const isConsultado = action === 'consultar'
  const podeAlterar = !isSomenteLeitura && !isConsultado
  const configuracoes = shallowRef<Partial<ConfiguracoesItens>>({})
  const posicoes = shallowRef<PosicaoPedido[]>([])
  const lista = criaLista<LinhaItem>({ entidade: 'ItemPedido' })
  const fotosProduto = criaVitrine<LinhaItem>('Produto', ({ item }) => `${item.idProduto}`, Imagem.buscaImagensProduto)
  const fotosCombinacao = criaVitrine<LinhaItem>(
    'Produto',
    ({ item }) => `${item.idProduto}_${item.idCombinacao}`,
    Imagem.buscaImagensCombinacao,
  )

  // The rows wait for the settings, so that they are drawn once, with their pictures and markers.
  watch([() => [...pedido.itens], configuracoes], ([itens]) => {
    const anteriores = new Map(lista.linhas?.map((linha) => [linha.item, linha]))
    lista.linhas = itens.map((item) => anteriores.get(item) ?? { item })
  })

  /** Runs once, not at each showing: a user who returns from the product browser with no items would be sent back. */
  async function inicia(): Promise<void> {
    const permaneceu = navegacao.vigiaPermanencia()
    configuracoes.value = (await carregaConfiguracoes().catch(Log.error)) ?? {}
    if (isConsultado && configuracoes.value.isUtilizaPosicoesPedido) {
      posicoes.value = (await BaseDados.buscar('PosicaoPedido', {}).catch(Log.error)) ?? []
    }
    const isComeco = !pedido.itens.length || pedido.dadosHistorico.idCliente
    if (podeAlterar && isComeco && permaneceu()) await novoItem()
  }

  function novoItem(): Promise<void> {
    const isFeira = pedido.tipoTransacao === TIPO_TRANSACAO_FEIRA && configuracoes.value.isUtilizaModoScanner
    return isFeira && !pedido.dadosHistorico.idCliente ? aceitaScanner() : abreProdutos()
  }

  async function abreProdutos(): Promise<void> {
    try {
      await ProdutoBrowserItem.validaListas(pedido)
      await RedirecionaListagem.produtoBrowserItem(pedido)
    } catch (erro) {
      await mostraFalha(erro)
    }
  }

  const aceitaScanner = umaPorVez(async () => {
    const quantidade = await aceitaQuantidade()
    if (quantidade) await incluiEscaneados(pedido, await Scanner.startScanner(pedido.itens, quantidade))
  })

  return {
    titulo: isSomenteLeitura ? 'Consulta Itens' : 'Itens',
    isSomenteLeitura,
    isConsultado,
    podeAlterar,
    configuracoes,
    lista,
    valorItensSelecionados: computed(
      () => soma(pedido.itens, (item) => item.valorTotalLiquido) + soma(pedido.itens, (item) => item.valorIpi),
    ),
    /** Whether the plus button offers the choice between scanning and typing. */
    isEscolheModo: computed(() => {
      const { isUtilizaModoScanner, isUtilizaListaPrecoCliente, isAceitaGrade } = configuracoes.value
      return !!(isUtilizaModoScanner && isUtilizaListaPrecoCliente && isAceitaGrade)
    }),
    inicia,
    novoItem,

    executaAcao: (modo: number) => (modo === ItemPedido.TIPO_MODO_ACEITACAO_SCANNER ? aceitaScanner() : abreProdutos()),

    posicoesDe: (item: ObjetoItem) => posicoesDe(item, posicoes.value),

    async carregaImagem(linha: LinhaItem): Promise<void> {
      if (!configuracoes.value.exibeImagemProduto) return
      await (linha.item.idCombinacao ? fotosCombinacao : fotosProduto).carregaImagem(linha)
    },

    manutencaoItem({ item: { sequencia } }: LinhaItem): void {
      navegacao.vai('home-menu-lateral.pedido-manutencao.item-detalhe', { sequencia })
    },

    async excluiItem({ item }: LinhaItem): Promise<void> {
      if (await Mensagem.confirmacao('Deseja excluir o item?')) pedido.removeItem(item)
    },

    async duplicaItem({ item }: LinhaItem): Promise<void> {
      if (!(await Mensagem.confirmacao('Deseja duplicar o item?'))) return
      pedido.addItem(ItemPedido.carregar(item, pedido)).calculaValorTotal()
    },

    /** Asks for a new quantity, for trade-fair items only, and not for a box. The unit price stays. */
    async aceitaQuantidadeItem({ item }: LinhaItem): Promise<void> {
      const isAvulso = item.tipoTransacao === TIPO_TRANSACAO_FEIRA && !item.idGradeFechada
      if (!podeAlterar || !isAvulso || !item.produto) return
      const aceita = await aceitaQuantidadeFeira(item.produto, item.quantidade)
      if (!aceita) return
      Object.assign(item, aceita)
      item.calculaPesoLiquidoTotal()
      item.calculaValorTotal()
    },

    consultaProduto(linha: LinhaItem): Promise<void> {
      const chaves = { idProduto: linha.item.idProduto ?? 0 }
      const comImagens = !!configuracoes.value.exibeImagemProduto
      return fotosProduto.abreDetalhe(linha, 'home-menu-lateral.produto-detalhe', chaves, comImagens)
    },

    consultaAplicacao({ item: { idProduto = 0 } }: LinhaItem): void {
      navegacao.vai('home-menu-lateral.produto-aplicacao', { idProduto })
    },

    informacoesFiscais({ item: { sequencia } }: LinhaItem): void {
      navegacao.vai('home-menu-lateral.pedido-manutencao.item-informacoesfiscais', { sequencia })
    },

    exibeTotais(): Promise<void> {
      // The pop-up shows the order's flexible balance, which must follow what was changed here.
      pedido.somaItens()
      return ItemPedidoTotais.exibe(pedido, pedido.itens)
    },

    showLegendas: () =>
      showLegendas({
        possuiItemPrecoPromocional: pedido.itens.some((item) => item.carregadoPrecoPromocional),
        utilizaMargemLucro: configuracoes.value.utilizaMargemLucro,
        utilizaSaldoFlex: configuracoes.value.isUtilizaSaldoFlex,
      }),

    /** Goes back, unless a product group's limit is broken: then the list stays open for the item to be adjusted. */
    async prosseguir(): Promise<void> {
      const permaneceu = navegacao.vigiaPermanencia()
      try {
        if (configuracoes.value.isPercentualDescontoItemFaixaPrecoGrupoProduto) {
          await ListaPrecoGrupoProduto.executaValidacaoPercentualDescontoItemFaixaPrecoGrupoProduto(pedido.itens)
        }
        if (permaneceu()) navegacao.volta()
      } catch (erro) {
        await mostraFalha(erro)
      }
    },
  }
}
