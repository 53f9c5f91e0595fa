import { comoRegistros, linha, nivel } from '@servidor/empresa/layouts/formato'
import type { Servidor } from '@servidor/index'
import type { Page } from 'playwright-core'
import { afterAll, beforeAll, expect, it } from 'vitest'
import { abreApp, entra, responde, tela, voltar } from './app'

let app: Awaited<ReturnType<typeof abreApp>>
beforeAll(async () => {
  app = await abreApp({ clientes: 10, produtos: 900 })
  mudaLayouts(app.empresa)
})
afterAll(() => app.encerra())

/** The company groups its products by line too, has no brands of T-shirts, and shows the weight. */
function mudaLayouts({ empresa, controle }: Servidor) {
  const niveis = [
    nivel('GrupoProduto', 'Grupos', 'idGrupoProduto'),
    nivel('Marca', 'Marcas', 'idMarca'),
    nivel('Linha', 'Linhas', 'idLinha'),
  ]
  const campos = [
    { name: 'descricao', type: 'text', titulo: 'Descrição', required: true },
    // What the app doesn't know of a field counts for nothing.
    { name: 'pesoLiquido', type: 'number', titulo: 'Peso líquido', decimal: 3, hidden: true },
  ]
  const [listagem, formulario] = comoRegistros([
    {
      nome: 'Produto',
      tabela: 'Produto',
      agrupadores: niveis.map(({ agrupador }) => agrupador),
      expressoes: [...niveis.map((cada) => cada.linha), linha('Descrição', 'descricao', 'descricao')],
    },
    { nome: 'Produto', campos },
  ])
  controle.grava({ entidade: 'ConfiguradorMobileListagem', registro: listagem })
  controle.grava({ entidade: 'ConfiguradorMobileFormulario', registro: formulario })
  for (const produto of empresa.linhas('Produto')) {
    if (produto.idGrupoProduto === 1) controle.grava({ entidade: 'Produto', registro: { ...produto, idMarca: null } })
  }
}

it('a new representative finds a product and its prices, and comes back to his place, with and without the server', async () => {
  const { page } = app
  await entra(page)

  const comServidor = await mostraProduto(page)
  expect(comServidor.precos).toContain('Tabela Padrão')
  await sincronizaImagens(page)
  await app.fecha()
  expect(await mostraProduto(page)).toEqual(comServidor)
  expect(app.erros).toEqual([])
})

/** The T-shirts' pictures, of which the files are gone. */
async function sincronizaImagens(page: Page) {
  const { controle, empresa } = app.empresa
  const camisetas = empresa.linhas('Produto').filter(({ descricao }) => /^camiseta gola/i.test(String(descricao)))
  const url = `${app.endereco}lojamodelo/imagens/sumida.png`
  const corpo = camisetas.map(({ idProduto }, i) => ({ url, chave: { idProduto }, sequenciaTabela: i + 1 }))
  controle.falha({ requisicao: 'GET imagem', efeito: 'responde', corpo })
  controle.falha({ requisicao: 'GET imagem', efeito: 'responde', corpo: [], vez: 2 })
  await tela(page).getByText('Sincronizar').click()
  await tela(page).getByText('SINCRONIZAR IMAGENS').click()
  await responde(page, 'Sim', 'somente as imagens')
  await responde(page, 'Sim', 'rede Wi-fi')
  await responde(page, 'OK', 'Sincronização realizada com sucesso!')
  await voltar(page)
}

/** From the home screen to a product's price lists and back; gives what the customer got to see. */
async function mostraProduto(page: Page) {
  const linhas = tela(page).locator('.vorn-list-linha')
  await tela(page).getByText('Produtos', { exact: true }).click()
  await tela(page).getByText('Listagem Produtos').click()
  await tela(page).getByText('Camisetas').click()
  await tela(page).getByText('Infantil').click()

  const pesquisas = await contaPesquisas(page)
  await tela(page).getByPlaceholder('Pesquisar').pressSequentially('camiseta gola')
  await linhas.first().filter({ hasText: 'Gola' }).waitFor()
  expect(await pesquisas()).toBe(1)
  for (const texto of await linhas.allInnerTexts()) expect(texto).toMatch(/Gola.*Infantil/)
  const produto = linhas.nth(7)
  const descricao = await produto.locator('h2').innerText()
  await produto.locator('img[src="img/semfoto.png"]').waitFor()
  await produto.scrollIntoViewIfNeeded()
  const altura = (await produto.boundingBox())?.y

  await produto.click()
  await tela(page).getByText('Detalhamento').waitFor()
  await tela(page).getByText(descricao).waitFor()
  expect(await tela(page).getByLabel('Peso líquido').innerText()).toMatch(/^0,\d{3}$/)
  expect(await tela(page).locator('input, select, textarea').count()).toBe(0)
  await tela(page).getByLabel('Menu de opções').click()
  await responde(page, 'Listas de Preço')
  await linhas.first().waitFor()
  const precos = (await linhas.allInnerTexts()).join('\n')

  await voltar(page)
  await tela(page).getByText('Detalhamento').waitFor()
  await voltar(page)
  await tela(page).getByPlaceholder('Pesquisar').waitFor()
  expect(await tela(page).getByPlaceholder('Pesquisar').inputValue()).toBe('camiseta gola')
  expect((await linhas.filter({ hasText: descricao }).boundingBox())?.y).toBe(altura)

  for (const titulo of ['Linhas', 'Grupos']) {
    await voltar(page)
    await tela(page).getByText(titulo, { exact: true }).waitFor()
  }
  await voltar(page)
  await tela(page).getByText('Sincronizar').waitFor()
  return { descricao, precos }
}

/** Starts to count the searches that the page sends to its database. */
async function contaPesquisas(page: Page) {
  const contador = await page.evaluateHandle(() => {
    const envia = Worker.prototype.postMessage
    const conta = { pesquisas: 0 }
    Worker.prototype.postMessage = function (mensagem: unknown, ...resto: unknown[]) {
      if (JSON.stringify(mensagem).includes(' LIKE ')) conta.pesquisas++
      return envia.call(this, mensagem, ...(resto as []))
    }
    return conta
  })
  return () => contador.evaluate(({ pesquisas }) => pesquisas)
}
