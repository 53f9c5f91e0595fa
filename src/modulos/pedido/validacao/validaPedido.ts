/** Whether an order may be written or sent. The checks that need no database read come first. */
import { filtros } from '@/base/filtros/filtros'
import { ficaAbaixo } from '@/base/utils/limites'
import { Parse } from '@/base/utils/Parse'
import { protegeTexto } from '@/base/utils/textoSimples'
import { ValidaException } from '@/base/utils/ValidaException'
import { ModelFactory } from '@/dados/db/ModelFactory'
import { ClienteSituacao } from '@/dados/model/clientes'
import { Configuracoes } from '@/empresa/configuracoes/Configuracoes'
import { ControleFlex } from '@/modulos/controle-flex/ControleFlex'
import { ListaPrecoCliente } from '@/modulos/lista-preco/ListaPrecoCliente'
import { ListaPrecoRepresentanteValidacao } from '@/modulos/lista-preco/ListaPrecoRepresentante'
import { numero } from '../calculo/numeros'
import { ClienteBloqueado } from '../consultas/ClienteBloqueado'
import type { ObjetoItem } from '../ObjetoItem'
import type { ObjetoPedido } from '../ObjetoPedido'
import { getDescricaoTipoTransacao } from '../transacoes'
import { descricaoProduto, isOrdemCompraInvalida, validaCamposItem } from './camposItem'
import {
  SEM_LISTAS,
  validaCondicaoPagamento,
  validaDataEntrega,
  validaEspecieSaida,
  validaPercentuais,
} from './validaCapa'
import { validaItens } from './validaItens'

/** The fields that the user can fill in. `PedidoModel` requires them too, of any order that is written: change both. */
const OBRIGATORIOS: [valor: (pedido: ObjetoPedido) => unknown, recusa: string][] = [
  [({ itens }) => itens.length, 'É necessário selecionar ao menos um item!'],
  [({ tipoPedido }) => tipoPedido, 'É necessário selecionar o tipo de pedido!'],
  [({ dataEntrega }) => dataEntrega, 'É necessário selecionar a data de entrega!'],
  [({ idTransportador }) => idTransportador, 'É necessário selecionar o transportador!'],
  [({ cliente }) => cliente.idCliente, 'É necessário selecionar um cliente!'],
  [({ valorTotal }) => valorTotal, 'O valor total do pedido não pode ser zerado!'],
]

export async function validaPedido(pedido: ObjetoPedido): Promise<void> {
  validaCampos(pedido)
  pedido.itens.forEach(validaCamposItem)
  await validaCondicaoPagamento(pedido)
  if (pedido.cliente.situacao === ClienteSituacao.INATIVO.key) {
    throw new ValidaException('Não é possível realizar uma venda para um cliente inativo!')
  }
  validaDataEntrega(pedido)

  await validaItens(pedido.itens)
  await validaItensNoPedido(pedido)
  await validaSaldoFlexivel(pedido)
  await validaValorMinimo(pedido)
  await validaMinimosCondicao(pedido)
  if (await ClienteBloqueado.verificaBloqueio(pedido.idCliente)) {
    throw new ValidaException(ClienteBloqueado.getMensagemBloqueio())
  }
  await validaEspecieSaida(pedido)
}

function validaCampos(pedido: ObjetoPedido): void {
  // First, since a header of 100 % also leaves no total.
  if (pedido.itens.length) validaPercentuais(pedido)
  const [, recusa] = OBRIGATORIOS.find(([valor]) => !valor(pedido)) ?? []
  if (recusa) throw new ValidaException(recusa)
  if (isOrdemCompraInvalida(pedido.ordemCompra)) {
    throw new ValidaException('A ordem de compra não pode conter caractéres especiais')
  }
}

/** Each item's list and transaction type against those that the order allows. */
async function validaItensNoPedido(pedido: ObjetoPedido): Promise<void> {
  const [isRestrito, isAcordado, lidas] = await Promise.all([
    ListaPrecoRepresentanteValidacao.isUtilizaListaPrecoRepresentante(pedido.idRepresentante),
    ListaPrecoCliente.preparaItemAcordado(pedido),
    Configuracoes.busca(
      'isBloqueiaAlteracaoListaPrecoItens',
      'isTipoTransacaoUnicaPedido',
      'isUtilizaListaPrecoCliente',
    ),
  ])
  for (const item of pedido.itens) {
    if (!isAcordado(item)) {
      if (isRestrito) validaListaPrecoRepresentante(item, pedido)
      // Priced by customer, an item needs no list, and the header may have none that it could match.
      const isSemLista = lidas.isUtilizaListaPrecoCliente && !(item.idListaPrecoProduto && pedido.idListaPrecoProduto)
      if (lidas.isBloqueiaAlteracaoListaPrecoItens && !isSemLista) validaListaPrecoCapaPedido(item, pedido)
    }
    if (lidas.isTipoTransacaoUnicaPedido) validaTipoTransacaoPedido(item, pedido)
  }
}

function validaListaPrecoRepresentante(item: ObjetoItem, { listasPreco = [] }: ObjetoPedido): void {
  if (ListaPrecoRepresentanteValidacao.isListaPrecoValida(listasPreco, item.idListaPrecoProduto)) return
  if (!listasPreco.length) throw new ValidaException(SEM_LISTAS)
  const validas = listasPreco.map(
    (lista) => `${lista.idListaPrecoProduto} - ${protegeTexto(lista.descricao ?? '')}<br>`,
  )
  throw new ValidaException(`${listaInvalida(item)}Listas Válidas: <br>${validas.join('')}`)
}

function validaListaPrecoCapaPedido(item: ObjetoItem, { idListaPrecoProduto }: ObjetoPedido): void {
  if ((item.idListaPrecoProduto || 0) === (idListaPrecoProduto || 0)) return
  if (!idListaPrecoProduto) throw new ValidaException('É necessário informar uma lista de preço no pedido!')
  throw new ValidaException(`${listaInvalida(item)}Deve ser igual à lista do Pedido.`)
}

function listaInvalida({ sequencia, idProduto }: ObjetoItem): string {
  return `Lista de preço do item ${sequencia}<br> Produto ( ${idProduto} ) não é uma lista válida! <br>`
}

function validaTipoTransacaoPedido(item: ObjetoItem, { tipoTransacao }: ObjetoPedido): void {
  if (item.tipoTransacao === tipoTransacao) return
  throw new ValidaException(
    `Tipo de transação inválida para o item ${item.sequencia} - ${descricaoProduto(item)} ` +
      `(${item.getDescricaoTipoTransacao()}).<br><br>Deve ser igual à do pedido (${getDescricaoTipoTransacao(tipoTransacao)})!`,
  )
}

async function validaSaldoFlexivel(pedido: ObjetoPedido): Promise<void> {
  if (!(await Configuracoes.isUtilizaSaldoFlexBloqueio())) return
  if (await ControleFlex.buscaExcesso(pedido)) {
    throw new ValidaException('Saldo flexível ultrapassa o limite permitido!')
  }
}

/** Only sale items count towards the minimum; an order without any isn't checked. */
async function validaValorMinimo(pedido: ObjetoPedido): Promise<void> {
  const lidas = await Configuracoes.busca('isValidaValorMinimoPedido', 'getValorMinimoPedido')
  if (!lidas.isValidaValorMinimoPedido || !pedido.itens.some((item) => item.isTipoPedidoVenda())) return
  const minimo = Parse.Float(lidas.getValorMinimoPedido)
  const venda = numero(pedido.valorTransacaoVenda)
  if (minimo && ficaAbaixo(venda, minimo)) {
    throw new ValidaException(
      `Valor do pedido ${filtros.money(venda)} inferior ao valor mínimo ${filtros.money(minimo)} !`,
    )
  }
}

/** The company's minimum holds for each instalment, the term's own for the whole order. */
async function validaMinimosCondicao({ idCondicaoPagamento, valorTotal = 0 }: ObjetoPedido): Promise<void> {
  const lidas = await Configuracoes.busca(
    'isValidaValorParcelaMinima',
    'getValorMinimoParcela',
    'isValidaValorMinimoPedidoVencimento',
  )
  const parcelaMinima = lidas.isValidaValorParcelaMinima && lidas.getValorMinimoParcela
  if (!parcelaMinima && !lidas.isValidaValorMinimoPedidoVencimento) return
  const condicao = ModelFactory.create('CondicaoPagamento')
  await condicao.carregar({ idCondicaoPagamento })
  const { quantidadeVencimentos, valorMinimoParcela } = condicao
  if (parcelaMinima && quantidadeVencimentos && ficaAbaixo(valorTotal / quantidadeVencimentos, parcelaMinima)) {
    throw new ValidaException('Valor de parcela inferior ao valor mínimo')
  }
  if (lidas.isValidaValorMinimoPedidoVencimento && valorMinimoParcela && ficaAbaixo(valorTotal, valorMinimoParcela)) {
    throw new ValidaException('Valor total do pedido inferior ao valor mínimo da condição de pagamento')
  }
}
