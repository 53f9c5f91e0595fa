/** Turns scanned labels into items of the order. */
import { Log } from '@/base/log/Log'
import { Loading } from '@/base/mensagem/Loading'
import { Mensagem } from '@/base/mensagem/Mensagem'
import { ValidaException } from '@/base/utils/ValidaException'
import { BaseDados } from '@/dados/db/BaseDados'
import { TIPO_TRANSACAO_VENDA } from '@/dados/model/pedidos'
import { ListaPrecoCliente } from '@/modulos/lista-preco/ListaPrecoCliente'
import { ItemPedido } from '../ItemPedido'
import type { ObjetoItem } from '../ObjetoItem'
import type { ObjetoPedido } from '../ObjetoPedido'
import { type ItemEscaneado, Scanner } from './Scanner'

/** Adds them in the order read. A label that can't become an item is skipped; one alert at the end lists those. */
export async function incluiEscaneados(pedido: ObjetoPedido, lidos: readonly ItemEscaneado[]): Promise<void> {
  const recusados: ItemEscaneado[] = []
  for (const lido of lidos) {
    Loading.exibeLoading(`Gerando Item... Produto: ${lido.idProduto}<br/><br/>`)
    const item = await geraItemScanner(pedido, lido).catch((erro) => {
      if (!(erro instanceof ValidaException)) Log.error(erro)
    })
    if (item) pedido.addItem(item)
    else recusados.push(lido)
  }
  Loading.apagaLoading()
  if (recusados.length) await executaValidacaoMensagem(recusados)
}

/** At the price agreed with the customer, else the product's own; it gets no price list. The save checks it. */
async function geraItemScanner(pedido: ObjetoPedido, lido: ItemEscaneado): Promise<ObjetoItem | undefined> {
  const { idProduto, idCombinacao, quantidade } = lido
  if (!idProduto || !idCombinacao || !quantidade) return undefined
  const [produto, combinacao, [faixa]] = await Promise.all([
    BaseDados.buscarPrimeiro('Produto', { idProduto }),
    BaseDados.buscarPrimeiro('Combinacao', { idProduto, idCombinacao }),
    ListaPrecoCliente.buscaFaixasVigentes(pedido.idCliente, [idProduto]),
  ])
  if (!produto || !combinacao) return undefined
  await Scanner.isQuantidadeGradeNaoInteira(produto.idGrade, quantidade)
  const preco = faixa ? faixa.preco : produto.preco
  return ItemPedido.criar(
    {
      tipoTransacao: pedido.tipoTransacao || TIPO_TRANSACAO_VENDA,
      idProduto,
      idCombinacao,
      produto,
      combinacao,
      quantidade,
      itensGrade: await Scanner.geraGradeItemScanner(produto, quantidade),
      valorUnitarioPadrao: preco,
      valorUnitario: preco,
    },
    pedido,
  )
}

function executaValidacaoMensagem(recusados: readonly ItemEscaneado[]): Promise<void> {
  const linhas = recusados.map(
    ({ idProduto, idCombinacao }) =>
      `<b>Produto: ${idProduto}${idCombinacao ? ` (Combinação ${idCombinacao})` : ''}</b>`,
  )
  return Mensagem.alerta(`Os seguintes produtos não puderam ser incluídos:<br/><br/>${linhas.join('<br/>')}`)
}
