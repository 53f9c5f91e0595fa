/** What a product costs in a list. A failed read throws: treated as "no price", it would sell at `Produto.preco`. */
import { filtros } from '@/base/filtros/filtros'
import { Log } from '@/base/log/Log'
import { agrupa } from '@/base/utils/agrupa'
import { buscaVarios } from '@/dados/db/buscaVarios'
import { relogio } from '@/plataforma/relogio'
import type { FaixaPreco } from '../FaixaListaPrecoProduto'
import { escolheFaixa, montaPrecoFaixa, type Preco, precoAvulso } from '../faixas'
import { type FaixaLista, ListaPrecoVisaoDinamica } from '../ListaPrecoVisaoDinamica'
import type { IdLista, ProdutoLista } from '../produtoLista'
import { faixasGuardadas } from './faixasGuardadas'
import { type ItemPromocao, promocoesMudadas } from './promocoesMudadas'

export interface ProdutoQuantidade extends ProdutoLista {
  quantidade?: number
}

/** A list on offer for a product: its id, and its name with the price. */
export interface OpcaoLista {
  chave: number
  valor: string
}

interface ProdutoOpcoes {
  idProduto?: number
  casasDecimaisPreco?: number
}

export const precosLista = {
  /** The price of the quantity's range, the promotional one while it lasts; 0 when no range applies. */
  async buscaPreco(idListaPrecoProduto?: number, idProduto?: number, quantidade?: number): Promise<Preco> {
    const [preco] = await precosLista.buscaPrecos([{ idListaPrecoProduto, idProduto, quantidade }])
    return preco as Preco
  },

  /** `buscaPreco` for any number of items, in their order and in two statements at most. */
  async buscaPrecos(itens: readonly ProdutoQuantidade[]): Promise<Preco[]> {
    const perguntas = itens.map(perguntaDe)
    const faixasDe = await faixasGuardadas.busca(perguntas)
    const hoje = relogio.agora()
    return perguntas.map((item) => {
      const faixa = escolheFaixa(faixasDe(item), item.quantidade)
      return montaPrecoFaixa(faixa, faixa?.itemListaPreco, hoje)
    })
  },

  /**
   * The range that prices the quantity, from the cache. A check that runs during a download must see the new ranges, so
   * it uses `FaixaListaPrecoProduto.buscaVarios` instead.
   */
  async buscaFaixaPrecoProduto(
    idListaPrecoProduto?: number,
    idProduto?: number,
    quantidade?: number,
  ): Promise<FaixaPreco | undefined> {
    const item = { idListaPrecoProduto, idProduto }
    return escolheFaixa((await faixasGuardadas.busca([item]))(item), quantidade)
  },

  /**
   * The price to sell at: `preco`, from `buscaPreco`, or the product's own when that is 0. An item without a list stays
   * at 0 when the representative has lists of his own.
   */
  async getPrecoItem(
    item: ProdutoLista,
    preco: Preco | undefined,
    isPossuiListasRepresentante: boolean,
  ): Promise<Preco> {
    const [precoItem] = await precosLista.getPrecosItens([item], [preco], isPossuiListasRepresentante)
    return precoItem as Preco
  },

  /** `getPrecoItem` for any number of items, given what `buscaPrecos` found, in one statement at most. */
  async getPrecosItens(
    itens: readonly ProdutoLista[],
    precos: readonly (Preco | undefined)[],
    isPossuiListasRepresentante: boolean,
  ): Promise<Preco[]> {
    const isSemPreco = (item: ProdutoLista) => isPossuiListasRepresentante && !item.idListaPrecoProduto
    const proprios = await buscaPrecosProprios(itens.filter((item, i) => !precos[i]?.preco && !isSemPreco(item)))
    return itens.map((item, i) => {
      const preco = precos[i]
      return preco?.preco ? preco : precoAvulso(isSemPreco(item) ? 0 : proprios.get(item.idProduto))
    })
  },

  /** Whether the quantity now has a promotional price other than the one given. */
  checaAlteracaoPrecoPromocional(
    idListaPrecoProduto: number | undefined,
    idProduto: number | undefined,
    quantidade: number | undefined,
    valorUnitarioPadrao: number | undefined,
  ): Promise<boolean> {
    return precosLista.verificaAlteracaoPrecosPromocionais([
      { idListaPrecoProduto, idProduto, quantidade, valorUnitarioPadrao, carregadoPrecoPromocional: true },
    ])
  },

  /**
   * Whether the promotional price of any of an order's items has changed; an ended promotion doesn't count. False after
   * a failed read: the order opens all the same, and its upload checks again.
   */
  async verificaAlteracaoPrecosPromocionais(itens: readonly ItemPromocao[]): Promise<boolean> {
    try {
      const faixasDe = await faixasGuardadas.busca(itens.filter((item) => item.carregadoPrecoPromocional))
      return promocoesMudadas(itens, faixasDe, relogio.agora()).length > 0
    } catch (erro) {
      Log.error(erro)
      return false
    }
  },

  /**
   * The options of a product's list field: each of `listas` (of all lists when there are none) that prices the product,
   * with the price of its first range: "Varejo (R$ 5,90)". Empty after a failed read.
   */
  async montaLista(listas: readonly IdLista[] | undefined, produto: ProdutoOpcoes): Promise<OpcaoLista[]> {
    const [opcoes = []] = await precosLista.montaListas(listas, [produto]).catch((erro) => {
      Log.error(erro)
      return []
    })
    return opcoes
  },

  /**
   * `montaLista` for any number of products, in their order and in one statement; this one throws if the read fails.
   */
  async montaListas(
    listas: readonly IdLista[] | undefined,
    produtos: readonly ProdutoOpcoes[],
  ): Promise<OpcaoLista[][]> {
    const faixas = await ListaPrecoVisaoDinamica.buscaVarios(listas, produtos)
    const porProduto = agrupa<FaixaLista, number | undefined>(faixas, (faixa) => faixa.idProduto)
    const hoje = relogio.agora()
    return produtos.map((produto) => montaOpcoes(porProduto.get(produto.idProduto) ?? [], produto, hoje))
  },
}

/** A copy of the fields that decide an item's price: the user may change the item while its ranges are read. */
export function perguntaDe({ idListaPrecoProduto, idProduto, quantidade }: ProdutoQuantidade): ProdutoQuantidade {
  return { idListaPrecoProduto, idProduto, quantidade }
}

/** The products' own prices by product id; a product that is gone has none. */
export async function buscaPrecosProprios(
  itens: readonly ProdutoLista[],
): Promise<Map<number | undefined, number | undefined>> {
  const produtos = await buscaVarios('Produto', { idProduto: itens.map((item) => item.idProduto) })
  return new Map(produtos.map(({ idProduto, preco }) => [idProduto, preco]))
}

function montaOpcoes(faixas: FaixaLista[], { casasDecimaisPreco }: ProdutoOpcoes, hoje: Date): OpcaoLista[] {
  const opcoes = new Map<number, OpcaoLista>()
  for (const faixa of faixas) {
    const chave = faixa.idListaPrecoProduto
    if (faixa.preco === 0 || opcoes.has(chave)) continue
    const { preco } = montaPrecoFaixa(faixa, faixa.itemListaPrecoProduto, hoje)
    const valor = `${faixa.listaPrecoProduto.descricao ?? ''} (${filtros.valorUnitario(preco, casasDecimaisPreco)})`
    opcoes.set(chave, { chave, valor })
  }
  return [...opcoes.values()]
}
