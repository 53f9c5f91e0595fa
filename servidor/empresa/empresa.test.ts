/*
 * Checks the generated demonstration company: its rows obey the dictionary and refer to existing
 * rows, the amounts agree with one another, and writes and deletions reach the right
 * representative. Most tests read one company that is built once when the module loads, together
 * with its rows grouped by entity. The test that writes builds a company of its own, so that the
 * shared one stays as generated for the others.
 */
import { describe, expect, it } from 'vitest'
import { CnpjCpf } from '@/base/documentos/CnpjCpf'
import { linhasForaDoDicionario, referenciasSemLinha } from '../percorre'
import { EXEMPLO } from './geracao/exemplos'
import { criaEmpresa, type Registro } from './index'
import { linhasPorEntidade } from './linhasPorEntidade'

/**
 * Months count from 0, so 2 is March; the text `hoje` further down must name the same day.
 */
const HOJE = new Date(2026, 2, 10)
/**
 * The sizes have to be large enough to include the example customers that are looked up by number
 * below.
 */
const empresa = criaEmpresa({ hoje: HOJE, produtos: 300, clientes: 80 })
const linhas = linhasPorEntidade(empresa)

describe('the rows of the demonstration company', () => {
  it.each([
    ['usual', empresa],
    ['smallest', criaEmpresa({ hoje: HOJE, produtos: 1, clientes: 1 })],
  ])('keep to the dictionary and find every row that they refer to, at the %s size', (_, empresa) => {
    // This hides the outer `linhas`, so that both sizes are checked on their own rows.
    const linhas = linhasPorEntidade(empresa)
    expect(linhasForaDoDicionario(empresa.dicionario, linhas)).toEqual([])
    expect(referenciasSemLinha(empresa.dicionario, linhas)).toEqual([])
  })

  it('name customers by valid documents, each its own', () => {
    const clientes = empresa.linhas('Cliente')
    expect(clientes.filter(({ tipoInscricao, cnpjCpf }) => !CnpjCpf.valida(tipoInscricao, cnpjCpf))).toEqual([])
    // A repeated document would make the set smaller than the list.
    expect(new Set(clientes.map(({ cnpjCpf }) => cnpjCpf)).size).toBe(clientes.length)
  })

  it('are the same for the same seed and day, whatever the hour', () => {
    // One minute before midnight of the same day: the calendar keeps year, month and day, so the
    // hour must not move any date.
    const outra = criaEmpresa({ hoje: new Date(2026, 2, 10, 23, 59), produtos: 300, clientes: 80 })
    for (const { nome } of empresa.dicionario.entidades) expect(outra.linhas(nome), nome).toEqual(empresa.linhas(nome))
    // The counterpart: another seed has to give other customers, or the equality above would prove
    // nothing about the seed.
    expect(criaEmpresa({ semente: 2, hoje: HOJE, produtos: 5, clientes: 5 }).linhas('Cliente')).not.toEqual(
      criaEmpresa({ hoje: HOJE, produtos: 5, clientes: 5 }).linhas('Cliente'),
    )
  })
})

describe('the business of a year', () => {
  // An entity without rows reads as an empty list.
  const de = (entidade: string, idCliente: number) =>
    (linhas.get(entidade) ?? []).filter((linha) => linha.idCliente === idCliente)
  // Dates are compared as text. '2026-03-09T00:00:00' sorts before this day, while
  // '2026-03-10T00:00:00' is longer and sorts after it, so a title due today is not overdue.
  const hoje = '2026-03-10'

  it('shows in each customer of the examples what he is named for', () => {
    const pedidos = de('Pedido', EXEMPLO.SEM_PROBLEMAS)
    expect(new Set(pedidos.map(({ tipoTransacao }) => tipoTransacao))).toEqual(new Set([1, 2, 3, 4, 5, 6]))
    const vencidos = (idCliente: number) =>
      de('TitulosAbertos', idCliente).filter(({ dataVencimento }) => String(dataVencimento) < hoje).length
    expect(vencidos(EXEMPLO.SEM_PROBLEMAS)).toBe(0)
    expect(vencidos(EXEMPLO.EM_ATRASO)).toBeGreaterThan(0)
    expect(de('NotaFiscal', EXEMPLO.SEM_COMPRAS)).toEqual([])
    expect(de('ClienteRepresentante', EXEMPLO.DE_DOIS_REPRESENTANTES)).toHaveLength(2)
    const [{ limiteCredito, valorDividaErp, valorDivida }] = de('ClienteLimiteCredito', EXEMPLO.ACIMA_DO_LIMITE)
    expect(Number(valorDividaErp) + Number(valorDivida)).toBeGreaterThan(Number(limiteCredito))
  })

  it('adds up: prices follow from the percentages of their order, totals from its items', () => {
    const numero = (linha: Registro, campo: string) => Number(linha[campo] ?? 0)
    const parte = (linha: Registro, campo: string) => 1 - numero(linha, campo) / 100
    for (const pedido of linhas.get('Pedido') ?? []) {
      // Type 1 makes the percentage a surcharge, any other a discount: 5 percent gives 1.05 or
      // 0.95.
      const daCondicao = numero(pedido, 'percentualDescontoAcrescimoCondPgto') / 100
      // The percentages apply one after the other instead of being summed: discounts of 10 and 5
      // percent leave 0.9 × 0.95 = 0.855 of the price.
      const daCapa =
        (pedido.tipoPercentualCondicaoPagamento === 1 ? 1 + daCondicao : 1 - daCondicao) *
        parte(pedido, 'percentualDescontoEspecial') *
        parte(pedido, 'percentualDescontoEspecial2')
      let total = 0
      for (const item of pedido.ItemPedido as Registro[]) {
        const preco = numero(item, 'valorUnitario') * daCapa * parte(item, 'percentualDesconto')
        // Three digits allow a difference below 0.0005, which leaves room for the rounding of the
        // stored price.
        expect(numero(item, 'valorUnitarioLiquido')).toBeCloseTo(preco, 3)
        // The item's valorIpi is not part of its net total and is added separately to reach the
        // order's total.
        total += numero(item, 'valorTotalLiquido') + numero(item, 'valorIpi')
      }
      expect(numero(pedido, 'valorTotal')).toBeCloseTo(total, 2)
    }
  })
})

describe('changes while the company runs', () => {
  it('reach the representative whose row it is, and a row that came back is no longer deleted', () => {
    const propria = criaEmpresa({ hoje: HOJE, produtos: 20, clientes: 5 })
    const antes = new Date(2026, 2, 10, 8)
    const depois = new Date(2026, 2, 10, 9)
    const [cliente] = propria.linhas('Cliente', 1)
    // A second reading taken before the change; it stands for rows already handed out, which a
    // later write must not alter.
    const baixadas = propria.linhas('Cliente', 1)

    propria.grava('Cliente', { ...cliente, fantasia: 'Outra' }, depois)
    // Asking from the very instant of the change still returns it, so the lower bound is
    // inclusive.
    expect(propria.alteradas('Cliente', 1, depois)).toEqual([{ ...cliente, fantasia: 'Outra' }])
    expect(propria.alteradas('Cliente', 2, antes)).toEqual([])
    expect(propria.alteradas('Cliente', 10, antes)).toHaveLength(1)
    expect(baixadas[0].fantasia).toBe(cliente.fantasia)

    propria.exclui('Cliente', { idCliente: cliente.idCliente }, depois)
    expect(propria.busca('Cliente', cliente)).toBeUndefined()
    // A deletion is reported by the row's key alone, and to the representative who owned the row,
    // although the row itself can no longer be found.
    expect(propria.excluidas('Cliente', 1, depois)).toEqual([{ idCliente: cliente.idCliente }])
    expect(propria.excluidas('Cliente', 2, antes)).toEqual([])
    // Written back at the same instant as the deletion. The record of the deletion has to go, or a
    // phone could be told to remove a row that exists.
    propria.grava('Cliente', cliente, depois)
    expect(propria.excluidas('Cliente', 1, antes)).toEqual([])
  })
})
