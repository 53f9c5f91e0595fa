/**
 * The back office behind the server: gives an order its number and moves it on from one synchronisation to the next,
 * until it is invoiced.
 */
import type { Registro } from '../empresa'
import { arredonda } from '../empresa/geracao/arredonda'
import { type Casa, novoNumero } from './casa'
import { dataTexto } from './datas'
import type { LeRegistro } from './registro'

/** Positions that an order goes through: waiting for release, released, invoiced. */
const PASSOS = [
  { idPosicaoPedido: 32, idPosicaoBloqueio: 41 },
  { idPosicaoPedido: 32, idPosicaoBloqueio: 43 },
  { idPosicaoPedido: 31, idPosicaoBloqueio: 43 },
]
const FATURADO = PASSOS.length - 1

interface Andamento {
  numero: number
  passo: number
  recebidoEm: Date
}

export type Erp = ReturnType<typeof criaErp>

export function criaErp(casa: Casa, le: LeRegistro) {
  const { empresa } = casa
  /** Orders that came from phones, by their id on the server. */
  const andamentos = new Map<number, Andamento>()

  function grava(pedido: Registro, { numero, passo }: Andamento) {
    const quando = new Date()
    const itens = pedido.ItemPedido as Registro[]
    const ItemPedido = itens.map((item) => ({ ...item, ...PASSOS[passo] }))
    empresa.grava('Pedido', { ...pedido, ...PASSOS[passo], ItemPedido }, quando)

    const ItemPedidoDravik = itens.map((item) =>
      le('ItemPedidoDravik', {
        ...item,
        numero,
        quantidadeFaturada: passo === FATURADO ? item.quantidade : 0,
        preco: item.valorUnitarioLiquido ?? item.valorUnitario,
        valorTotal: item.valor,
      }),
    )
    const dataEmissao = pedido.dataInclusao
    empresa.grava(
      'PedidoDravik',
      { ...le('PedidoDravik', { ...pedido, numero, dataEmissao }), ItemPedidoDravik },
      quando,
    )
    const nota = passo === FATURADO ? { serieNota: '1', numeroNota: numero } : undefined
    if (nota) gravaNota(pedido, numero, quando)
    for (const { sequencia } of itens) {
      const vinculo = { pedidoBlv: pedido.idPedido, itemPedidoBlv: sequencia, pedidoDravik: numero }
      const daNota = nota && { ...nota, sequenciaNota: sequencia }
      empresa.grava('ViewVinculacaoPedidoBlv', le('ViewVinculacaoPedidoBlv', { ...vinculo, ...daNota }), quando)
    }
  }

  /** The invoice bears the order's number. */
  function gravaNota(pedido: Registro, numero: number, quando: Date) {
    const chave = { serie: '1', numero, dataEmissao: dataTexto(quando) }
    const ItemNotaFiscal = (pedido.ItemPedido as Registro[]).map((item) =>
      le('ItemNotaFiscal', {
        ...item,
        ...chave,
        situacao: 'F',
        tipoCfop: 'C',
        quantidadeVendida: item.quantidade,
        precoVendaItem: item.valorUnitarioLiquido ?? item.valorUnitario,
        precoVendaFatura: item.valorUnitarioLiquido ?? item.valorUnitario,
        valorTotalItem: item.valor,
        valorFatura: item.valor,
      }),
    )
    const capa = { ...pedido, ...chave, dataHoraEmissao: chave.dataEmissao, valorFatura: pedido.valorTotal }
    empresa.grava('NotaFiscal', { ...le('NotaFiscal', capa), ItemNotaFiscal }, quando)
  }

  /** What the order's prices leave above or below those of the lists goes to its representative's flexible balance. */
  function lancaSaldo(pedido: Registro) {
    const controle = empresa.busca('ControleFlex', { idRepresentante: pedido.idRepresentante })
    const anterior = empresa.busca('Pedido', { idPedido: pedido.idPedido })
    const diferenca = saldoFlexivel(pedido) - (anterior ? saldoFlexivel(anterior) : 0)
    if (!controle || !diferenca) return
    const saldoBlv = arredonda(Number(controle.saldoBlv) + diferenca, 5)
    empresa.grava('ControleFlex', { ...controle, saldoBlv }, new Date())
  }

  return {
    /** Takes an order in, or its new version, which waits for release again under the same number. */
    recebe(pedido: Registro) {
      const idPedido = pedido.idPedido as number
      const vinculos = empresa.linhas('ViewVinculacaoPedidoBlv').filter(({ pedidoBlv }) => pedidoBlv === idPedido)
      for (const vinculo of vinculos) empresa.exclui('ViewVinculacaoPedidoBlv', vinculo, new Date())
      const numero = Number(vinculos[0]?.pedidoDravik) || novoNumero(casa, 'PedidoDravik')
      const andamento = { numero, passo: 0, recebidoEm: new Date() }
      andamentos.set(idPedido, andamento)
      lancaSaldo(pedido)
      grava(pedido, andamento)
    },

    /** One step on for the orders that were there before that moment. */
    avanca(ate: Date) {
      for (const [idPedido, andamento] of andamentos) {
        const pedido = empresa.busca('Pedido', { idPedido })
        if (!pedido || andamento.recebidoEm >= ate || andamento.passo === FATURADO) continue
        andamento.passo++
        grava(pedido, andamento)
      }
    },
  }
}

const saldoFlexivel = (pedido: Registro) =>
  (pedido.ItemPedido as Registro[]).reduce(
    (saldo, { valor, quantidade, valorUnitarioPadrao }) =>
      saldo + Number(valor) - Number(quantidade ?? 0) * Number(valorUnitarioPadrao ?? 0),
    0,
  )
