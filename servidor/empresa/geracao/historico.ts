/** A year of business: orders, invoices, open titles, last prices, commissions and statistics. */
import type { Registro } from '../tipos'
import { arredonda } from './arredonda'
import type { Calendario } from './calendario'
import { type Cliente, EXEMPLAR } from './clientes'
import { estatisticas } from './estatisticas'
import { pedidoErp, pedidosDiretos, pedidosDoAplicativo } from './pedidos'
import { LISTA } from './precos'
import type { Sorteio } from './sorteio'
import { criaVendas, type Materia, numeroNota, SERIE, type Venda } from './vendas'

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
      const atrasado = vencimento < 0 && vencimento > -60 && cliente.idCliente !== EXEMPLAR && sorteio.chance(0.08)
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
