/** A year of business: orders, invoices, open titles, last prices, commissions and statistics. */
import type { Registro } from '../tipos'
import { arredonda } from './arredonda'
import type { Calendario } from './calendario'
import type { Cliente } from './clientes'
import { REMESSA } from './condicoes'
import { estatisticas } from './estatisticas'
import { EXEMPLO, ULTIMO_EXEMPLO } from './exemplos'
import { pedidoErp, pedidosDiretos, pedidosDoAplicativo } from './pedidos'
import { LISTA } from './precos'
import type { Sorteio } from './sorteio'
import { criaFaturadas, criaVendas, type Materia, numeroNota, SERIE, type Venda, valorAberto } from './vendas'

/**
 * The calls share one `sorteio` and draw from it in the order written, so moving a line can change
 * what later tables receive. The function also raises the debts of the customers in place: pending
 * orders first, open titles while `TitulosAbertos` is built. Read their credit limits after it has
 * returned.
 */
export function criaHistorico(sorteio: Sorteio, calendario: Calendario, materia: Materia): Record<string, Registro[]> {
  const vendas = criaVendas(sorteio, materia)
  const faturadas = criaFaturadas(vendas)
  // Compared by identity: a copy of the term would pass as charged. It also keeps the term without
  // due dates away from the division in `titulosAbertos`.
  const cobradas = faturadas.filter(({ condicao }) => condicao !== REMESSA)
  for (const venda of vendas) aumentaDivida(venda.cliente, 'valorPedidosPendente', valorAberto(venda))

  return {
    NotaFiscal: faturadas.map((venda) => nota(sorteio, calendario, venda)),
    TitulosAbertos: titulosAbertos(sorteio, calendario, cobradas),
    PrecoVenda: ultimosPrecos(calendario, cobradas),
    PedidoDravik: vendas.filter(({ dia }) => dia > -90).map((venda) => pedidoErp(calendario, venda)),
    ...pedidosDoAplicativo(sorteio, calendario, vendas),
    ViewPedidosDiretos: pedidosDiretos(sorteio, calendario, materia),
    ...estatisticas(calendario, cobradas),
  }
}

function nota(sorteio: Sorteio, calendario: Calendario, venda: Venda): Registro {
  // This `total` is the invoice's; inside the map over the items the same name means that of the
  // item.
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
    ItemNotaFiscal: itens.map(({ produto, quantidade, preco, liquido, total }, indice) => ({
      ...chave,
      sequencia: indice + 1,
      dataEmissao,
      idProduto: produto.idProduto,
      idListaPrecoProduto: LISTA.PADRAO,
      // A few goods came back or were struck off the invoice; older records say nothing of it.
      situacao: indice && sorteio.chance(0.05) ? sorteio.um(['D', 'D', 'C']) : dia < -300 ? null : 'F',
      tipoCfop: condicao === REMESSA ? 'R' : dia < -330 ? null : 'C',
      quantidadeVendida: quantidade,
      precoVendaItem: preco,
      precoVendaFatura: preco,
      valorTotalItem: liquido,
      valorFatura: total,
    })),
  }
}

function titulosAbertos(sorteio: Sorteio, calendario: Calendario, vendas: Venda[]): Registro[] {
  return vendas.flatMap((venda) => {
    const { dia, cliente, condicao, total } = venda
    const { idCliente } = cliente
    const parcelas = condicao.dias.length
    // 1000 on 28/56/84 days gives 333.33 here; the first instalment becomes 1000 - 666.66 =
    // 333.34, so the three add up to the sale again.
    const parcela = arredonda(total / parcelas)
    return condicao.dias.flatMap((prazo, indice) => {
      const vencimento = dia + prazo
      // Nearly everyone pays.
      const esquecido = idCliente === EXEMPLO.EM_ATRASO || (idCliente > ULTIMO_EXEMPLO && sorteio.chance(0.08))
      // Day 0 is today. A sale of day -70 on 30/60 days falls due on -40 and -10: both count as
      // paid, unless forgotten, for then up to 60 days late stay open. Chance decides for each
      // instalment, so one sale may keep one and lose the other. Cash terms, with 0 days, stop
      // here.
      if (!prazo || vencimento < (esquecido ? -60 : 0)) return []
      // The first instalment takes the cents that are left over.
      const valor = indice ? parcela : arredonda(total - parcela * (parcelas - 1))
      // Stands after the return above so that the debt grows by exactly the titles that are
      // listed.
      aumentaDivida(cliente, 'valorDividaErp', valor)
      return {
        idCliente,
        numero: String(numeroNota(venda)),
        desdobramento: String(indice + 1),
        parcela: `${indice + 1}/${parcelas}`,
        sigla: 'DUP',
        tipo: sorteio.chance(0.9) ? 'O' : sorteio.um(['P', 'D', 'A', 'U']),
        dataEmissao: calendario.dia(dia),
        dataVencimento: calendario.dia(vencimento),
        valor,
        idLocalCobranca: condicao.forma === 'Boleto' ? 3 : 1,
      }
    })
  })
}

function aumentaDivida(
  { ClienteLimiteCredito }: Cliente,
  campo: 'valorDividaErp' | 'valorPedidosPendente',
  valor: number,
) {
  // Rounding after each addition keeps binary fractions from piling up over many sales. A customer
  // with an empty list of limits is left as he is.
  for (const limite of ClienteLimiteCredito) limite[campo] = arredonda(limite[campo] + valor)
}

function ultimosPrecos(calendario: Calendario, vendas: Venda[]): Registro[] {
  const ultimos = new Map<string, Registro>()
  for (const { dia, cliente, itens } of vendas) {
    for (const { produto, quantidade, preco } of itens) {
      // A later sale overwrites an earlier one with the same customer and product, without a look
      // at the dates. The sales must therefore come in order of date for the last price to remain.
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
