import { abreDadosEmpresa } from '@testes/ferramentas/dadosEmpresa'
import { falhaNaInstrucao } from '@testes/ferramentas/instrucoes'
import { defineTabela } from '@testes/ferramentas/tabelas'
import { beforeAll, expect, it } from 'vitest'
import { ObjetoPedido } from '@/modulos/pedido/ObjetoPedido'
import { PedidoInformacoesController } from './PedidoInformacoesController'

const SEM_SERIE = 3
const serieDe = (numero: number) => (numero === SEM_SERIE ? '' : '1')

beforeAll(async () => {
  await abreDadosEmpresa()
  const vinculos = [
    [7, 70, 2],
    [7, 71, 1],
    [7, 70, 2],
    [7, 70, undefined],
    [7, 70, 99],
    [8, 80, 1],
    [10, 80, SEM_SERIE],
  ]
  await defineTabela(
    'ViewVinculacaoPedidoBlv',
    vinculos.map(([pedidoBlv, pedidoDravik, numeroNota], i) => ({
      pedidoBlv,
      itemPedidoBlv: i + 1,
      pedidoDravik,
      serieNota: numeroNota ? serieDe(numeroNota) : undefined,
      numeroNota,
    })),
  )
  const item = (numero: number, sequencia: number) => ({ serie: serieDe(numero), numero, sequencia })
  await defineTabela('PedidoDravik', [{ numero: 70 }, { numero: 71 }])
  await defineTabela('ItemPedidoDravik', [item(70, 1), item(70, 2), item(70, 3), item(71, 1)])
  await defineTabela('NotaFiscal', [item(1, 0), item(2, 0), item(SEM_SERIE, 0)])
  await defineTabela('ItemNotaFiscal', [item(1, 1), item(2, 1), item(2, 2), item(SEM_SERIE, 1)])
})

/** Each group as "title: items", the open one with a star. */
async function grupos(idPedidoBlv?: number) {
  const tela = PedidoInformacoesController(Object.assign(new ObjetoPedido(), { idPedidoBlv }))
  await tela.loadDadosPedido()
  return tela.grupos.value?.map(
    ({ titulo, itens, selecionado }) => `${titulo}: ${itens.length}${selecionado ? '*' : ''}`,
  )
}

it.each([
  ['the first ERP order, and each invoice once', 7, ['Pedido 70 ERP: 3*', 'Nota Fiscal 1/2: 2', 'Nota Fiscal 1/1: 1']],
  ["the number of an ERP order that isn't on the phone", 8, ['Pedido 80 ERP: 0', 'Nota Fiscal 1/1: 1*']],
  ['an invoice whose series is blank', 10, ['Pedido 80 ERP: 0', 'Nota Fiscal /3: 1*']],
  ['a bare heading without links', 9, ['Pedido  ERP: 0']],
  ["a bare heading without the server's id", undefined, ['Pedido  ERP: 0']],
])('shows %s', async (_, idPedidoBlv, esperados) => {
  expect(await grupos(idPedidoBlv)).toEqual(esperados)
})

it.each([
  [/FROM ItemPedidoDravik/, ['Pedido 70 ERP: 0', 'Nota Fiscal 1/2: 2*', 'Nota Fiscal 1/1: 1']],
  [/FROM ItemNotaFiscal/, ['Pedido 70 ERP: 3*', 'Nota Fiscal 1/1: 1']],
])('shows the rest when the read %s fails', async (leitura, esperados) => {
  expect(await falhaNaInstrucao(1, () => grupos(7), leitura)).toEqual(esperados)
})
