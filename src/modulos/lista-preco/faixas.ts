/** Which range a quantity falls in, and what the range costs on a given day. */
import { Data } from '@/base/utils/Data'
import { excede } from '@/base/utils/limites'
import type { FaixaListaPrecoProduto, ItemListaPrecoProduto } from '@/dados/model/precos'

export interface Preco {
  /** For one unit; 0 when the list has no price for the quantity. */
  preco: number
  isPromocional: boolean
  precoSugeridoVenda: number
}

type Promocao = Pick<ItemListaPrecoProduto, 'dataValidadePromocao' | 'precoSugeridoVenda'>

/** The first range whose upper bound (`faixa`) covers the quantity, if any. Without a quantity, the first range. */
export function escolheFaixa<F extends { faixa?: number }>(faixas: readonly F[], quantidade?: number): F | undefined {
  if (!quantidade) return faixas[0]
  return faixas.find(({ faixa }) => !excede(Number(quantidade), Number(faixa ?? 0)))
}

/** The promotional price while the promotion of `itemLista` lasts, else the normal one. */
export function montaPrecoFaixa(
  faixa: Pick<FaixaListaPrecoProduto, 'preco' | 'precoPromocional'> | undefined,
  itemLista: Promocao | undefined,
  hoje: Date,
): Preco {
  const promocional = isPromocaoVigente(itemLista, hoje) ? Number(faixa?.precoPromocional ?? 0) : 0
  return {
    preco: promocional || Number(faixa?.preco ?? 0),
    isPromocional: !!promocional,
    precoSugeridoVenda: Number(itemLista?.precoSugeridoVenda ?? 0),
  }
}

/** A promotion has no first day, and lasts through the whole of its last. */
function isPromocaoVigente(itemLista: Promocao | undefined, hoje: Date): boolean {
  const ultimoDia = itemLista?.dataValidadePromocao
  return !!ultimoDia && Data.isDataMaiorIgualDataAtual(ultimoDia, hoje)
}

/** A price that comes from no list. */
export function precoAvulso(preco?: number): Preco {
  return { preco: Number(preco ?? 0), isPromocional: false, precoSugeridoVenda: 0 }
}
