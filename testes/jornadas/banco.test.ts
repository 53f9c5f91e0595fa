import type { Page } from 'playwright-core'
import { afterAll, beforeAll, expect, it } from 'vitest'
import { casos } from '../banco/casos'
import type { PaginaBanco } from '../banco/pagina'
import { abrePaginaTeste } from '../ferramentas/pagina'

let teste: Awaited<ReturnType<typeof abrePaginaTeste>>
beforeAll(async () => {
  teste = await abrePaginaTeste('testes/banco/index.html')
})
afterAll(() => teste.encerra())

it.each(Object.entries(casos))('%s', async (titulo, { espera }) => {
  const resultado = await teste.page.evaluate(
    (nome) => (globalThis as unknown as PaginaBanco).banco.casos[nome]?.roda(),
    titulo,
  )
  expect(resultado).toEqual(espera)
})

it('keeps what was stored when the page is loaded again, but nothing of a transaction cut short', async () => {
  const textos = () => executa(teste.page, 'SELECT substr(Texto, 1, 4) AS texto, count(*) AS n FROM Recado GROUP BY 1')
  // More than the engine holds in memory: half of the change is in the file already.
  const linhas = JSON.stringify(Array(8000).fill('fica'))
  await executa(teste.page, 'CREATE TABLE Recado (Texto)')
  await executa(teste.page, `INSERT INTO Recado SELECT value || hex(zeroblob(1800)) FROM json_each('${linhas}')`)
  await teste.page.evaluate(async () => {
    const { BaseDados } = (globalThis as unknown as PaginaBanco).banco
    const conexao = await BaseDados.criaConexaoTransacao()
    await BaseDados.execute("UPDATE Recado SET Texto = replace(Texto, 'fica', 'some')", [], conexao)
  })
  expect(await textos()).toEqual([{ texto: 'some', n: 8000 }])
  await teste.page.reload()
  expect(await textos()).toEqual([{ texto: 'fica', n: 8000 }])
})

it('keeps an order, with all that belongs to it, when the page is loaded again', async () => {
  const gravado = await teste.page.evaluate(() => (globalThis as unknown as PaginaBanco).banco.gravaPedido())
  await teste.page.reload()
  const lido = await teste.page.evaluate(() => (globalThis as unknown as PaginaBanco).banco.lePedido())
  expect(lido).toMatchObject({ valorTotal: 9.9, itens: { length: 50 } })
  expect(lido).toEqual(gravado)
})

it("tells of the browser's full quota as of a full disk, and writes again once there is room", async () => {
  const controle = await teste.page.context().newCDPSession(teste.page)
  const { origin } = new URL(teste.page.url())
  const enche = () => executa(teste.page, 'CREATE TABLE Grande AS SELECT zeroblob(30000000) AS Dado')
  await executa(teste.page, 'SELECT 1')
  await controle.send('Storage.overrideQuotaForOrigin', { origin, quotaSize: 1 })
  await expect(enche()).rejects.toThrow('Verifique o espaço disponível em disco.')
  await controle.send('Storage.overrideQuotaForOrigin', { origin })
  await enche()
})

it('tells a second tab that the first one holds the database', async () => {
  await executa(teste.page, 'SELECT 1')
  const aba = await teste.abreAba()
  await expect(executa(aba, 'SELECT 1')).rejects.toThrow('O aplicativo já está aberto em outra aba')
  await teste.page.close()
  expect(await executa(aba, 'SELECT 1 AS um')).toEqual([{ um: 1 }])
})

function executa(page: Page, sql: string): Promise<object[]> {
  return page.evaluate((comando) => {
    const { BaseDados, ConexaoConfiguracao } = (globalThis as unknown as PaginaBanco).banco
    ConexaoConfiguracao.setNomeConexao('recarga.db')
    return BaseDados.execute<object>(comando)
  }, sql)
}
