import { ValidaException } from '@/base/utils/ValidaException'
import { PedidoPosicao, TIPO_TRANSACAO_VENDA } from '@/dados/model/pedidos'
import { Configuracoes } from '@/empresa/configuracoes/Configuracoes'
import { relogio } from '@/plataforma/relogio'
import { seisEntradas } from '../calculo/cascata'
import { colunasDe } from '../colunas'
import { inicializaDataEntrega } from '../dataEntrega'
import { ItemPedido } from '../ItemPedido'
import type { ObjetoPedido } from '../ObjetoPedido'
import { descartaTributos } from '../tributacao/tributosItem'

/** What ties a record to the stored order and to its positions in the ERP. */
const SEM_VINCULOS = { idPedido: undefined, idPosicaoPedido: undefined, idPosicaoBloqueio: undefined }

/** Fills an empty order object as a new pending sale with the sale items of `origem`, which isn't touched. */
export async function preparaCopia(copia: ObjetoPedido, origem: ObjetoPedido): Promise<void> {
  if (origem.itens.some((item) => item.carregadoPrecoPromocional)) {
    throw new ValidaException('Não é permitido a duplicação de itens carregados com preço promocional.')
  }
  const vendas = origem.itens.filter((item) => item.isTipoPedidoVenda())
  if (!vendas.length) throw new ValidaException('Pedido não possui um item com tipo de transação venda definido!')

  const dataEntrega = await inicializaDataEntrega()
  // Where items start without a date, one of the copy would seem typed and stay behind when the order moves.
  const isItemSemData = await Configuracoes.isDataEntregaItemDigitada()
  Object.assign(copia, colunasDe('Pedido', origem), {
    ...SEM_VINCULOS,
    idPedidoBlv: undefined,
    idPedidoErp: undefined,
    posicao: PedidoPosicao.PENDENTE,
    dataInclusao: relogio.agora(),
    tipoTransacao: TIPO_TRANSACAO_VENDA,
    enviaEmail: false,
    dataEntrega,
    dataEntregaPadrao: dataEntrega,
    // `colunasDe` misses these three where the dictionary has no column for them.
    idRepresentante: origem.idRepresentante,
    ordemCompra: origem.ordemCompra,
    segundoDescontoCumulativo: origem.segundoDescontoCumulativo,
    cliente: origem.cliente,
    listasPreco: origem.listasPreco,
    emMemoria: origem.emMemoria,
    listaDescontoAcrescimo: seisEntradas(origem.listaDescontoAcrescimo),
    listaCondicaoPagamento: seisEntradas(origem.listaCondicaoPagamento),
  } satisfies Partial<ObjetoPedido>)
  for (const venda of vendas) {
    const item = copia.addItem(ItemPedido.carregar(venda, copia))
    Object.assign(item, SEM_VINCULOS, { dataEntrega: isItemSemData ? undefined : venda.dataEntrega && dataEntrega })
    if (item.possuiDadosTributacao) descartaTributos(item)
  }
}
