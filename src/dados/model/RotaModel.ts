/*
 * Keeps a route and its customer rows together: a save deletes the stored rows and writes the ones
 * in `itens`, and a load replaces `itens` with the stored rows. Saving a stored route whose list
 * was not loaded therefore empties it.
 */
import { aguardaTodos } from '@/base/utils/aguardaTodos'
import { BaseDados } from '@/dados/db/BaseDados'
import type { Conexao } from '@/dados/db/Conexao'
import type { Rota, RotaItem } from './atividades'
import { criaFilho, excluiFilhos, ModeloDe } from './ModeloDe'

/** A visit route with its customers. */
export class RotaModel extends ModeloDe<Rota>() {
  itens: Partial<RotaItem>[] = []

  addRotaItem(item: Partial<RotaItem>): void {
    this.itens.push(item)
  }

  override antesGravar(conexao?: Conexao): Promise<void> {
    return excluiFilhos(['RotaItem'], { idRota: this.idRota }, conexao)
  }

  override antesExcluir(conexao?: Conexao): Promise<void> {
    return this.antesGravar(conexao)
  }

  override async depoisGravar(conexao?: Conexao): Promise<void> {
    const { idRota } = this
    await aguardaTodos(
      this.itens.map((item) => criaFilho('RotaItem', item, { idRota }, conexao).gravarOuRegravar(conexao)),
    )
  }

  override async depoisCarregar(conexao?: Conexao): Promise<void> {
    // Rows stay in the order in which the search returns them; unlike the items of an order, they
    // are not sorted by `sequencia` here.
    this.itens = await BaseDados.buscar('RotaItem', { idRota: this.idRota }, conexao)
  }
}
