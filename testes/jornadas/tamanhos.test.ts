import { EXEMPLO } from '@servidor/empresa/geracao/exemplos'
import type { Locator } from 'playwright-core'
import { expect, it, onTestFinished } from 'vitest'
import { abreApp, entra, responde, TELA_TELEFONE, tela, voltar } from './app'
import { listaAtividades } from './telas/atividades'
import { capaPedido, escolhaCliente } from './telas/capa'
import { listaPedidos } from './telas/pedidos'
import { browserProdutos } from './telas/produtos'

/** As the setting of an Android phone enlarges them: line heights grow too, boxes in pixels or "em" don't. */
const LETRAS_GRANDES = '* { text-size-adjust: 170% !important }'

/** The texts that leave their boxes; a letter's tail may pass its line by a pixel or two. */
const transbordam = (caixas: Locator) =>
  caixas.evaluateAll((todas) =>
    todas
      .filter((c) => c.scrollHeight > c.clientHeight + 3 || c.scrollWidth > c.clientWidth + 3)
      .map((c) => c.textContent),
  )

it('however large the letters, nothing is cut or covered, and a turned phone has room for every kind of order', async () => {
  const configuracoes = { 'config.sistema.mobile.exibeHistoricoBrowserProduto': 1 }
  const app = await abreApp({ clientes: 3, produtos: 50, configuracoes, tela: { isMobile: true } })
  onTestFinished(app.encerra)
  const { page } = app
  const comCompras = String(app.empresa.empresa.busca('Cliente', { idCliente: EXEMPLO.SEM_PROBLEMAS })?.razaoSocial)
  const [visitas, pedidos] = [listaAtividades(page), listaPedidos(page)]
  const [clientes, capa] = [escolhaCliente(page), capaPedido(page)]
  await entra(page)
  await page.addStyleTag({ content: LETRAS_GRANDES })

  await visitas.abre()
  await visitas.abreFiltro()
  await tela(page).getByText('Data Inicial').click()
  await page.locator('.vorn-calendario').waitFor()
  expect(await transbordam(page.locator('.vorn-calendario button'))).toEqual([])
  await responde(page, 'Cancelar')
  await visitas.abreCalendario()
  await tela(page).locator('.dias small').first().waitFor()
  expect(await transbordam(tela(page).locator('.dias > button, .legenda-situacoes'))).toEqual([])
  await voltar(page)
  await voltar(page)

  await pedidos.entra()
  await page.setViewportSize({ width: 740, height: 360 })
  await pedidos.novo()
  await page.setViewportSize(TELA_TELEFONE.viewport)
  await clientes.pesquisa(comCompras)
  await clientes.escolhe()
  await capa.aguarda()
  expect(await transbordam(tela(page).locator('.capa-botoes button'))).toEqual([])
  await capa.abre('ITENS')
  await browserProdutos(page).navegacaoRapida()
  await tela(page).getByText('QTD:').first().waitFor()
  expect(await transbordam(tela(page).locator('.produto-historico, .quantidade, .barra-totais'))).toEqual([])
})
