/** How much longer a slow phone takes from the item list back to the painted header with 200 items than with 5. */

import type { Registro } from '@servidor/empresa/tipos'
import type { Page } from 'playwright-core'
import { constroiApp, desacelera, melhoresTempos } from '../../ferramentas/medidas.ts'
import { abreApp, entra, tela } from '../../jornadas/app.ts'
import { capaPedido } from '../../jornadas/telas/capa.ts'
import { listaPedidos } from '../../jornadas/telas/pedidos.ts'

export default async function mede(): Promise<Record<string, number>> {
  await constroiApp('capa')
  const [grande, pequeno] = await melhoresTempos([await abrePedidoCom(200), await abrePedidoCom(5)], voltaDosItens)
  return { 'pedido.capa': grande / pequeno, 'pedido.capa.ms': grande, 'pedido.capa.pequeno.ms': pequeno }
}

/** The newest order comes from the server with so many items, all with their taxes: the dearest kind to sum. */
async function abrePedidoCom(quantos: number) {
  const app = await abreApp({ clientes: 25, produtos: 260 })
  const { empresa, controle } = app.empresa
  const [pedido] = empresa.linhas('Pedido', 1) as [Registro]
  const [item] = pedido.ItemPedido as Registro[]
  const ItemPedido = Array.from({ length: quantos }, (_, i) => ({
    ...item,
    sequencia: i + 1,
    idProduto: i + 1,
    possuiDadosTributacao: true,
  }))
  controle.grava({ entidade: 'Pedido', registro: { ...pedido, ItemPedido, dataCriacao: '2099-01-01T08:00:00' } })

  const lista = listaPedidos(app.page)
  await entra(app.page)
  await lista.entra()
  await lista.aba('TODOS OS PEDIDOS')
  await lista.abre()
  await capaPedido(app.page).abre('ITENS')
  await tela(app.page).getByText(`${quantos} itens comprados`).waitFor()
  await desacelera(app)
  return app
}

/** Milliseconds from the back button until the header has been painted; its totals are worked out before that. */
async function voltaDosItens(page: Page): Promise<number> {
  await tela(page).locator('.vorn-list-linha').first().waitFor()
  await page.waitForFunction(() => !document.getAnimations().length)
  const tempo = await page.evaluate(async () => {
    const inicio = performance.now()
    document.dispatchEvent(new Event('backbutton'))
    do await new Promise(requestAnimationFrame)
    while (!document.querySelector('.capa-total')?.checkVisibility())
    await new Promise((resolve) => setTimeout(resolve))
    return performance.now() - inicio
  })
  await capaPedido(page).abre('ITENS')
  return tempo
}
