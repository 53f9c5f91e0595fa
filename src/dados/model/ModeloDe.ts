import { agrupa } from '@/base/utils/agrupa'
import { aguardaTodos } from '@/base/utils/aguardaTodos'
import { AbstractModel, type ContextoModelo } from '@/dados/db/AbstractModel'
import { BaseDados } from '@/dados/db/BaseDados'
import { MensagemValidacao, validaCampo } from '@/dados/db/BaseDadosCampoValidador'
import type { Conexao } from '@/dados/db/Conexao'
import type { DadosDe, NomeEntidade, Registro } from '@/dados/db/Entidades'
import { gravaTodos } from '@/dados/db/gravaTodos'
import { ModelFactory, type ModeloPorNome } from '@/dados/db/ModelFactory'

/** The model base with an entity's columns declared: `class RotaModel extends ModeloDe<Rota>()`. */
export function ModeloDe<T extends object>() {
  return AbstractModel as unknown as new (
    contexto: ContextoModelo,
  ) => AbstractModel<T> & Partial<T>
}

/** Refuses a record at the first of the fields, given with their labels, that is empty, zero or false. */
export function exigeCampos<T extends object>(modelo: T, campos: Partial<Record<keyof T, string>>): void {
  for (const [campo, rotulo] of Object.entries(campos)) {
    if (!modelo[campo as keyof T]) throw MensagemValidacao.obrigatorio(rotulo as string)
  }
}

/** Gives a model data that neither the row nor the server may see. */
export function guardaOculto<T extends object>(modelo: T, dados: Partial<T>): void {
  for (const [nome, valor] of Object.entries(dados)) {
    Object.defineProperty(modelo, nome, { value: valor, writable: true, configurable: true })
  }
}

/**
 * Deletes the stored children of a record. One without a key yet has none, and a key without a value must not go near a
 * deletion: it could match the rows of others. A part of a key may be 0, as an invoice's series.
 */
export async function excluiFilhos<N extends NomeEntidade>(
  filhos: readonly N[],
  chave: DadosDe<N>,
  conexao?: Conexao,
): Promise<void> {
  const valores = Object.values(chave)
  if (valores.some((valor) => valor === undefined || valor === null) || valores.every((valor) => valor === 0)) return
  const exclusoes = filhos.map((filho) => BaseDados.excluirAll(filho, chave, conexao))
  await aguardaTodos([...exclusoes, BaseDados.flushBash(conexao)])
}

/** A model of an entry with its parent's key. Not by spreading: the entry may be built on another object. */
export function criaFilho<N extends NomeEntidade>(
  entidade: N,
  entrada: DadosDe<N>,
  chave: DadosDe<N>,
  conexao?: Conexao,
): ModeloPorNome<N> {
  return Object.assign(ModelFactory.create(entidade, entrada, conexao), chave)
}

/**
 * Validates child rows and writes them in one message, without their other events. However many they are, it takes one
 * query for each foreign key and one statement for each entity.
 */
export async function gravaFilhos(filhos: AbstractModel[], conexao = BaseDados.getConexao()): Promise<void> {
  await validaModelos(filhos, conexao)
  const grupos = agrupa(filhos, ({ infoEntidade }) => infoEntidade)
  await aguardaTodos(
    [...grupos].map(([{ nome }, modelos]) => gravaTodos(nome, modelos as object[] as Registro[], conexao)),
  )
}

/** As `validar` of each model, in one query for each foreign key. */
export async function validaModelos(todos: AbstractModel[], conexao?: Conexao): Promise<void> {
  const validados = todos.filter(({ validaIntegridade }) => validaIntegridade)
  for (const modelo of validados) modelo.aoValidar?.()
  // A size may refer to its item, which is written along with it.
  const juntas = new Set(todos.map(({ infoEntidade }) => infoEntidade.nome))
  await aguardaTodos(
    [...agrupa(validados, ({ infoEntidade }) => infoEntidade)].flatMap(([entidade, modelos]) =>
      (entidade.foreignKey ?? [])
        .filter(({ reference }) => !juntas.has(reference.tabela))
        .map((chave) => validaCampo(entidade, chave, modelos, conexao)),
    ),
  )
}

/** Child rows as they stood in their parent's list: the database promises no order. */
export function emOrdem<T>(linhas: T[], campo: keyof T): T[] {
  return linhas.sort((a, b) => Number(a[campo]) - Number(b[campo]))
}

/** The rows as models, made up with blank ones so that `ultimaPosicao` exists. */
export function completa<N extends NomeEntidade>(
  entidade: N,
  linhas: DadosDe<N>[],
  ultimaPosicao: number,
  conexao?: Conexao,
): ModeloPorNome<N>[] {
  const quantidade = Math.max(linhas.length, ultimaPosicao + 1)
  return Array.from({ length: quantidade }, (_, i) => ModelFactory.create(entidade, linhas[i], conexao))
}
