import { BaseDados } from '@/dados/db/BaseDados'
import type { Conexao } from '@/dados/db/Conexao'
import type { ContatoTelemarketingNovo, ContatoTelemarketingObservacaoNovo } from './atividades'
import { criaFilho, excluiFilhos, ModeloDe } from './ModeloDe'

/** A telemarketing contact with a customer and its observation. */
export class ContatoTelemarketingNovoModel extends ModeloDe<ContatoTelemarketingNovo>() {
  observacao: Partial<ContatoTelemarketingObservacaoNovo> = {}

  override antesGravar(conexao?: Conexao): Promise<void> {
    return excluiFilhos(['ContatoTelemarketingObservacaoNovo'], { idContato: this.idContato }, conexao)
  }

  override antesExcluir(conexao?: Conexao): Promise<void> {
    return this.antesGravar(conexao)
  }

  override async depoisGravar(conexao?: Conexao): Promise<void> {
    if (!this.observacao.observacao) return
    const chave = { idContato: this.idContato }
    await criaFilho('ContatoTelemarketingObservacaoNovo', this.observacao, chave, conexao).gravarOuRegravar(conexao)
  }

  override async depoisCarregar(conexao?: Conexao): Promise<void> {
    const observacao = await BaseDados.buscarPrimeiro(
      'ContatoTelemarketingObservacaoNovo',
      { idContato: this.idContato },
      conexao,
    )
    if (observacao) this.observacao = observacao
  }
}
