import type { Atividade } from './atividades'
import { ModeloDe } from './ModeloDe'

/** A visit to a customer. */
export class AtividadeModel extends ModeloDe<Atividade>() {
  override getInformacoes(): string {
    return `Código: ${this.idAtividade}`
  }

  /** The server knows the activity by its own id unless it says otherwise. */
  override async antesGravar(): Promise<void> {
    this.idAtividadeBlv ||= this.idAtividade
  }
}
