/** Orders: those of the back office, those from the phones and those that customers placed themselves. */
import type { Registro } from '../tipos'
import { arredonda } from './arredonda'
import type { Calendario } from './calendario'
import { LISTA } from './precos'
import type { Produto } from './produtos'
import type { Sorteio } from './sorteio'
import { espalhados, type Materia, numeroNota, SERIE, type Venda } from './vendas'

/** Days of an ERP order from its entry to its invoice. */
const PREPARO = 4

export function pedidoErp(
  calendario: Calendario,
  { numero, cliente, dia, condicao, itens, total, posicao }: Venda,
): Registro {
  return {
    numero,
    idCliente: cliente.idCliente,
    dataEmissao: calendario.dia(Math.min(dia - PREPARO, 0)),
    dataEntrega: calendario.dia(dia),
    ordemCompra: null,
    idCondicaoPagamento: condicao.id,
    valorTotal: total,
    ItemPedidoDravik: itens.map(({ produto, quantidade, preco }, indice) => ({
      numero,
      sequencia: indice + 1,
      idProduto: produto.idProduto,
      quantidade,
      quantidadeFaturada: posicao === 31 || (posicao === 33 && indice === 0) ? quantidade : 0,
      preco,
      valorTotal: arredonda(quantidade * preco),
    })),
  }
}

/** Recent orders that came from the phones; a phone without orders gets its own back. */
export function pedidosDoAplicativo(
  sorteio: Sorteio,
  calendario: Calendario,
  vendas: Venda[],
): Record<string, Registro[]> {
  const pedidos: Registro[] = []
  const grades: Registro[] = []
  const descontos: Registro[] = []
  const informacoes: Registro[] = []
  const vinculos: Registro[] = []
  const entregues = vendas.filter(({ dia }) => dia > -60 && dia <= 0)
  const abertas = vendas.filter(({ dia }) => dia > 0)
  for (const venda of [...espalhados(entregues, 50), ...espalhados(abertas, 30)]) {
    const idPedido = 901 + pedidos.length
    pedidos.push(pedido(sorteio, calendario, venda, idPedido))
    informacoes.push({
      idPedido,
      destacadores: sorteio.chance(0.4) ? sorteio.um(['1', '1,2', '4']) : null,
      observacao: venda.bloqueio === 41 ? 'Aguarda liberação do crédito.' : null,
    })
    venda.itens.forEach(({ produto, quantidade, padrao, preco }, indice) => {
      const chave = { idPedido, sequencia: indice + 1 }
      const faturado = venda.dia <= 0
      vinculos.push({
        pedidoBlv: idPedido,
        itemPedidoBlv: indice + 1,
        pedidoDravik: venda.numero,
        serieNota: faturado ? SERIE : null,
        numeroNota: faturado ? numeroNota(venda) : null,
        sequenciaNota: faturado ? indice + 1 : null,
      })
      if (preco < padrao) descontos.push({ ...chave, desconto: 1, percentual: percentualDesconto(padrao, preco) })
      grades.push(
        ...grade(produto, quantidade).map((tamanho) => ({ ...chave, idProduto: produto.idProduto, ...tamanho })),
      )
    })
  }
  return {
    Pedido: pedidos,
    ItemPedidoGrade: grades,
    ItemPedidoDesconto: descontos,
    ViewInformacaoPedidoDravik: informacoes,
    ViewVinculacaoPedidoBlv: vinculos,
  }
}

const percentualDesconto = (padrao: number, preco: number) => arredonda((1 - preco / padrao) * 100, 5)

/** Spreads a quantity over the sizes of a product, the first sizes taking what is left over. */
function grade({ gradeInicial, gradeFinal }: Produto, quantidade: number): Registro[] {
  if (!gradeInicial || !gradeFinal) return []
  const inicio = gradeInicial
  // Place 6 of the adults' grid holds no size; a few sizes are enough.
  const tamanhos = Math.min(gradeFinal - inicio + 1, 4)
  return Array.from({ length: tamanhos }, (_, indice) => ({
    itemGrade: inicio + indice,
    quantidade: Math.floor(quantidade / tamanhos) + (indice < quantidade % tamanhos ? 1 : 0),
  })).filter((tamanho) => tamanho.quantidade)
}

function pedido(sorteio: Sorteio, calendario: Calendario, venda: Venda, idPedido: number): Registro {
  const { dia, cliente, condicao, idRepresentante, itens, total, posicao, bloqueio } = venda
  const criacao = calendario.hora(Math.min(dia - PREPARO, -1), sorteio.inteiro(8, 18), sorteio.inteiro(0, 59))
  const bruto = arredonda(itens.reduce((valor, { quantidade, padrao }) => valor + quantidade * padrao, 0))
  const posicoes = { idPosicaoPedido: posicao, idPosicaoBloqueio: bloqueio }
  return {
    idPedido,
    idPedidoErp: venda.numero,
    ...posicoes,
    dataCriacao: criacao,
    dataInclusao: criacao,
    dataUltimaAlteracaoMobile: criacao,
    dataEntrega: calendario.dia(dia),
    idRepresentante,
    tipoRepresentante: 1,
    idVendedorInterno: 11,
    idCliente: cliente.idCliente,
    tipoTransacao: 1,
    tipoPedido: cliente.tipoPedido,
    idEspecieSaida: cliente.idEspecieSaida,
    idTransportador: cliente.idTransportador ?? 1,
    tipoFrete: cliente.tipoFrete,
    idCondicaoPagamento: condicao.id,
    idLocalCobranca: condicao.forma === 'Boleto' ? 3 : 1,
    idListaPrecoProduto: LISTA.PADRAO,
    zonaFranca: false,
    clienteForaRota: false,
    observacao: sorteio.chance(0.3) ? 'Entregar junto com o pedido anterior.' : null,
    valorTotal: total,
    valorTotalBruto: bruto,
    valorMercadorias: total,
    valorDescontos: arredonda(bruto - total),
    valorAcrescimos: 0,
    valorIpi: 0,
    valorIcmsSt: 0,
    valorTransacaoVenda: total,
    saldoFlexivel: arredonda(total - bruto),
    enviaEmail: false,
    possuiDadosTributacao: true,
    PedidoDescontoAcrescimo: [],
    PedidoCondicaoPagamento: [],
    ItemPedido: itens.map(({ produto, idCombinacao, quantidade, padrao, preco }, indice) => ({
      idPedido,
      sequencia: indice + 1,
      ...posicoes,
      idProduto: produto.idProduto,
      idCombinacao,
      idListaPrecoProduto: LISTA.PADRAO,
      tipoTransacao: 1,
      quantidade,
      pesoLiquidoTotal: arredonda(quantidade * produto.pesoLiquido, 3),
      valorUnitarioPadrao: padrao,
      valorUnitario: padrao,
      valorUnitarioLiquido: preco,
      percentualDesconto: percentualDesconto(padrao, preco),
      valorTotalBruto: arredonda(quantidade * padrao),
      valorTotalLiquido: arredonda(quantidade * preco),
      // What the item is worth, by the name that travels.
      valor: arredonda(quantidade * preco),
      possuiDadosTributacao: true,
      idSituacaoTributariaIcms: 1,
      idSituacaoTributariaIpi: 2,
      percentualIcms: 17,
      percentualIpi: 0,
      valorIpi: 0,
      valorIcmsSt: 0,
    })),
  }
}

/** Orders that customers placed without their representative. */
export function pedidosDiretos(sorteio: Sorteio, calendario: Calendario, { clientes, produtos }: Materia): Registro[] {
  return espalhados(clientes, 24).flatMap(({ idCliente }, posicao) => {
    const entrada = -sorteio.inteiro(0, 70)
    const itens = sorteio.alguns(produtos.slice(0, 200), sorteio.inteiro(1, 4)).map(({ idProduto, preco }) => {
      const quantidade = sorteio.inteiro(1, 8) * 6
      return { idProduto, quantidade, preco, valorTotal: arredonda(quantidade * preco) }
    })
    const valorPedido = arredonda(itens.reduce((total, { valorTotal }) => total + valorTotal, 0))
    const origem = sorteio.um(['Loja virtual', 'EDI', 'Televendas'])
    return itens.map((item, indice) => ({
      origem,
      tipoPedido: 'Normal',
      pedidoDravik: 39_001 + posicao,
      sequencia: indice + 1,
      idCliente,
      dataEntrada: calendario.dia(entrada),
      dataEntrega: calendario.dia(entrada + 12),
      ...item,
      valorPedido,
    }))
  })
}
