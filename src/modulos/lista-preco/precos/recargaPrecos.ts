/** Gives order items the price of their list again, or the one agreed with the customer. */
import { agrupa } from '@/base/utils/agrupa'
import { emOrdem } from '@/dados/model/ModeloDe'
import { type ItemListaPrecoProduto, StatusListaPrecoProduto } from '@/dados/model/precos'
import { Configuracoes } from '@/empresa/configuracoes/Configuracoes'
import { type Preco, precoAvulso } from '../faixas'
import { ListaPrecoCliente } from '../ListaPrecoCliente'
import { isDentroDaValidade } from '../ListaPrecoProduto'
import { ListaPrecoValorFixo } from '../limites/ListaPrecoValorFixo'
import { chaveDe } from '../produtoLista'
import { faixasGuardadas } from './faixasGuardadas'
import { buscaPrecosProprios, type ProdutoQuantidade, perguntaDe, precosLista } from './precosLista'

export interface ItemPreco extends ProdutoQuantidade {
  /** May have been typed. */
  valorUnitario?: number
  /** What the item was last priced with. */
  valorUnitarioPadrao?: number
  /** The `valorUnitario` that was taken over from a former sale; unknown once the item is stored. */
  precoHistorico?: number
  /** Of a stored item. */
  idPedido?: number
  carregadoPrecoPromocional?: boolean
  idCombinacao?: number
  /** Of an item in boxes. */
  idGradeFechada?: number
  calculaValorTotal(): void
}

interface PedidoPreco {
  idCliente?: number
  /** Also those that keep their price: boxes are priced together. */
  itens?: readonly ItemPreco[]
}

export const recargaPrecos = {
  /**
   * Reprices and recalculates the item after its quantity or list has changed; the caller updates the order's totals. A
   * typed price stays unless the list's price has changed or is promotional.
   *
   * The item is left alone if a read fails (this throws), or if its quantity, list or customer changes during the read:
   * call again after each change. `isPossuiListasRepresentante` is the answer of `isUtilizaListaPrecoRepresentante`.
   */
  carregaValorListaItem(item: ItemPreco, pedido: PedidoPreco, isPossuiListasRepresentante: boolean): Promise<void> {
    return recargaPrecos.carregaValorListaItens([item], pedido, isPossuiListasRepresentante)
  },

  /**
   * The same for any number of items, in a few statements. After a failed read none of them has changed.
   *
   * An item that was priced by a list's line keeps using it after the line has expired or gone inactive. An item at its
   * product's own price ignores such a line.
   */
  carregaValorListaItens(
    itens: readonly ItemPreco[],
    pedido: PedidoPreco,
    isPossuiListasRepresentante: boolean,
  ): Promise<void> {
    return carrega(itens, pedido, isPossuiListasRepresentante, async (encerrados) => {
      const proprios = await buscaPrecosProprios(encerrados)
      return encerrados.filter((item) => item.valorUnitarioPadrao === proprios.get(item.idProduto))
    })
  },

  /**
   * The same for items that were just given another list: an expired or inactive line prices none of them, and a list
   * whose prices are fixed replaces a typed one too.
   */
  async carregaValorNovaLista(
    itens: readonly ItemPreco[],
    pedido: PedidoPreco,
    isPossuiListasRepresentante: boolean,
  ): Promise<void> {
    const isPrecoFixo = await buscaPrecosFixos(itens)
    return carrega(itens, pedido, isPossuiListasRepresentante, async (encerrados) => encerrados, isPrecoFixo)
  },
}

/** Picks, from the items whose line is expired or inactive, those to price as if the list lacked their product. */
type ForaDaLista = (encerrados: ItemPreco[]) => Promise<ItemPreco[]>
/** Whether the item must cost what this list asks, whatever was typed. */
type PrecoFixo = (item: ItemPreco, idListaPrecoProduto?: number) => boolean

async function carrega(
  itens: readonly ItemPreco[],
  pedido: PedidoPreco,
  isPossuiListasRepresentante: boolean,
  foraDaLista: ForaDaLista,
  isPrecoFixo: PrecoFixo = () => false,
): Promise<void> {
  if (await Configuracoes.isUtilizaListaPrecoCliente()) await carregaPrecoListaPrecoCliente([...itens], pedido)
  else await carregaPrecoLista(itens, pedido, isPossuiListasRepresentante, foraDaLista, isPrecoFixo)
}

/** A former sale's price stays. After a save only the company's setting tells whether an item may have one. */
async function buscaPrecosFixos(itens: readonly ItemPreco[]): Promise<PrecoFixo> {
  const lidas = await Configuracoes.busca('isUtilizaListaPromocionalValorFixo', 'isInicializaPrecoListaItemHistorico')
  if (!lidas.isUtilizaListaPromocionalValorFixo) return () => false
  const fixas = await ListaPrecoValorFixo.buscaListasPromocionais(itens)
  const isPrecoHistorico = ({ precoHistorico, valorUnitario, idPedido }: ItemPreco) =>
    precoHistorico === undefined
      ? !!idPedido && !lidas.isInicializaPrecoListaItemHistorico
      : precoHistorico === valorUnitario
  return (item, idListaPrecoProduto) => fixas.has(idListaPrecoProduto) && !isPrecoHistorico(item)
}

async function carregaPrecoLista(
  itens: readonly ItemPreco[],
  pedido: PedidoPreco,
  isPossuiListasRepresentante: boolean,
  foraDaLista: ForaDaLista,
  isPrecoFixo: PrecoFixo,
): Promise<void> {
  const perguntas = itens.map((item) => ({ item, ...perguntaDe(item) }))
  const comCaixas = somaCaixas(itens, pedido.itens ?? itens)
  const faixasDe = await faixasGuardadas.busca(perguntas)
  const encerrados = perguntas.filter((pergunta) => isEncerrada(faixasDe(pergunta)[0]?.itemListaPreco))
  const fora = new Set(await foraDaLista(encerrados.map(({ item }) => item)))
  const lidos = await precosLista.buscaPrecos(comCaixas)
  const daLista = perguntas.map(({ item }, i) => (fora.has(item) ? precoAvulso(0) : lidos[i]))
  const precos = await precosLista.getPrecosItens(perguntas, daLista, isPossuiListasRepresentante)
  for (const [i, { item, ...pergunta }] of perguntas.entries()) {
    if (chaveDe(item) !== chaveDe(pergunta) || item.quantidade !== pergunta.quantidade) continue
    const { preco, isPromocional } = precos[i] as Preco
    item.carregadoPrecoPromocional = isPromocional
    const precoAtual = fora.has(item) ? preco : daLista[i]?.preco
    const isDaLista = isPromocional || isPrecoFixo(item, pergunta.idListaPrecoProduto)
    if (isDaLista || precoAtual !== item.valorUnitarioPadrao) definePreco(item, preco)
    item.calculaValorTotal()
  }
}

/** The product browser prices a product's boxes by their whole quantity, and makes an item of each kind. */
function somaCaixas(itens: readonly ItemPreco[], doPedido: readonly ItemPreco[]): ProdutoQuantidade[] {
  const caixas = doPedido.filter((item) => item.idGradeFechada)
  const chave = (item: ItemPreco) => `${chaveDe(item)}-${item.idCombinacao || 0}`
  return itens.map((item) => {
    if (!item.idGradeFechada) return perguntaDe(item)
    const juntas = caixas.filter((outra) => chave(outra) === chave(item))
    return {
      ...perguntaDe(item),
      quantidade: juntas.reduce((soma, { quantidade }) => soma + Number(quantidade ?? 0), 0),
    }
  })
}

function isEncerrada(linha: Partial<ItemListaPrecoProduto> | undefined): boolean {
  return !!linha && (Number(linha.ativo) !== StatusListaPrecoProduto.ATIVO || !isDentroDaValidade(linha))
}

/** The customer's first range counts, whatever the quantity. */
async function carregaPrecoListaPrecoCliente(itens: ItemPreco[], pedido: PedidoPreco): Promise<void> {
  const { idCliente } = pedido
  const idProduto = itens.map((item) => item.idProduto)
  const faixas = await ListaPrecoCliente.buscaFaixas(idCliente, idProduto)
  const acordadas = agrupa(emOrdem(faixas, 'sequencia'), (faixa): number | undefined => faixa.idProduto)
  const isVendeForaLista = await Configuracoes.isUtilizaListaPrecoClienteCarregaProdutosForaLista()
  const proprios = await buscaPrecosProprios(itens.filter((item) => isVendeForaLista && !acordadas.has(item.idProduto)))
  if (pedido.idCliente !== idCliente) return
  for (const item of itens) {
    const preco = Number(acordadas.get(item.idProduto)?.[0]?.preco ?? proprios.get(item.idProduto) ?? 0)
    // The upload would hold the customer's price against the promotion of a list.
    item.carregadoPrecoPromocional = false
    if (preco !== item.valorUnitarioPadrao) definePreco(item, preco)
    item.calculaValorTotal()
  }
}

function definePreco(item: ItemPreco, preco: number): void {
  item.valorUnitario = preco
  item.valorUnitarioPadrao = preco
}
