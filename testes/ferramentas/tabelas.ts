/** Small fixtures on an open database: a table or the settings hold just what a test says. */
import { linhasConfiguracoes, type ValoresConfiguracoes } from '@servidor/empresa/configuracoes'
import { onTestFinished } from 'vitest'
import { BaseDados } from '@/dados/db/BaseDados'
import type { DadosDe, NomeEntidade } from '@/dados/db/Entidades'
import { emTransacao } from '@/dados/db/emTransacao'
import { Configuracoes } from '@/empresa/configuracoes/Configuracoes'

/** Replaces all rows of the table. */
export function defineTabela<N extends NomeEntidade>(entidade: N, linhas: DadosDe<N>[]): Promise<unknown> {
  return emTransacao((conexao) =>
    Promise.all([
      BaseDados.excluirAll(entidade, undefined, conexao),
      ...linhas.map((linha) => BaseDados.gravar(entidade, linha, conexao)),
    ]),
  )
}

/**
 * Changes settings on the phone alone, until the test has ended; for a test or its `beforeEach`. null leaves a setting
 * to its default: `await configura({ 'config.tipoListaPreco': 3, 'config.aceitaGrade': null })`.
 */
export async function configura<C extends string>(valores: ValoresConfiguracoes<C>): Promise<void> {
  const anteriores = (await BaseDados.buscar('Configuracoes')).filter(({ chave }) => chave in valores)
  async function troca(linhas: DadosDe<'Configuracoes'>[]) {
    for (const chave of Object.keys(valores)) await BaseDados.excluir('Configuracoes', { chave })
    for (const linha of linhas) await BaseDados.gravar('Configuracoes', linha)
    Configuracoes.clearConfiguracao()
  }
  onTestFinished(() => troca(anteriores))
  await troca(linhasConfiguracoes(valores))
}
