import { expect, it } from 'vitest'
import { type ItemPromocao, promocoesMudadas } from './promocoesMudadas'

const ULTIMO_DIA = new Date(2026, 2, 10)
const BONIFICACAO = 3
const sem = (...faixas: number[]) => [8, 7, 6].map((preco, i) => (faixas.includes(i + 1) ? 0 : preco))

it.each<[string, ItemPromocao[], number[], { precos?: number[]; dia?: Date }?]>([
  ['one price for two boxes, of a range that neither reaches', [caixa(24, 6), caixa(24, 6)], []],
  ["a bonus at its sale's price", [caixa(24, 7), bonificacao(2, 7)], []],
  ['a bonus alone, priced as if nothing were sold', [bonificacao(24, 8)], []],
  ['a price that no range has any more', [caixa(5, 8), caixa(24, 6.5), bonificacao(24, 6.5)], [6.5, 6.5]],
  ['the same after the last day', [caixa(24, 6.5)], [], { dia: new Date(2026, 2, 11) }],
  ['a promotion withdrawn by its prices, whose last day stays', [caixa(24, 7)], [], { precos: sem(1, 2, 3) }],
  ['the range of a sale and its bonus that alone lost it', [caixa(24, 7), bonificacao(2, 7)], [], { precos: sem(2) }],
  ['the range of each of two boxes, that alone lost it', [caixa(24, 7), caixa(24, 7)], [], { precos: sem(2) }],
  ['the first range, that priced a bonus alone', [bonificacao(24, 8)], [], { precos: sem(1) }],
  ["a new price, where only another range lost the promotion's", [caixa(5, 8.5)], [8.5], { precos: sem(2) }],
])('%s', (_, itens, mudados, { precos = sem(), dia = ULTIMO_DIA } = {}) => {
  const chave = { idListaPrecoProduto: 1, idProduto: 1 }
  const itemListaPreco = { ...chave, dataValidadePromocao: ULTIMO_DIA }
  const faixas = [11, 47, 999].map((faixa, i) => ({
    ...chave,
    sequencia: i + 1,
    faixa,
    preco: 10 - i,
    precoPromocional: precos[i],
    itemListaPreco,
  }))
  const mudadas = promocoesMudadas(itens, () => faixas, dia)
  expect(mudadas.map(({ item }) => item.valorUnitarioPadrao)).toEqual(mudados)
})

function caixa(quantidade: number, valorUnitarioPadrao: number): ItemPromocao {
  return { idListaPrecoProduto: 1, idProduto: 1, quantidade, valorUnitarioPadrao, carregadoPrecoPromocional: true }
}

function bonificacao(quantidade: number, valorUnitarioPadrao: number): ItemPromocao {
  return { ...caixa(quantidade, valorUnitarioPadrao), tipoTransacao: BONIFICACAO }
}
