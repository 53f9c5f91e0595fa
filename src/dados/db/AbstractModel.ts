import { Falha } from '@/base/utils/Falha'
import { BaseDados } from './BaseDados'
import { BaseDadosCampoValidador } from './BaseDadosCampoValidador'
import type { Filtro } from './BaseDadosFiltro'
import type { Conexao } from './Conexao'
import type { Entidade } from './Entidade'
import { doServidor, type Registro } from './Entidades'

/**
 * What every record object has: save, delete and load, each with a step before and one after.
 *
 * A model with behaviour is a class with any of the event methods, such as `RotaModel`; it stands in the table of
 * `dados/model/modelos.ts` under its entity's name. `ModelFactory.create` builds it and then copies the columns in: a
 * field named like a column is that column's default, other fields are data of its own. Nothing else may be enumerable:
 * models are sent as JSON. Always pass the handle on.
 */
export abstract class AbstractModel<T = object> {
  /** Descriptor of the entity, as it was when the model was made. (`Imagem`, for one, has a column `entidade`.) */
  declare readonly infoEntidade: Entidade
  /** Whether saves validate: the switch of `ModelFactory` when the model was made. */
  declare readonly validaIntegridade: boolean

  constructor({ entidade, validaIntegridade }: ContextoModelo) {
    Object.defineProperties(this, {
      infoEntidade: { value: entidade, configurable: true, writable: true },
      validaIntegridade: { value: validaIntegridade, configurable: true, writable: true },
    })
  }

  /** Refuses the record by throwing; runs only while integrity is checked. */
  aoValidar?(): void
  antesGravar?(conexao?: Conexao): Promise<void>
  depoisGravar?(conexao?: Conexao): Promise<void>
  antesExcluir?(conexao?: Conexao): Promise<void>
  antesCarregar?(conexao?: Conexao): Promise<void>
  /** Also called by whoever fills models from rows read in bulk. */
  async depoisCarregar(_conexao?: Conexao): Promise<void> {}

  getNomeEntidade(): string {
    return this.infoEntidade.nome
  }

  /** Identifies the record in the log of refused uploads. */
  getInformacoes(): string {
    return ''
  }

  getPk(): Registro {
    return Object.fromEntries(
      this.infoEntidade.pk.map(({ variavel }) => [variavel, (this as unknown as Registro)[variavel]]),
    )
  }

  async validar(conexao?: Conexao): Promise<void> {
    if (!this.validaIntegridade) return
    this.aoValidar?.()
    await BaseDadosCampoValidador.valida(this.infoEntidade, this, conexao)
  }

  gravar(conexao?: Conexao): Promise<void> {
    return this.salva('gravar', conexao)
  }

  gravarOuRegravar(conexao?: Conexao): Promise<void> {
    return this.salva('gravarOuRegravar', conexao)
  }

  /** The row itself is written at once and for good; the handle serves the events and the checks. */
  gravarOuRegravarSemTransacao(conexaoLeitura?: Conexao): Promise<void> {
    return this.salva('gravarOuRegravarSemTransacao', conexaoLeitura)
  }

  regravar(conexao?: Conexao): Promise<void> {
    return this.salva('regravar', conexao)
  }

  async excluir(conexao?: Conexao): Promise<void> {
    await this.antesExcluir?.(conexao)
    await BaseDados.excluir(doServidor(this.infoEntidade.nome), this, conexao)
  }

  /** Fails with "Busca da entidade em processamento" when no row has the key. */
  async carregar(chave: Filtro | Partial<T>, conexao?: Conexao): Promise<void> {
    await this.antesCarregar?.(conexao)
    const registro = await BaseDados.buscarPrimeiro(doServidor(this.infoEntidade.nome), chave, conexao)
    if (!registro) throw new Falha('Busca da entidade em processamento')
    Object.assign(this, registro)
    await this.depoisCarregar(conexao)
  }

  private async salva(
    operacao: 'gravar' | 'gravarOuRegravar' | 'gravarOuRegravarSemTransacao' | 'regravar',
    conexao?: Conexao,
  ): Promise<void> {
    await this.antesGravar?.(conexao)
    await this.validar(conexao)
    await BaseDados[operacao](doServidor(this.infoEntidade.nome), this, conexao)
    await this.depoisGravar?.(conexao)
  }
}

export interface ContextoModelo {
  entidade: Entidade
  validaIntegridade: boolean
}
