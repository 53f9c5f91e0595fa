import { aguardaTodos } from '@/base/utils/aguardaTodos'
import type { ContextoModelo } from '@/dados/db/AbstractModel'
import type { Conexao } from '@/dados/db/Conexao'
import { ModelFactory } from '@/dados/db/ModelFactory'
import { excluiFilhos, guardaOculto, ModeloDe } from './ModeloDe'
import type { GrupoProduto, SubgrupoProduto } from './produtos'

/** A product group. A load doesn't bring its subgroups in, and a save replaces them: add them again before it. */
export class GrupoProdutoModel extends ModeloDe<GrupoProduto>() {
  declare private subgrupos: Partial<SubgrupoProduto>[]

  constructor(contexto: ContextoModelo) {
    super(contexto)
    guardaOculto<object>(this, { subgrupos: [] })
  }

  /** The subgroup keeps the `idGrupoProduto` that it carries. */
  addSubgrupoProduto(subgrupo: Partial<SubgrupoProduto>): void {
    this.subgrupos.push(subgrupo)
  }

  override antesGravar(conexao?: Conexao): Promise<void> {
    return excluiFilhos(['SubgrupoProduto'], { idGrupoProduto: this.idGrupoProduto }, conexao)
  }

  override antesExcluir(conexao?: Conexao): Promise<void> {
    return this.antesGravar(conexao)
  }

  override async depoisGravar(conexao?: Conexao): Promise<void> {
    await aguardaTodos(
      this.subgrupos.map((subgrupo) =>
        ModelFactory.create('SubgrupoProduto', subgrupo, conexao).gravarOuRegravar(conexao),
      ),
    )
  }
}
