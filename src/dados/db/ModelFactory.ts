import { AbstractModel, type ContextoModelo } from './AbstractModel'
import { BaseDados } from './BaseDados'
import { BaseDadosEntidade } from './BaseDadosEntidade'
import type { Conexao } from './Conexao'
import type { DadosDe, NomeEntidade, Registro, RegistroDe } from './Entidades'

export type ConstrutorModelo = new (contexto: ContextoModelo) => AbstractModel

/** The model classes by entity name; `dados/model/modelos.ts` fills it. */
// biome-ignore lint/suspicious/noEmptyInterface: filled from the floor above
export interface Modelos {}

export type ModeloPorNome<N extends NomeEntidade> = N extends keyof Modelos
  ? Modelos[N]
  : AbstractModel<RegistroDe<N>> & Partial<RegistroDe<N>>

const construtores = new Map<string, ConstrutorModelo>()
let validaIntegridade = true

/** Makes record objects by entity name. */
export const ModelFactory = {
  /** Reads no database. Properties of `dados` that are no columns are left out: children are handed over apart. */
  create<N extends NomeEntidade>(entidade: N, dados?: DadosDe<N>, conexao?: Conexao): ModeloPorNome<N> {
    const descritor = BaseDadosEntidade.get(entidade, conexao ?? BaseDados.getConexao())
    const Construtor = construtores.get(entidade) ?? ModeloSimples
    const modelo = new Construtor({ entidade: descritor, validaIntegridade })
    const valores = modelo as unknown as Registro
    for (const { variavel } of descritor.colunas) {
      const valor = (dados as Registro | undefined)?.[variavel]
      // A NULL column comes out of the database as undefined, which keeps the default.
      valores[variavel] = valor !== undefined ? valor : valores[variavel] || undefined
    }
    return modelo as ModeloPorNome<N>
  },

  /** For the import: models made from now on are saved unchecked. */
  validaIntegridadeNao(): void {
    validaIntegridade = false
  },

  validaIntegridadeSim(): void {
    validaIntegridade = true
  },
}

/** Gives entities their own model classes; every other entity gets a plain one. */
export function registraModelos(tabela: Record<string, ConstrutorModelo>): void {
  for (const [entidade, construtor] of Object.entries(tabela)) construtores.set(entidade, construtor)
}

/** Adds nothing to the model base. */
export class ModeloSimples extends AbstractModel {}
