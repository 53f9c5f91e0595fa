/** The small rules about one price list that the order, its screens and its checks share. */
import { Log } from '@/base/log/Log'
import { ValidaException } from '@/base/utils/ValidaException'
import { TipoFrete } from '@/dados/model/pedidos'
import type { ListaPrecoProduto as RegistroLista } from '@/dados/model/precos'
import { type ItemListaDe, ItemListaPrecoProduto } from './ItemListaPrecoProduto'
import { isDentroDaValidade, ListaPrecoProduto } from './ListaPrecoProduto'
import type { IdLista, ProdutoLista } from './produtoLista'

/** Each a `TipoFrete`; 0 or missing while none is chosen. */
export interface FretesPedido {
  tipoFrete?: number
  tipoFreteRedespacho?: number
}

const { PAGO, A_PAGAR } = TipoFrete
const SEM_TIPO = 0

/** The user is told of the first rule that is broken. */
const REGRAS_FRETE: [permissao: keyof RegistroLista, campo: keyof FretesPedido, tipo: number, recusa: string][] = [
  ['tipoFreteApagar', 'tipoFrete', A_PAGAR, 'não permite tipo de frete a pagar'],
  ['tipoFretePago', 'tipoFrete', PAGO, 'não permite tipo de frete pago'],
  ['tipoFreteRedespachoApagar', 'tipoFreteRedespacho', A_PAGAR, 'não permite tipo de frete de redespacho a pagar'],
  ['tipoFreteRedespachoPago', 'tipoFreteRedespacho', PAGO, 'não permite tipo de frete de redespacho pago'],
  ['tipoFreteRedespachoSemTipo', 'tipoFreteRedespacho', SEM_TIPO, 'obriga informar o tipo de frete de redespacho'],
  ['tipoFreteSemTipo', 'tipoFrete', SEM_TIPO, 'obriga informar o tipo de frete'],
]

export const ListaPreco = {
  /** Valid through the whole of its last day. Doesn't check `ativo`. */
  isDataListaPrecoValida: isDentroDaValidade,

  /** The customer's standard list; none when he has none, or when it is inactive or gone. */
  async carregaListaPadraoCliente(idListaPrecoCliente?: number): Promise<RegistroLista | undefined> {
    return idListaPrecoCliente ? (await ListaPrecoProduto.carrega(idListaPrecoCliente))[0] : undefined
  },

  /** False for an id that is 0 or missing. */
  containsListaPreco(listas: readonly IdLista[] | undefined, idListaPrecoProduto?: number): boolean {
    return !!idListaPrecoProduto && !!listas?.some((lista) => lista.idListaPrecoProduto === idListaPrecoProduto)
  },

  /** The active lists; none when they can't be read. */
  carregaListasPreco(): Promise<RegistroLista[]> {
    return ListaPrecoProduto.busca().catch((erro) => {
      Log.error(erro)
      return []
    })
  },

  /** The product's line in a list, with its limits of discount and surcharge. Never fails: see `buscaItensLista`. */
  async buscaItemLista(idListaPrecoProduto?: number, idProduto?: number): Promise<ReturnType<ItemListaDe>> {
    const item = { idListaPrecoProduto, idProduto }
    return (await ListaPreco.buscaItensLista([item]))(item)
  },

  /**
   * Reads the lines of any number of items in one statement; the result gives each one's line, if its list has one.
   * After a failed read every line is empty, and so sets no limit.
   */
  buscaItensLista(itens: readonly ProdutoLista[]): Promise<ItemListaDe> {
    return ItemListaPrecoProduto.buscaVarios(itens).catch((erro) => {
      Log.error(erro)
      return () => ({})
    })
  },

  /** Throws a `ValidaException` when the list refuses one of the order's freight types. Looks at no setting. */
  validaTipoFrete(pedido: FretesPedido, lista: RegistroLista): void {
    const recusa = recusaFrete(pedido, lista)
    if (recusa) throw new ValidaException(`Lista de preços ${recusa}`)
  },

  /** `validaTipoFrete` as a boolean, without throwing. */
  isAceitaFrete(pedido: FretesPedido, lista: RegistroLista): boolean {
    return !recusaFrete(pedido, lista)
  },
}

function recusaFrete(pedido: FretesPedido, lista: RegistroLista): string | undefined {
  return REGRAS_FRETE.find(([permissao, campo, tipo]) => !lista[permissao] && (pedido[campo] || SEM_TIPO) === tipo)?.[3]
}
