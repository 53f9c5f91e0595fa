/** A year of business: orders, invoices, open titles, last prices, commissions and statistics. */
import type { Registro } from '../tipos'
import type { Calendario } from './calendario'
import type { Cliente } from './clientes'
import { CONDICOES } from './condicoes'
import { LISTA } from './precos'
import { arredonda, type Produto } from './produtos'
import { SUPERVISOR, VENDEDORES } from './representantes'
import type { Sorteio } from './sorteio'

/** However many customers there are: their history is not what measurements are about. */
const NOTAS_NO_MAXIMO = 4_000
/** Days of an ERP order from its entry to its invoice. */
const PREPARO = 4

interface Venda {
  /** Distance of the invoice's day from today; above 0 for what is still to be invoiced. */
  dia: number
  cliente: Cliente
  idRepresentante: number
  itens: { produto: Produto; quantidade: number; padrao: number; preco: number }[]
  total: number
  condicao: (typeof CONDICOES)[number]
  numero: number
  /** Positions of the order: invoicing and block. */
  posicao: number
  bloqueio: number
}

interface Materia {
  clientes: Cliente[]
  produtos: Produto[]
  representanteDe: Map<number, number>
}

export function criaHistorico(sorteio: Sorteio, calendario: Calendario, materia: Materia): Record<string, Registro[]> {
  const vendas = criaVendas(sorteio, materia)
  const faturadas = vendas.filter(({ dia }) => dia <= 0)
  vendas.forEach((venda, posicao) => {
    venda.numero = 48_001 + posicao
  })
  const notas = faturadas.map((venda) => nota(sorteio, calendario, venda))
  const titulos = titulosAbertos(sorteio, calendario, faturadas)
  const pedidos = pedidosDoAplicativo(sorteio, calendario, vendas)
  for (const { cliente, total, dia, posicao } of vendas) {
    if (dia > 0 && posicao !== 39) soma(cliente, 'valorPedidosPendente', total)
  }

  return {
    NotaFiscal: notas,
    TitulosAbertos: titulos,
    PrecoVenda: ultimosPrecos(calendario, faturadas),
    PedidoDravik: vendas.filter(({ dia }) => dia > -90).map((venda) => pedidoErp(calendario, venda)),
    ...pedidos,
    ViewPedidosDiretos: pedidosDiretos(sorteio, calendario, materia),
    ...estatisticas(calendario, faturadas),
  }
}

function criaVendas(sorteio: Sorteio, { clientes, produtos, representanteDe }: Materia): Venda[] {
  const vendaveis = produtos.filter(({ inativo }) => !inativo).slice(0, 3000)
  const porCliente = Math.min(6, NOTAS_NO_MAXIMO / clientes.length)
  const vendas: Venda[] = []
  for (const [posicao, cliente] of clientes.entries()) {
    // Every shop buys again what sells well there.
    const preferidos = sorteio.alguns(sorteio.um([vendaveis.slice(0, 60), vendaveis]), 14)
    const parado = posicao > 0 && sorteio.chance(0.15)
    const quantas = posicao ? Math.round(porCliente * (0.4 + sorteio.real() * 1.2)) : 12
    for (let feita = 0; feita < quantas; feita++) {
      // The latest sale of many is still on its way.
      const [inicio, fim] = parado ? [-364, -95] : feita ? [-364, 0] : [-50, 12]
      const dia = sorteio.inteiro(inicio, fim)
      vendas.push(criaVenda(sorteio, { dia, cliente, preferidos, representanteDe }))
    }
  }
  return vendas.sort((a, b) => a.dia - b.dia)
}

interface ReceitaVenda {
  dia: number
  cliente: Cliente
  preferidos: Produto[]
  representanteDe: Map<number, number>
}

function criaVenda(sorteio: Sorteio, { dia, cliente, preferidos, representanteDe }: ReceitaVenda): Venda {
  const itens = sorteio.alguns(preferidos, sorteio.inteiro(2, 5)).map((produto) => {
    const passo = produto.quantidadeMultiplaVenda || (produto.idGrade ? 1 : 3)
    const quantidade = passo * sorteio.inteiro(1, 6)
    const desconto = sorteio.um([0, 0, 0, 0.03, 0.05, 0.08])
    return { produto, quantidade, padrao: produto.preco, preco: arredonda(produto.preco * (1 - desconto)) }
  })
  const aberta = dia > 0
  return {
    dia,
    cliente,
    idRepresentante: representanteDe.get(cliente.idCliente) ?? 1,
    itens,
    total: arredonda(itens.reduce((total, { quantidade, preco }) => total + quantidade * preco, 0)),
    condicao: CONDICOES.find(({ id }) => id === cliente.idCondicaoPagamento) ?? CONDICOES[1],
    numero: 0,
    posicao: aberta ? sorteio.um([32, 32, 32, 33, 39]) : 31,
    bloqueio: aberta ? sorteio.um([41, 42, 43, 43]) : 43,
  }
}

const SERIE = '1'
/** Invoice numbers follow the order numbers, and differ from them. */
const numeroNota = ({ numero }: Venda) => numero + 72_000

function nota(sorteio: Sorteio, calendario: Calendario, venda: Venda): Registro {
  const { dia, cliente, condicao, itens, total } = venda
  const chave = { serie: SERIE, numero: numeroNota(venda) }
  const dataEmissao = calendario.dia(dia)
  return {
    ...chave,
    idCliente: cliente.idCliente,
    dataEmissao,
    dataHoraEmissao: calendario.hora(dia, sorteio.inteiro(8, 17), sorteio.inteiro(0, 59)),
    idCondicaoPagamento: condicao.id,
    idTransportador: cliente.idTransportador ?? 1,
    valorFatura: total,
    ItemNotaFiscal: itens.map(({ produto, quantidade, preco }, indice) => ({
      ...chave,
      sequencia: indice + 1,
      dataEmissao,
      idProduto: produto.idProduto,
      idListaPrecoProduto: LISTA.PADRAO,
      // A few goods came back, a few went out as samples.
      situacao: indice && sorteio.chance(0.03) ? 'D' : 'F',
      tipoCfop: indice && sorteio.chance(0.05) ? 'R' : 'C',
      quantidadeVendida: quantidade,
      precoVendaItem: preco,
      precoVendaFatura: preco,
      valorTotalItem: arredonda(quantidade * preco),
      valorFatura: arredonda(quantidade * preco),
    })),
  }
}

function titulosAbertos(sorteio: Sorteio, calendario: Calendario, vendas: Venda[]): Registro[] {
  return vendas.flatMap((venda) => {
    const { dia, cliente, condicao, total } = venda
    const parcelas = condicao.dias.length
    return condicao.dias.flatMap((prazo, indice) => {
      const vencimento = dia + prazo
      // Nearly everyone pays; the first customer always does.
      const atrasado = vencimento < 0 && vencimento > -60 && cliente.idErp !== 5_001 && sorteio.chance(0.08)
      if (!prazo || (vencimento < 0 && !atrasado)) return []
      const valor = arredonda(total / parcelas)
      soma(cliente, 'valorDividaErp', valor)
      return {
        idCliente: cliente.idCliente,
        numero: String(numeroNota(venda)),
        desdobramento: String(indice + 1),
        parcela: `${indice + 1}/${parcelas}`,
        sigla: 'DUP',
        tipo: 'O',
        dataEmissao: calendario.dia(dia),
        dataVencimento: calendario.dia(vencimento),
        valor,
        idLocalCobranca: condicao.forma === 'Boleto' ? 3 : 1,
      }
    })
  })
}

function soma(
  { ClienteLimiteCredito: [limite] }: Cliente,
  campo: 'valorDividaErp' | 'valorPedidosPendente',
  valor: number,
) {
  limite[campo] = arredonda(limite[campo] + valor)
}

function ultimosPrecos(calendario: Calendario, vendas: Venda[]): Registro[] {
  const ultimos = new Map<string, Registro>()
  for (const { dia, cliente, itens } of vendas) {
    for (const { produto, quantidade, preco } of itens) {
      ultimos.set(`${cliente.idErp} ${produto.idProduto}`, {
        idErp: cliente.idErp,
        idProduto: produto.idProduto,
        dataEmissao: calendario.dia(dia),
        precoVendaItem: preco,
        quantidadeVendida: quantidade,
      })
    }
  }
  return [...ultimos.values()]
}

function pedidoErp(calendario: Calendario, { numero, cliente, dia, condicao, itens, total, posicao }: Venda): Registro {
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
function pedidosDoAplicativo(sorteio: Sorteio, calendario: Calendario, vendas: Venda[]): Record<string, Registro[]> {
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

/** About so many entries of a list, from its beginning to its end. */
function espalhados<T>(lista: T[], quantos: number): T[] {
  const passo = Math.ceil(lista.length / quantos)
  return lista.filter((_, posicao) => posicao % passo === 0)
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
    ItemPedido: itens.map(({ produto, quantidade, padrao, preco }, indice) => ({
      idPedido,
      sequencia: indice + 1,
      ...posicoes,
      idProduto: produto.idProduto,
      idCombinacao: null,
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
function pedidosDiretos(sorteio: Sorteio, calendario: Calendario, { clientes, produtos }: Materia): Registro[] {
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

/** Sales by day, and the commission of each month. */
function estatisticas(calendario: Calendario, vendas: Venda[]): Record<string, Registro[]> {
  const dias = new Map<
    string,
    { idRepresentante: number; dia: number; valor: number; quantidade: number; peso: number }
  >()
  for (const { dia, idRepresentante, itens, total } of vendas) {
    const chave = `${idRepresentante} ${dia}`
    const soma = dias.get(chave) ?? { idRepresentante, dia, valor: 0, quantidade: 0, peso: 0 }
    soma.valor += total
    for (const { produto, quantidade } of itens) {
      soma.quantidade += quantidade
      soma.peso += quantidade * produto.pesoLiquido
    }
    dias.set(chave, soma)
  }
  const relatorio = [...dias.values()].flatMap(({ idRepresentante, dia, valor, quantidade, peso }) =>
    // One day in nine brings goods back.
    [1, ...(dia % 9 ? [] : [2])].map((tipo) => {
      const parte = tipo === 1 ? 1 : 0.04
      return {
        idRepresentante,
        dataFaturamento: calendario.dia(dia),
        tipo,
        valorTotal: arredonda(valor * parte),
        quantidadeTotal: Math.ceil(quantidade * parte),
        pesoTotal: arredonda(peso * parte, 3),
      }
    }),
  )

  const comissoes = VENDEDORES.filter(({ id }) => id !== SUPERVISOR).flatMap(({ id, tipo }) =>
    Array.from({ length: 12 }, (_, indice) => {
      const { primeiro, ultimo } = calendario.mes(-indice)
      const doMes = [...dias.values()].filter(
        ({ idRepresentante, dia }) => idRepresentante === id && dia >= primeiro && dia <= ultimo,
      )
      const faturado = arredonda(doMes.reduce((total, { valor }) => total + valor, 0))
      const devolvido = arredonda(doMes.reduce((total, { dia, valor }) => total + (dia % 9 ? 0 : valor * 0.04), 0))
      const percentualComissao = tipo === 1 ? 6 : 4
      const valorComissao = arredonda(((faturado - devolvido) * percentualComissao) / 100)
      const valorAdiantamento = indice % 4 === 1 ? 500 : 0
      return {
        idRepresentante: id,
        dataInicialApuracao: calendario.dia(primeiro),
        dataFinalApuracao: calendario.dia(ultimo),
        situacao: indice ? 2 : 1,
        valorFaturado: faturado,
        valorDevolvido: devolvido,
        percentualComissao,
        valorComissao,
        valorAdiantamento,
        valorLiquido: arredonda(valorComissao - valorAdiantamento),
      }
    }),
  )
  return { RelatorioMobile: relatorio, ApuracaoComissaoRepresentante: comissoes }
}
