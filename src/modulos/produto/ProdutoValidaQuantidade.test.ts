/*
 * Checks the sale quantity rules in two ways: the warning function runs directly on a table of
 * quantities, while `valida` runs after the settings are written to a database. `item` builds the
 * row for each case. Refusals are matched by their exact message, so its wording is fixed here
 * too.
 */
import { abreBanco } from '@testes/ferramentas/banco'
import { configura } from '@testes/ferramentas/tabelas'
import { beforeAll, expect, it } from 'vitest'
import { BaseDadosEntidadeCarregador } from '@/dados/db/BaseDadosEntidadeCarregador'
import { type ItemQuantidade, ProdutoValidaQuantidade } from './ProdutoValidaQuantidade'

const MINIMA = 'config.bloqueiaQuantidadeMinimaVenda'
const MULTIPLA = 'config.bloqueiaQuantidadeMultiplaVenda'
/**
 * `regras` is spread last, so a test can replace the product name. Type 1 counts as a sale.
 */
const item = (quantidade: number, regras: ItemQuantidade['produto'], tipoTransacao = 1): ItemQuantidade => ({
  idProduto: 12,
  indice: 'CMB123',
  quantidade,
  tipoTransacao,
  produto: { descricao: 'Bota', ...regras },
})

beforeAll(() => abreBanco(BaseDadosEntidadeCarregador.getEntidadeDefault()))

// For 1.5 with 0 decimals the multiple's own decimal place wins: 4.5 gives 45 % 15 = 0 and passes,
// 2 gives 20 % 15 = 5 and fails.
it.each<[multipla: number, casas: number | undefined, passam: number[], falham: number[]]>([
  [12, 0, [0, 24, -24], [25, 18]],
  [0.2, 1, [0.6, 0.1 + 0.2 + 0.3, 1.4], [0.7, 0.1]],
  [1.5, 0, [3, 4.5], [2, 4]],
  [12, undefined, [36], [12.5]],
  [0, 2, [0.01, 7], []],
])('takes multiples of %s as the user reads them', (quantidadeMultiplaVenda, casas, passam, falham) => {
  const foge = (quantidade: number) => {
    const linha = item(quantidade, { quantidadeMultiplaVenda, casasDecimaisQuantidade: casas })
    return ProdutoValidaQuantidade.validaQuantidadeMultiplaAlerta(linha, linha.produto ?? {})
  }
  expect(passam.filter(foge)).toEqual([])
  expect(falham.filter(foge)).toEqual(falham)
})

it('refuses a sale below the minimum or off the multiple, the minimum first, and names the row', async () => {
  await configura({ [MINIMA]: '2', [MULTIPLA]: '1' })
  const regras = { quantidadeMinimaVenda: 10, quantidadeMultiplaVenda: 4 }
  await expect(ProdutoValidaQuantidade.valida(item(9.5, regras))).rejects.toMatchObject({
    mensagem: 'Quantidade do item 12 - Bota<br> é inferior a quantidade mínima: 10',
    indice: 'CMB123',
  })
  // 10 isn't below the minimum of 10, but 10 % 4 leaves 2.
  await expect(ProdutoValidaQuantidade.valida(item(10, regras))).rejects.toMatchObject({
    mensagem: 'Quantidade do item 12 - Bota<br> deve ser múltipla da quantidade: 4',
  })
  await ProdutoValidaQuantidade.valida(item(12, regras))
  // Type 3 is no sale, and a quantity of 0 returns before the settings are read.
  await ProdutoValidaQuantidade.valida(item(1, regras, 3))
  await ProdutoValidaQuantidade.valida(item(0, regras))
})

it.each([
  ['1', '2'],
  ['3', '2'],
  ['4', '3'],
])('refuses nothing where the settings (%s, %s) only warn or are off', async (minima, multipla) => {
  // 3 breaks both rules, so only the settings let it pass.
  await configura({ [MINIMA]: minima, [MULTIPLA]: multipla })
  await ProdutoValidaQuantidade.valida(item(3, { quantidadeMinimaVenda: 10, quantidadeMultiplaVenda: 4 }))
})

// Only the name is escaped; the line break is added afterwards and stays markup.
it('shows a product name as text, whatever it holds', () => {
  const texto = ProdutoValidaQuantidade.montaMensagemQuantidadeMinima(
    item(1, { descricao: 'Fio <b>2 & 3</b>', quantidadeMinimaVenda: 0.5 }),
  )
  expect(texto).toBe('Quantidade do item 12 - Fio &lt;b>2 &amp; 3&lt;/b><br> é inferior a quantidade mínima: 0.5')
})
