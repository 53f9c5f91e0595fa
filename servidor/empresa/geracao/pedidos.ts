/** Orders: those of the back office, those from the phones and those that customers placed themselves. */
import type { Registro } from '../tipos'
import { arredonda } from './arredonda'
import type { Calendario } from './calendario'
import { percentualEspecial } from './condicoes'
import { ULTIMO_EXEMPLO } from './exemplos'
import { LISTA } from './precos'
import type { Produto } from './produtos'
import type { Sorteio } from './sorteio'
import { espalhados, faturado, type Materia, numeroNota, SERIE, type Venda } from './vendas'

/** From which percentage on a profit is great, good and fair. */
export const MARGENS = [90, 60, 35]

/** Days of an ERP order from its entry to its invoice. */
const PREPARO = 4

export function pedidoErp(calendario: Calendario, venda: Venda): Registro {
  const { numero, cliente, dia, condicao, ordemCompra, itens } = venda
  return {
    numero,
    idCliente: cliente.idCliente,
    dataEmissao: calendario.dia(Math.min(dia - PREPARO, 0)),
    dataEntrega: calendario.dia(dia),
    ordemCompra,
    idCondicaoPagamento: condicao.id,
    valorTotal: venda.total,
    ItemPedidoDravik: itens.map(({ produto, quantidade, preco, total }, indice) => ({
      numero,
      sequencia: indice + 1,
      idProduto: produto.idProduto,
      quantidade,
      quantidadeFaturada: faturado(venda, indice) ? quantidade : 0,
      preco,
      valorTotal: total,
    })),
  }
}

/** Orders that came from the phones; a phone without orders gets its own back. */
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
  const deExemplo = vendas.filter(({ cliente }) => cliente.idCliente <= ULTIMO_EXEMPLO)
  const outras = vendas.filter((venda) => !deExemplo.includes(venda))
  const entregues = outras.filter(({ dia }) => dia <= 0)
  const abertas = outras.filter(({ dia }) => dia > 0)
  for (const venda of [...deExemplo, ...espalhados(entregues, 50), ...abertas.slice(0, 50)]) {
    const idPedido = 901 + pedidos.length
    pedidos.push(pedido(sorteio, calendario, venda, idPedido))
    informacoes.push({
      idPedido,
      destacadores: sorteio.chance(0.4) ? sorteio.um(['1', '1,2', '4']) : null,
      observacao: venda.bloqueio === 41 ? 'Aguarda liberação do crédito.' : null,
    })
    venda.itens.forEach((item, indice) => {
      const chave = { idPedido, sequencia: indice + 1 }
      const comNota = faturado(venda, indice)
      vinculos.push({
        pedidoBlv: idPedido,
        itemPedidoBlv: indice + 1,
        pedidoDravik: venda.numero,
        serieNota: comNota ? SERIE : null,
        numeroNota: comNota ? numeroNota(venda) : null,
        sequenciaNota: comNota ? indice + 1 : null,
      })
      if (item.desconto) descontos.push({ ...chave, desconto: 1, percentual: item.desconto })
      const { idProduto } = item.produto
      grades.push(...grade(item.produto, item.quantidade).map((tamanho) => ({ ...chave, idProduto, ...tamanho })))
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
  const { dia, cliente, condicao, idRepresentante, tipoTransacao, ordemCompra, total, posicao, bloqueio } = venda
  const criacao = calendario.hora(Math.min(dia - PREPARO, -1), sorteio.inteiro(8, 18), sorteio.inteiro(0, 59))
  const dataEntrega = calendario.dia(dia)
  // Some were taken without a connection, so their taxes were never asked for.
  const possuiDadosTributacao = sorteio.chance(0.85)
  const itens = venda.itens.map((_, indice) => item(venda, indice, { idPedido, dataEntrega, possuiDadosTributacao }))
  const somaDe = (campo: 'quantidade' | 'pesoLiquidoTotal' | 'valorTotalBruto' | 'valorTotalLiquido' | 'valorIpi') =>
    arredonda(itens.reduce((soma, item) => soma + item[campo], 0))
  const mercadorias = somaDe('valorTotalLiquido')
  const bruto = somaDe('valorTotalBruto')
  const margemLucro = arredonda(itens.reduce((soma, item) => soma + item.margemLucro, 0) / itens.length)
  const percentuais = (condicao.percentuais ?? []).map(Math.abs)
  return {
    idPedido,
    idPedidoErp: venda.numero,
    idPosicaoPedido: posicao,
    idPosicaoBloqueio: bloqueio,
    dataCriacao: criacao,
    dataInclusao: criacao,
    dataUltimaAlteracaoMobile: criacao,
    dataEntrega,
    idRepresentante,
    tipoRepresentante: 1,
    idVendedorInterno: 11,
    idCliente: cliente.idCliente,
    tipoTransacao,
    tipoPedido: cliente.tipoPedido ?? 3,
    idEspecieSaida: cliente.idEspecieSaida ?? 1,
    idTransportador: cliente.idTransportador ?? 1,
    tipoFrete: cliente.tipoFrete,
    idTransportadorRedespacho: cliente.idTransportadorRedespacho,
    tipoFreteRedespacho: cliente.tipoFreteRedespacho,
    idCondicaoPagamento: condicao.id,
    idLocalCobranca: condicao.forma === 'Boleto' ? 3 : 1,
    idListaPrecoProduto: LISTA.PADRAO,
    zonaFranca: Boolean(cliente.suframa),
    clienteForaRota: sorteio.chance(0.1),
    ordemCompra,
    observacao: sorteio.chance(0.3) ? 'Entregar junto com o pedido anterior.' : null,
    idDescontoEspecial: cliente.idDescontoEspecial,
    idDescontoEspecial2: cliente.idDescontoEspecial2,
    percentualDescontoEspecial: percentualEspecial(cliente.idDescontoEspecial),
    percentualDescontoEspecial2: percentualEspecial(cliente.idDescontoEspecial2),
    segundoDescontoCumulativo: Boolean(cliente.idDescontoEspecial && cliente.idDescontoEspecial2),
    tipoPercentualCondicaoPagamento: (condicao.percentuais?.[0] ?? 0) > 0 ? 1 : 2,
    percentualDescontoAcrescimoCondPgto: arredonda(
      100 - percentuais.reduce((resto, percentual) => resto * (1 - percentual / 100), 100),
      5,
    ),
    valorTotal: total,
    valorTotalBruto: bruto,
    valorMercadorias: mercadorias,
    valorDescontos: Math.max(0, arredonda(bruto - mercadorias)),
    valorAcrescimos: Math.max(0, arredonda(mercadorias - bruto)),
    valorIpi: somaDe('valorIpi'),
    valorIcmsSt: 0,
    [TOTAIS[tipoTransacao - 1]]: mercadorias,
    quantidadeTotal: somaDe('quantidade'),
    pesoLiquidoTotal: somaDe('pesoLiquidoTotal'),
    margemLucro,
    margemLucroEnquadramento: enquadramento(margemLucro),
    saldoFlexivel: arredonda(mercadorias - bruto),
    enviaEmail: false,
    possuiDadosTributacao,
    PedidoDescontoAcrescimo: percentuais.map((percentual, indice) => ({ idPedido, sequencia: indice + 1, percentual })),
    PedidoCondicaoPagamento:
      condicao.id === 999 ? condicao.dias.map((valor, indice) => ({ idPedido, sequencia: indice + 1, valor })) : [],
    ItemPedido: itens,
  }
}

function item(venda: Venda, indice: number, daCapa: { possuiDadosTributacao: boolean } & Registro) {
  const { tipoTransacao, posicao, bloqueio } = venda
  const { produto, idCombinacao, quantidade, padrao, desconto, preco, liquido, ipi } = venda.itens[indice]
  const margemLucro = tipoTransacao === 1 ? margem(produto, preco) : 0
  return {
    ...daCapa,
    sequencia: indice + 1,
    idPosicaoPedido: faturado(venda, indice) ? 31 : posicao === 33 ? 32 : posicao,
    idPosicaoBloqueio: bloqueio,
    idProduto: produto.idProduto,
    idCombinacao,
    idListaPrecoProduto: LISTA.PADRAO,
    tipoTransacao,
    quantidade,
    pesoLiquidoTotal: arredonda(quantidade * produto.pesoLiquido, 3),
    valorUnitarioPadrao: padrao,
    valorUnitario: padrao,
    valorUnitarioLiquido: preco,
    percentualDesconto: desconto,
    valorTotalBruto: arredonda(quantidade * padrao),
    valorTotalLiquido: liquido,
    // What the item is worth, by the name that travels.
    valor: liquido,
    margemLucro,
    margemLucroEnquadramento: enquadramento(margemLucro),
    saldoDescontoAcrescimoFlexivel: arredonda(liquido - quantidade * padrao),
    carregadoPrecoPromocional: false,
    ...(daCapa.possuiDadosTributacao && {
      idSituacaoTributariaIcms: 1,
      percentualIcms: 17,
      baseIcms: liquido,
      valorIcms: arredonda(liquido * 0.17),
      valorIcmsSt: 0,
    }),
    idSituacaoTributariaIpi: ipi ? 1 : 2,
    clienteIpiSuspenso: 2,
    percentualIpi: produto.percentualIpi,
    baseIpi: ipi ? liquido : 0,
    valorIpi: ipi,
  }
}

/** Totals by kind of transaction, from 1. */
const TOTAIS = [
  'valorTransacaoVenda',
  'valorTransacaoTroca',
  'valorTransacaoBonificacao',
  'valorTransacaoConsignacao',
  'valorTransacaoComodato',
  'valorTransacaoFeira',
]

const margem = ({ custoMercadoria }: Produto, preco: number) =>
  custoMercadoria && preco > custoMercadoria ? arredonda(((preco - custoMercadoria) * 100) / custoMercadoria) : 0

const enquadramento = (margem: number) => 1 + MARGENS.filter((limite) => margem < limite).length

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
      lido: entrada < -30,
      ...item,
      valorPedido,
    }))
  })
}
