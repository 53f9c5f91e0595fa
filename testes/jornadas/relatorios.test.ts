import { EXEMPLO } from '@servidor/empresa/geracao/exemplos'
import { subMonths } from 'date-fns'
import { afterAll, beforeAll, expect, it } from 'vitest'
import { Data } from '@/base/utils/Data'
import { abreApp, criaPerfil, reabre, respondeOfertaInicial, sincroniza, tela, voltar } from './app'
import { detalheCliente, listaClientes } from './telas/clientes'
import { abreRelatorio, consulta, painelPeriodo } from './telas/consulta'

let app: Awaited<ReturnType<typeof abreApp>>
beforeAll(async () => {
  // So high that a customer's rows are drawn together with those of the next, whatever the day has made of their names.
  const viewport = { width: 360, height: 3000 }
  app = await abreApp({ clientes: 30, produtos: 30, tela: { viewport } })
  await criaPerfil(app.page)
  await respondeOfertaInicial(app.page, 'Não')
})
afterAll(() => app.encerra())

it('the reports say that there is nothing before the first synchronisation', async () => {
  for (const nome of ['Relatório Estatístico', 'Período de Vendas', 'Resumo de Comissões']) {
    await abreRelatorio(app.page, nome)
    await consulta(app.page).aguardaVazia()
    await voltar(app.page)
  }
  expect(app.erros).toEqual([])
})

it("a representative finds last month's sales alike in the statistics, the sales period and his commission", async () => {
  const { page } = app
  const relatorio = consulta(page)
  const painel = painelPeriodo(page)
  const mesPassado = subMonths(new Date(), 1)
  const diaDoMes = Data.dataExtensoDia(mesPassado).slice(2, 10)
  await sincroniza(page)

  await abreRelatorio(page, 'Relatório Estatístico')
  const { Faturado, Devolvido, TOTAL } = await relatorio.valores(Data.dataExtensoMes(mesPassado))
  await relatorio.abre(Data.dataExtensoMes(mesPassado))
  const ultimoDia = await relatorio.valores(diaDoMes)
  await relatorio.mesAnterior()
  await relatorio.valores(Data.dataExtensoDia(subMonths(mesPassado, 1)).slice(2, 10))
  await voltar(page)
  await voltar(page)

  await abreRelatorio(page, 'Período de Vendas')
  await painel.escolhe('Mês Anterior')
  await painel.aplica()
  await expect.poll(() => relatorio.valores('Resultado')).toEqual({ Faturado, Devolvido, TOTAL })
  // A day that was picked and not applied changes nothing.
  await painel.escolheHoje('Data Final')
  await relatorio.abre('Resultado')
  await relatorio.linhas.first().filter({ hasText: diaDoMes }).waitFor()
  expect(await relatorio.valores(diaDoMes)).toEqual(ultimoDia)
  await voltar(page)
  await voltar(page)
  await abreRelatorio(page, 'Período de Vendas')
  expect(await painel.periodo()).toBe('Mês Anterior')
  await voltar(page)

  await abreRelatorio(page, 'Resumo de Comissões')
  await relatorio.abre(diaDoMes)
  const faturado = Faturado?.toLocaleString('pt-BR', { minimumFractionDigits: 2 })
  await expect.poll(() => tela(page).getByLabel('Faturado').innerText()).toContain(faturado)
  await voltar(page)
  await voltar(page)
  expect(app.erros).toEqual([])
})

it('he searches the telemarketing contacts and comes back from one to the whole period', async () => {
  const { page } = app
  const contatos = consulta(page)
  const painel = painelPeriodo(page)
  await reabre(page)
  await abreRelatorio(page, 'Contatos Telemarketing')
  await painel.escolhe('Selecione uma opção')
  await painel.aplica()
  await expect.poll(() => contatos.linhas.count()).toBeGreaterThan(5)
  const cliente = await contatos.linhas.first().locator('h2').innerText()
  const outros = contatos.linhas.filter({ hasNotText: cliente })

  await contatos.pesquisa(cliente)
  await outros.first().waitFor({ state: 'detached' })
  await contatos.abre(cliente)
  await tela(page).getByPlaceholder('Observação do contato').waitFor()
  await voltar(page)
  await outros.first().waitFor()
  expect(await tela(page).getByPlaceholder('Pesquisar').inputValue()).toBe(cliente)
  expect(await painel.periodo()).toBe('Selecione uma opção')
  await voltar(page)
  expect(app.erros).toEqual([])
})

it("he sums up a customer's overdue titles, and follows a month's billing down to an item", async () => {
  const { page, empresa } = app
  const atrasado = empresa.empresa.linhas('Cliente').find(({ idCliente }) => idCliente === EXEMPLO.EM_ATRASO)
    ?.razaoSocial as string
  const [clientes, cliente, lista] = [listaClientes(page), detalheCliente(page), consulta(page)]
  await reabre(page)
  await clientes.abre()
  await clientes.pesquisa(atrasado)
  await clientes.linha(atrasado).click()

  await cliente.opcao('Títulos em Aberto')
  const resumo = await lista.valores('Resumo')
  expect(resumo.Vencido).toBeGreaterThan(0)
  const titulo = await lista.linhas.first().innerText()
  await lista.abre()
  await lista.aguarda('Título em Aberto')
  await expect.poll(() => tela(page).getByLabel('Documento').innerText()).not.toBe('')
  expect(titulo).toContain(await tela(page).getByLabel('Valor').innerText())
  await voltar(page)
  await lista.aguarda('Resumo')
  await lista.pesquisa('nenhum título')
  await lista.aguardaVazia()
  expect(await lista.linhas.count()).toBe(0)
  expect(await lista.valores('Resumo')).toEqual(resumo)
  await voltar(page)

  await cliente.opcao('Notas Fiscais')
  await lista.abre('TOTAL')
  await lista.abre(/\d\d\/\d\d\/\d{4} - /)
  await lista.abre('Nota ')
  await lista.abreItensDaNota()
  const produto = await lista.linhas.first().locator('h2').innerText()
  await lista.abre(produto)
  await expect.poll(() => tela(page).getByLabel('Produto').innerText()).toBe(produto)
  expect(await tela(page).locator('input, select, textarea').count()).toBe(0)
  expect(app.erros).toEqual([])
})
