/** A product of round figures for the item screens, on top of `iniciaVendas`. */

import { LISTA } from '@servidor/empresa/geracao/precos'
import { BaseDados } from '@/dados/db/BaseDados'
import { ListaPrecoPedido } from '@/modulos/lista-preco/ListaPrecoPedido'

export const CAMISETA = 9001
/** The same in the sizes 1 to 3 of grid 90, of which the first is blocked. */
export const COM_GRADE = 9002

/**
 * Both weigh 0.5, cost 50 and have an own price of 120, the active combinations 0 and 7, and the inactive 8. The standard
 * list sells them at 100 up to 10 pieces and at 80 above; the wholesale list at 70.
 */
export async function criaCamisetas(): Promise<void> {
  const figuras = { preco: 120, custoMercadoria: 50, pesoLiquido: 0.5, percentualIpi: 10, tipoTributacaoIpi: 1 }
  for (const sequencia of [1, 2, 3])
    await BaseDados.gravar('GradeItem', { idgrade: 90, sequencia, codigo: `T${sequencia}` })
  for (const idProduto of [CAMISETA, COM_GRADE]) {
    const grade = idProduto === COM_GRADE && { idGrade: 90, gradeInicial: 1, gradeFinal: 3 }
    const nome = { descricao: 'Camiseta <b>', idGrupoProduto: 1, inativo: 0 }
    await BaseDados.gravar('Produto', { idProduto, ...nome, ...figuras, ...grade })
    for (const idCombinacao of [0, 7, 8]) {
      await BaseDados.gravar('Combinacao', { idProduto, idCombinacao, descricao: 'Azul', ativo: idCombinacao !== 8 })
    }
    const faixas = [
      { idListaPrecoProduto: LISTA.PADRAO, sequencia: 1, faixa: 10, preco: 100 },
      { idListaPrecoProduto: LISTA.PADRAO, sequencia: 2, faixa: 999, preco: 80 },
      { idListaPrecoProduto: LISTA.ATACADO, sequencia: 1, faixa: 999, preco: 70 },
    ]
    for (const faixa of faixas) {
      const { idListaPrecoProduto } = faixa
      await BaseDados.gravarOuRegravar('ItemListaPrecoProduto', { idListaPrecoProduto, idProduto, ativo: 1 })
      await BaseDados.gravar('FaixaListaPrecoProduto', { ...faixa, idProduto })
    }
  }
  await BaseDados.gravar('BloqueioVendaGrade', { idProduto: COM_GRADE, ocorrencia: 1 })
  ListaPrecoPedido.clearCache()
}
