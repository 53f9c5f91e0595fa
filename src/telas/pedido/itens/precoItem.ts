/** Keeps an item's price, totals and margin band current while its form is filled in. */
import { Log } from '@/base/log/Log'
import { mostraFalha } from '@/base/mensagem/mostraFalha'
import { Configuracoes } from '@/empresa/configuracoes/Configuracoes'
import { CondicaoListaPrecoProduto } from '@/modulos/lista-preco/CondicaoListaPrecoProduto'
import { ListaPrecoPedido } from '@/modulos/lista-preco/ListaPrecoPedido'
import { ListaPrecoRepresentanteValidacao } from '@/modulos/lista-preco/ListaPrecoRepresentante'
import { ListaPrecoGrupoProduto } from '@/modulos/lista-preco/limites/ListaPrecoGrupoProduto'
import {
  acompanhaDescontoDigitado,
  calculaAcrescimoPeloPercentual,
  calculaPercentualPeloAcrescimo,
} from '@/modulos/pedido/calculo/aceitacaoDesconto'
import { PedidoMargemLucro } from '@/modulos/pedido/calculo/PedidoMargemLucro'
import type { ObjetoItem } from '@/modulos/pedido/ObjetoItem'
import type { ConfiguracoesItens } from './configuracoesItens'

/**
 * Each operation runs once the form has written a final value into the item. Not at each key: on the way to 120, the
 * quantities 1 and 12 would bring the prices of their ranges, and wipe a typed one.
 */
export function criaPrecoItem(item: ObjetoItem, configuracoes: Partial<ConfiguracoesItens>) {
  const { pedido } = item
  const isAcrescimoEmValor = configuracoes.isGeraPercentualDescontoAcrescimo
  /** The list and the quantity that the item's price came from. */
  let idListaPrecoAnterior = item.idListaPrecoProduto
  let quantidadeAnterior = item.quantidade
  let trocas = 0

  function calculaItem(): void {
    item.calculaPesoLiquidoTotal()
    item.calculaValorTotal()
    // The product browser gives an item its first band.
    if (configuracoes.utilizaMargemLucro && item.margemLucroEnquadramento) {
      item.margemLucroEnquadramento = PedidoMargemLucro.buscaEnquadramento(item.margemLucro, configuracoes)
    }
  }

  function alteraValores(): void {
    if (isAcrescimoEmValor && item.valorAcrescimoVirtual !== undefined) {
      item.percentualAcrescimo = calculaPercentualPeloAcrescimo(item, item.valorAcrescimoVirtual)
    }
    calculaItem()
  }

  async function carregaPreco(): Promise<void> {
    const isPossuiListas = await ListaPrecoRepresentanteValidacao.isUtilizaListaPrecoRepresentante(
      pedido.idRepresentante,
    )
    await ListaPrecoPedido.carregaValorListaItem(item, pedido, isPossuiListas)
  }

  /** In an order of several types only the sales have discounts; the price of a former sale takes no tie while it stays. */
  async function acompanhaVinculo(idListaDeixada: number | undefined): Promise<void> {
    if (!item.isTipoPedidoVenda() && !configuracoes.isTipoTransacaoUnicaPedido) return
    const eraHistorico = item.precoHistorico !== undefined
    if (eraHistorico && item.precoHistorico === item.valorUnitario) return
    item.precoHistorico = undefined
    const idListaVinculo = eraHistorico ? undefined : idListaDeixada
    await CondicaoListaPrecoProduto.inicializaPercentualCondicaoPagamentoLista(item, pedido, idListaVinculo)
  }

  return {
    calculaItem,
    alteraValores,

    /** A quantity whose price can't be read isn't taken: it would be sold at the price of another range. */
    async alteraQuantidade(daGrade?: Pick<ObjetoItem, 'quantidade' | 'itensGrade' | 'quantidadeCaixa'>): Promise<void> {
      const anterior = {
        quantidade: quantidadeAnterior,
        itensGrade: item.itensGrade,
        quantidadeCaixa: item.quantidadeCaixa,
      }
      Object.assign(item, daGrade)
      const { quantidade } = item
      calculaItem()
      try {
        if (quantidade && item.idListaPrecoProduto && (await Configuracoes.isUtilizaListaPrecoSim())) {
          await carregaPreco()
          alteraValores()
        }
        if (item.quantidade === quantidade) quantidadeAnterior = quantidade
      } catch (erro) {
        if (item.quantidade === quantidade) Object.assign(item, anterior)
        calculaItem()
        return mostraFalha(erro)
      }
      if (quantidade && configuracoes.isPercentualDescontoItemFaixaPrecoGrupoProduto) {
        await ListaPrecoGrupoProduto.executaValidacaoPercentualDescontoItemFaixaPrecoGrupoProduto(pedido.itens).catch(
          mostraFalha,
        )
      }
    },

    /** A list whose price can't be read isn't taken: the item would name one list and cost another's price. */
    async alteraListaPreco(): Promise<void> {
      const troca = ++trocas
      if (item.idListaPrecoProduto === idListaPrecoAnterior) return
      try {
        await carregaPreco()
      } catch (erro) {
        if (troca === trocas) item.idListaPrecoProduto = idListaPrecoAnterior
        return mostraFalha(erro)
      }
      if (troca !== trocas) return
      const idListaDeixada = idListaPrecoAnterior
      idListaPrecoAnterior = item.idListaPrecoProduto
      await acompanhaVinculo(idListaDeixada).catch(Log.error)
      alteraValores()
    },

    onChangePercentualDesconto(): void {
      if (configuracoes.isAceitaBotaoCalculo) acompanhaDescontoDigitado(item)
      alteraValores()
    },

    onChangePercentualAcrescimo(): void {
      if (isAcrescimoEmValor)
        item.valorAcrescimoVirtual = calculaAcrescimoPeloPercentual(item, item.percentualAcrescimo)
      calculaItem()
    },

    onChangeValorAcrescimoVirtual(): void {
      item.percentualAcrescimo = calculaPercentualPeloAcrescimo(item, item.valorAcrescimoVirtual)
      calculaItem()
    },
  }
}
