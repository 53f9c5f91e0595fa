/** The documents that the company prints: an order and the price lists of a customer's product mix. */
import type { Casa } from './casa'
import { criaPdf, type Linha } from './pdf'
import { lista, type Recebido } from './registro'

const DIREITA = 545

/** Takes an order as a phone sends it, or as the company keeps it. */
export function pdfPedido({ empresa }: Casa, pedido: Recebido, numero: string): Uint8Array {
  const cliente = empresa.busca('Cliente', { idCliente: Number(pedido.idCliente) })
  const itens = lista(pedido.itens ?? pedido.ItemPedido)
  return criaPdf(`Pedido ${numero}`, [
    texto(empresa.nome, 16, true),
    texto(`Pedido ${numero}`, 13, true),
    texto(`Cliente: ${cliente?.razaoSocial ?? 'ainda não sincronizado'}`),
    texto(`CNPJ/CPF: ${cliente?.cnpjCpf ?? ''}`),
    texto(`Entrega: ${dia(pedido.dataEntrega)}`),
    texto(''),
    item(['Produto', 'Quantidade', 'Unitário', 'Total'], true),
    ...itens.map((linha) => {
      const produto = empresa.busca('Produto', { idProduto: Number(linha.idProduto) })
      return item([
        `${linha.idProduto} ${produto?.descricao ?? ''}`,
        numeros(linha.quantidade, 0),
        numeros(linha.valorUnitario),
        numeros(linha.valor),
      ])
    }),
    item(['Total', '', '', numeros(pedido.valorTotal)], true),
  ])
}

export function pdfMix({ empresa }: Casa, listas: number[]): Uint8Array {
  const linhas: Linha[] = [texto(empresa.nome, 16, true), texto('Mix de Produtos', 13, true)]
  for (const idListaPrecoProduto of listas) {
    const listaPreco = empresa.busca('ListaPrecoProduto', { idListaPrecoProduto })
    linhas.push(texto(''), texto(String(listaPreco?.descricao ?? idListaPrecoProduto), 12, true))
    linhas.push(item(['Produto', 'Preço'], true))
    for (const faixa of empresa.linhas('FaixaListaPrecoProduto')) {
      if (faixa.idListaPrecoProduto !== idListaPrecoProduto || faixa.sequencia !== 1) continue
      const { idProduto, preco } = faixa
      linhas.push(item([`${idProduto} ${empresa.busca('Produto', { idProduto })?.descricao}`, numeros(preco)]))
    }
  }
  return criaPdf('Mix de Produtos', linhas)
}

function texto(texto: string, tamanho?: number, negrito?: boolean): Linha {
  return { celulas: [{ texto, x: 50 }], tamanho, negrito }
}

function item([descricao, ...valores]: string[], negrito?: boolean): Linha {
  return {
    celulas: [
      { texto: descricao.slice(0, 55), x: 50 },
      ...valores.map((texto, i) => ({ texto, x: DIREITA - (valores.length - 1 - i) * 75, direita: true })),
    ],
    negrito,
  }
}

function numeros(valor: unknown, casas = 2): string {
  return Number(valor ?? 0).toLocaleString('pt-BR', { minimumFractionDigits: casas, maximumFractionDigits: 3 })
}

const dia = (valor: unknown) => (valor ? new Date(String(valor)).toLocaleDateString('pt-BR') : '')
