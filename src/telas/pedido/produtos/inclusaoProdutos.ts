/** The end of choosing products: showing their totals, adding them to the order, or leaving without them. */
import { nextTick, shallowReactive } from 'vue'
import { mostraFalha, mostraFalhaAo } from '@/base/mensagem/mostraFalha'
import { HistoryBack } from '@/base/navegacao/HistoryBack'
import { navegacao } from '@/base/navegacao/navegacao'
import { ValidaException } from '@/base/utils/ValidaException'
import { Saida } from '@/componentes/Saida'
import { criaItemPedido } from '@/modulos/pedido/produtos/criaItemPedido'
import { executaValidacoes, incluiItens } from '@/modulos/pedido/produtos/inclusao'
import { ItemPedidoTotais } from '../totais/ItemPedidoTotais'
import type { EstadoBrowser } from './estadoBrowser'
import type { ListagemProdutos } from './listagemProdutos'

export function criaInclusaoProdutos(estado: EstadoBrowser, listagem: ListagemProdutos) {
  const { selecao } = estado
  const inclusao = shallowReactive({ fase: 'escolhendo' as 'escolhendo' | 'processando' | 'incluida' })
  const abreJanela = estado.criaJanelas()

  /** Validates again if a tap changed anything during the checks, so that nothing unchecked enters the order. */
  async function processaInclusao(): Promise<void> {
    await estado.fichas.carrega(estado.repetidos)
    let isIntacta: () => boolean
    do {
      await estado.aguardaToques()
      await selecao.aguardaPrecos()
      isIntacta = selecao.marca()
      await executaValidacoes(selecao.escolhas(), estado)
      await estado.aguardaToques()
    } while (!isIntacta())
    if (!estado.isEmFrente()) return
    inclusao.fase = 'incluida'
    incluiItens(selecao.escolhas(), estado)
    HistoryBack.goBack('home-menu-lateral.pedido-manutencao.item')
  }

  /** Where one choice is to blame, only the chosen products stay listed, with that one marked and in the middle. */
  async function eventoErroValidacaoItem(erro: unknown): Promise<void> {
    const escolhas = selecao.escolhas()
    const recusada = erro instanceof ValidaException && escolhas.find(({ key }) => key === erro.indice)
    if (!recusada) return mostraFalhaAo('incluir os produtos', erro)
    const produtos = [...new Set(escolhas.map(({ produto }) => produto))]
    listagem.exibeSomente(produtos)
    selecao.resumo.produtoInconsistente = recusada.idProduto
    await mostraFalha(erro)
    await nextTick()
    const { rolagem, visiveis } = listagem.lista
    // The user's own sort may have moved it.
    rolagem?.centraliza(visiveis.findIndex(({ idProduto }) => idProduto === recusada.idProduto))
  }

  return {
    inclusao,

    async prosseguir(): Promise<void> {
      if (inclusao.fase !== 'escolhendo') return
      listagem.estado.isPainelAberto = false
      inclusao.fase = 'processando'
      try {
        await processaInclusao()
      } catch (erro) {
        await eventoErroValidacaoItem(erro)
      } finally {
        if (inclusao.fase === 'processando') inclusao.fase = 'escolhendo'
      }
    },

    exibeTotais(): Promise<void> {
      const itens = () => selecao.escolhas().flatMap((escolha) => criaItemPedido(escolha, estado))
      return abreJanela(() => ItemPedidoTotais.exibe(estado.pedido, itens())).catch(mostraFalha)
    },

    /** For the header's back button and the phone's alike. */
    async sair(): Promise<void> {
      await estado.aguardaToques()
      // During ✓ the products are already on their way into the order.
      if (!estado.isEmFrente() || inclusao.fase === 'processando') return
      if (selecao.escolhas().length && inclusao.fase !== 'incluida') await Saida.sairBrowserProduto()
      else navegacao.volta()
    },
  }
}
