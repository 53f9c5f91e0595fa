import { abreDadosEmpresa } from '@testes/ferramentas/dadosEmpresa'
import { falhaNaInstrucao } from '@testes/ferramentas/instrucoes'
import { configura, defineTabela } from '@testes/ferramentas/tabelas'
import { beforeAll, expect, it } from 'vitest'
import { BloqueioVendaGrade } from '@/modulos/grade/BloqueioVendaGrade'
import { ClienteBloqueado } from './ClienteBloqueado'
import { InformacaoPedidoDravik } from './InformacaoPedidoDravik'
import { PedidoUtils } from './PedidoUtils'
import { PrecoVenda } from './PrecoVenda'
import { SituacaoTributariaIcms, SituacaoTributariaIpi } from './situacoesTributarias'

beforeAll(() => abreDadosEmpresa())

it("refuses a blocked customer only where the company says so, and not when he can't be read", async () => {
  await defineTabela('Cliente', [
    { idCliente: 1, bloqueado: true },
    { idCliente: 2, bloqueado: false },
  ])
  await configura({ 'config.permiteIncluirPedidoClienteBloqueado': null })
  expect(await ClienteBloqueado.verificaBloqueio(1)).toBe(false)
  await configura({ 'config.permiteIncluirPedidoClienteBloqueado': 2 })
  expect(await Promise.all([1, 2, 9999].map(ClienteBloqueado.verificaBloqueio))).toEqual([true, false, false])
  expect(await falhaNaInstrucao(1, () => ClienteBloqueado.verificaBloqueio(1), /FROM Cliente/)).toBe(false)
})

it("gives a supervisor's order to the customer's first representative", async () => {
  await defineTabela('ClienteRepresentante', [
    { idCliente: 1, idRepresentante: 2, tipoRepresentante: 3 },
    { idCliente: 1, idRepresentante: 3, tipoRepresentante: 1 },
  ])
  const busca = (idCliente: number, isSupervisor: boolean) =>
    PedidoUtils.buscaRepresentantePedido({ idCliente }, { idRepresentante: 9, isSupervisor: () => isSupervisor })
  expect([await busca(1, false), await busca(1, true)]).toEqual([9, 3])
  await expect(busca(2, true)).rejects.toThrow('não possui representante')
})

it('finds what the ERP made of a sent order or item, and nothing for an order never sent', async () => {
  await defineTabela(
    'ViewVinculacaoPedidoBlv',
    [1, 2].map((n) => ({
      pedidoBlv: 7,
      itemPedidoBlv: n,
      pedidoDravik: 70,
      serieNota: '1',
      numeroNota: n,
      sequenciaNota: 1,
    })),
  )
  await defineTabela('ViewInformacaoPedidoDravik', [{ idPedido: 7, observacao: 'Separado' }])
  expect(await PedidoUtils.buscaVinculacaoPedido({ idPedidoBlv: 7 })).toHaveLength(2)
  expect(await PedidoUtils.buscaVinculacaoPedido({ idPedidoBlv: 7 }, { sequencia: 2 })).toMatchObject([
    { numeroNota: 2 },
  ])
  expect(await PedidoUtils.buscaVinculacaoPedido({})).toEqual([])
  expect(await InformacaoPedidoDravik.busca(7)).toMatchObject({ observacao: 'Separado' })
  expect(await InformacaoPedidoDravik.busca(undefined)).toEqual({})
})

it("finds an item's last sale, tax statuses and blocked sizes", async () => {
  await defineTabela('PrecoVenda', [{ idErp: 5, idProduto: 1, precoVendaItem: 9.9 }])
  expect(await PrecoVenda.carregar(5, 1)).toMatchObject({ precoVendaItem: 9.9 })
  expect(await PrecoVenda.carregar(undefined, 1)).toBeUndefined()

  await defineTabela('SituacaoTributariaIcms', [{ idSituacaoTributariaIcms: 2, descricao: 'Isento' }])
  expect(await SituacaoTributariaIcms.carregar(2)).toMatchObject({ descricao: 'Isento' })
  expect(await falhaNaInstrucao(1, () => SituacaoTributariaIpi.carregar(1))).toEqual({})

  await defineTabela('BloqueioVendaGrade', [{ idProduto: 1, ocorrencia: 3 }])
  expect([await BloqueioVendaGrade.busca(1), await BloqueioVendaGrade.busca(2)]).toMatchObject([
    [{ ocorrencia: 3 }],
    [],
  ])
})
