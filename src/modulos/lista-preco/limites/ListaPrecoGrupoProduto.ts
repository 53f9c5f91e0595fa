/** How much discount or surcharge a list allows on a product group, by the quantity of the whole group. */
import { agrupa } from '@/base/utils/agrupa'
import { equivale, excede } from '@/base/utils/limites'
import { ValidaException } from '@/base/utils/ValidaException'
import { buscaVarios } from '@/dados/db/buscaVarios'
import type { FaixaListaPrecoGrupoProduto } from '@/dados/model/precos'
import { escolheFaixa } from '../faixas'

export interface ItemGrupo {
  /** Taken from `produto` where it is missing. */
  idGrupoProduto?: number
  produto?: { idGrupoProduto?: number }
  idListaPrecoProduto?: number
  quantidade?: number
  percentualDesconto?: number | ''
  percentualAcrescimo?: number | ''
  /** Key of the product browser's row that the item was made from. */
  indice?: number | string
}

const ACRESCIMO_ACIMA =
  'Acréscimo maior que o máximo permitido na lista de preço do grupo de produto! Favor ajustar o item.'
const DESCONTO_ACIMA =
  'Desconto maior que o máximo permitido na lista de preço do grupo de produto! Favor ajustar o item.'
const NAO_PERMITIDO =
  'Não é permitido desconto/acréscimo nessa lista de preço do grupo de produto! Favor ajustar o item.'

export const ListaPrecoGrupoProduto = {
  /**
   * Fails with a `ValidaException` for the first item that breaks its group's limit; one statement for all items. The
   * limit comes from the group's total quantity in `itens`, in the list of the group's first item.
   */
  async executaValidacaoPercentualDescontoItemFaixaPrecoGrupoProduto(itens: readonly ItemGrupo[]): Promise<void> {
    for (const item of itens) item.idGrupoProduto ||= item.produto?.idGrupoProduto
    const faixas = await buscaVarios('FaixaListaPrecoGrupoProduto', {
      idListaPreco: itens.map((item) => item.idListaPrecoProduto),
      idGrupoProduto: itens.map((item) => item.idGrupoProduto),
    })
    const limites = limitesPorGrupo(itens, faixas)
    for (const item of itens) {
      const recusa = recusaPercentual(item, limites.get(item.idGrupoProduto))
      if (recusa) throw new ValidaException(recusa, item.indice)
    }
  },
}

function limitesPorGrupo(
  itens: readonly ItemGrupo[],
  faixas: FaixaListaPrecoGrupoProduto[],
): Map<number | undefined, number> {
  const limites = new Map<number | undefined, number>()
  for (const [idGrupo, doGrupo] of agrupa(itens, (item) => item.idGrupoProduto)) {
    const idLista = doGrupo[0]?.idListaPrecoProduto
    const total = doGrupo.reduce((soma, item) => soma + Number(item.quantidade ?? 0), 0)
    const daLista = faixas.filter((faixa) => faixa.idGrupoProduto === idGrupo && faixa.idListaPreco === idLista)
    const limite = escolheFaixa(daLista, total)?.percentualAcrescimoDesconto
    if (limite !== undefined) limites.set(idGrupo, Number(limite))
  }
  return limites
}

/**
 * A limit above 0 caps only the surcharge, one below 0 only the discount, and 0 allows neither. A discount below 0 is
 * the surcharge that list and payment term dictate, which nobody typed.
 */
function recusaPercentual(item: ItemGrupo, limite?: number): string | undefined {
  const desconto = Number(item.percentualDesconto ?? 0)
  const acrescimo = Number(item.percentualAcrescimo ?? 0)
  if (limite === undefined) return undefined
  if (limite > 0) return excede(acrescimo, limite) ? ACRESCIMO_ACIMA : undefined
  if (limite < 0) return excede(desconto, -limite) ? DESCONTO_ACIMA : undefined
  return excede(desconto, 0) || !equivale(acrescimo, 0) ? NAO_PERMITIDO : undefined
}
