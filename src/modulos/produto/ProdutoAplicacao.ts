import { BaseDados } from '@/dados/db/BaseDados'
import type { ProdutoAplicacao as RegistroAplicacao } from '@/dados/model/produtos'

/** The text that tells what a product is for. */
export const ProdutoAplicacao = {
  carregar(idProduto: number): Promise<RegistroAplicacao | undefined> {
    return BaseDados.buscarPrimeiro('ProdutoAplicacao', { idProduto })
  },
}
