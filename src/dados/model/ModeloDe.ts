import { aguardaTodos } from '@/base/utils/aguardaTodos'
import { AbstractModel, type ContextoModelo } from '@/dados/db/AbstractModel'
import { BaseDados } from '@/dados/db/BaseDados'
import { MensagemValidacao } from '@/dados/db/BaseDadosCampoValidador'
import type { Conexao } from '@/dados/db/Conexao'
import type { DadosDe, NomeEntidade } from '@/dados/db/Entidades'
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
 * deletion: it could match the rows of others.
 */
export async function excluiFilhos<N extends NomeEntidade>(
  filhos: readonly N[],
  chave: DadosDe<N>,
  conexao?: Conexao,
): Promise<void> {
  if (Object.values(chave).some((valor) => valor === undefined || valor === null || valor === 0)) return
  const exclusoes = filhos.map((filho) => BaseDados.excluirAll(filho, chave, conexao))
  await aguardaTodos([...exclusoes, BaseDados.flushBash(conexao)])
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
