/** An order as its header holds it, opened from the pending orders, for tests of the order's controllers. */

import { EXEMPLO } from '@servidor/empresa/geracao/exemplos'
import { afterAll, beforeAll, beforeEach, vi } from 'vitest'
import { type Estados, navegacao } from '@/base/navegacao/navegacao'
import { ClienteBrowser } from '@/modulos/pedido/condicoes/ClienteBrowser'
import type { DadosItem } from '@/modulos/pedido/ItemPedido'
import { estadosCliente } from '@/telas/cliente/estados'
import { PedidoCapaController } from '@/telas/pedido/capa/PedidoCapaController'
import { estadosPedido } from '@/telas/pedido/estados'
import { PedidoController } from '@/telas/pedido/PedidoController'
import { respondeDialogos } from './dialogos'
import { idLocal, incluiItem, iniciaVendas } from './pedidos'

export type PedidoAberto = Awaited<ReturnType<typeof abrePedido>>

/** The last word of the state in front: "capa", "item", "pedido-home-pendentes". */
export const telaAtual = () => navegacao.atual?.estado.split('.').at(-1)

/** A new order then stands on the customer choice, any other on its header. */
export async function abrePedido(parametros: Estados['home-menu-lateral.pedido-manutencao']) {
  navegacao.registra({ ...estadosPedido, ...estadosCliente })
  navegacao.vai('home-menu-lateral.pedido-home.pedido-home-pendentes', {}, { novaHistoria: true })
  navegacao.vai('home-menu-lateral.pedido-manutencao.capa', parametros)
  const moldura = PedidoController(parametros)
  const capa = PedidoCapaController(moldura)
  await capa.entra()
  return {
    moldura,
    pedido: moldura.pedido,
    capa,
    /** The save button, without the pause that follows the tap. */
    salva(): Promise<void> {
      vi.useFakeTimers({ toFake: ['setTimeout'] })
      const gravacao = capa.gravarPedido()
      vi.runOnlyPendingTimers()
      vi.useRealTimers()
      return gravacao
    },
  }
}

/** A new order with its customer, by the server's id, and these items; it stands on its header. */
export async function abreNovoPedido(itens: DadosItem[] = [], idBlv: number = EXEMPLO.SEM_PROBLEMAS) {
  const aberto = await abrePedido({ action: 'incluir' })
  await ClienteBrowser.seleciona(aberto.pedido, await idLocal(idBlv))
  for (const dados of itens) await incluiItem(aberto.pedido, dados)
  navegacao.volta()
  await aberto.capa.entra()
  return aberto
}

/** For a whole test file: Ana's phone, on which no order waits for the server, and the answers to her dialogs. */
export function preparaVendas() {
  const dialogos = respondeDialogos()
  let empresa: Awaited<ReturnType<typeof iniciaVendas>>
  beforeAll(async () => {
    empresa = await iniciaVendas({
      configuracoes: {
        'config.sistema.mobile.calculaTributacao': '2',
        'config.sistema.mobile.incluiAtividadeAposPedido': '2',
      },
    })
  })
  beforeEach(() => dialogos.recomeca())
  afterAll(() => {
    dialogos.desfaz()
    return empresa.fecha()
  })
  return dialogos
}
