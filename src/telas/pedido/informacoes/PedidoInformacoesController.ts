/** The ERP order and the invoices of a sent order, as groups that open to their items. */
import { shallowReactive, shallowRef } from 'vue'
import { navegacao } from '@/base/navegacao/navegacao'
import { buscaInformacoesErp, type ItemErp } from '@/modulos/pedido/consultas/informacoesErp'
import type { ObjetoPedido } from '@/modulos/pedido/ObjetoPedido'

interface Grupo {
  titulo: string
  /** The listing layout of its items. */
  entidade: string
  itens: ItemErp[]
  /** An ERP order without items is a heading alone. */
  abrivel: boolean
  selecionado: boolean
  consulta(item: ItemErp): void
}

export function PedidoInformacoesController(pedido: ObjetoPedido) {
  /** Absent until they were read. */
  const grupos = shallowRef<Grupo[]>()

  async function loadDadosPedido() {
    const { pedido: doErp, notas } = await buscaInformacoesErp(pedido)
    const lidos: Omit<Grupo, 'selecionado'>[] = [
      {
        titulo: `Pedido ${doErp?.numero ?? ''} ERP`,
        entidade: 'ItemPedidoDravik',
        itens: doErp?.itens ?? [],
        abrivel: !!doErp?.itens.length,
        consulta: onClickItemPedido,
      },
      ...notas.map(({ serie, numero, itens }) => ({
        titulo: `Nota Fiscal ${serie}/${numero}`,
        entidade: 'ItemNotaFiscal',
        itens,
        abrivel: true,
        consulta: ({ sequencia }: ItemErp) =>
          navegacao.vai('home-menu-lateral.item-nota-fiscal-detalhe', {
            serie,
            numero,
            sequencia,
            action: 'consultar',
          }),
      })),
    ]
    const aberto = lidos.find(({ abrivel }) => abrivel)
    grupos.value = lidos.map((grupo) => shallowReactive({ ...grupo, selecionado: grupo === aberto }))
  }

  /** Shows the item of the app's own order that has the same number. */
  function onClickItemPedido({ sequencia }: ItemErp) {
    navegacao.vai('home-menu-lateral.pedido-manutencao.item-detalhe', { pedido, sequencia, action: 'consultar' })
  }

  return {
    grupos,
    loadDadosPedido,
    toggleRegistroSelecionado(grupo: Grupo) {
      grupo.selecionado = !grupo.selecionado
    },
  }
}
