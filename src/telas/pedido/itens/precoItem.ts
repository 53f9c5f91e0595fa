/** Keeps an item's price, totals and margin band current while its form is filled in. */
import { mostraFalha } from '@/base/mensagem/mostraFalha'
import { Configuracoes } from '@/empresa/configuracoes/Configuracoes'
import { ListaPrecoPedido } from '@/modulos/lista-preco/ListaPrecoPedido'
import { ListaPrecoRepresentanteValidacao } from '@/modulos/lista-preco/ListaPrecoRepresentante'
import { ListaPrecoGrupoProduto } from '@/modulos/lista-preco/limites/ListaPrecoGrupoProduto'
import {
  acompanhaDescontoDigitado,
  calculaAcrescimoPeloPercentual,
  calculaPercentualPeloAcrescimo,
} from '@/modulos/pedido/calculo/aceitacaoDesconto'
import { PedidoMargemLucro } from '@/modulos/pedido/calculo/PedidoMargemLucro'
import { type AtualizaDesconto, preparaDescontosItens } from '@/modulos/pedido/condicoes/descontosItens'
import { buscaPrecoSemLista } from '@/modulos/pedido/condicoes/precosAcordados'
import type { ObjetoItem } from '@/modulos/pedido/ObjetoItem'
import type { ConfiguracoesItens } from './configuracoesItens'

/**
 * The form calls these with a field's final value, not at each key: while 120 is typed, the quantities 1 and 12 would
 * load the prices of their ranges and wipe a typed price.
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
    // Only updates a band that the item has: the first one is set by `criaItemPedido`.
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

  async function carregaPreco(recarrega = ListaPrecoPedido.carregaValorListaItens): Promise<void> {
    // Priced by customer, an item costs the same in any list and quantity.
    if (configuracoes.isUtilizaListaPrecoCliente) return
    const isPossuiListas = await ListaPrecoRepresentanteValidacao.isUtilizaListaPrecoRepresentante(
      pedido.idRepresentante,
    )
    await recarrega([item], pedido, isPossuiListas)
  }

  return {
    calculaItem,
    alteraValores,

    /** If the price can't be read, the former quantity is restored: the new one would have another range's price. */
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

    /** If its price or discount can't be read, the former list is restored: the new one would have the old one's. */
    async alteraListaPreco(): Promise<void> {
      const troca = ++trocas
      if (item.idListaPrecoProduto === idListaPrecoAnterior) return
      let atualizaDesconto: AtualizaDesconto
      try {
        const [atualiza, semLista] = await Promise.all([
          preparaDescontosItens(pedido, pedido),
          // Priced by customer, it has kept its price in the list too.
          item.idListaPrecoProduto || configuracoes.isUtilizaListaPrecoCliente ? undefined : buscaPrecoSemLista(item),
        ])
        if (troca !== trocas) return
        atualizaDesconto = atualiza
        if (semLista) {
          // As from list to list: a typed price stays where the standard one does.
          const { valorUnitario, valorUnitarioPadrao } = item
          Object.assign(item, semLista, semLista.valorUnitarioPadrao === valorUnitarioPadrao && { valorUnitario })
        } else await carregaPreco(ListaPrecoPedido.carregaValorNovaLista)
      } catch (erro) {
        if (troca === trocas) item.idListaPrecoProduto = idListaPrecoAnterior
        return mostraFalha(erro)
      }
      if (troca !== trocas) return
      atualizaDesconto(item, idListaPrecoAnterior)
      idListaPrecoAnterior = item.idListaPrecoProduto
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
