/** Starts an order from what a customer has bought before: the billed items that are ticked here. */
import { ValidaException } from '@/base/utils/ValidaException'
import { criaLista } from '@/componentes/lista/Lista'
import { criaSelecao, type Selecionavel } from '@/componentes/lista/selecao/criaSelecao'
import type { ItemNotaFiscal } from '@/dados/model/faturamento'
import { type ItemFaturado, NotaFiscal } from '@/modulos/nota-fiscal/NotaFiscal'
import { colunasDe } from '@/modulos/pedido/colunas'
import { voltaCapa } from '../capa/voltaCapa'
import type { MolduraPedido } from '../PedidoController'
import { criaEscolhaCliente, escolheCliente, validaBloqueio } from './escolheCliente'

export function PedidoClienteHistoricoController({ pedido }: MolduraPedido, idCliente: number) {
  pedido.dadosHistorico = { idCliente: 0, itens: [] }
  const itens = criaLista<ItemFaturado & Selecionavel>({ busca: () => NotaFiscal.buscaItensNotaFiscal(idCliente) })
  const selecao = criaSelecao(itens)

  return {
    itens,
    selecao,

    prosseguir: criaEscolhaCliente(async () => {
      if (!itens.linhas?.length) throw new ValidaException('Não existe histórico para seleção!')
      await validaBloqueio(idCliente)
      const marcados = selecao.marcados().map((item) => colunasDe('ItemNotaFiscal', item) as unknown as ItemNotaFiscal)
      if (!marcados.length) throw new ValidaException('Selecione pelo menos 1 produto!')
      await escolheCliente(pedido, idCliente)
      pedido.dadosHistorico = { idCliente, itens: marcados }
      voltaCapa()
    }),
  }
}
