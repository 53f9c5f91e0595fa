/** Small fixtures on an open database: a table or the settings hold just what a test says. */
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

/** Changes settings on the phone alone; the result brings the former values back. */
export async function configura(valores: Record<string, string | number>): Promise<() => Promise<void>> {
  const anteriores = (await BaseDados.buscar('Configuracoes')).filter(({ chave }) => chave in valores)
  for (const [chave, valor] of Object.entries(valores)) {
    await BaseDados.gravarOuRegravar('Configuracoes', { chave, valor: String(valor) })
  }
  Configuracoes.clearConfiguracao()
  return async () => {
    for (const chave of Object.keys(valores)) await BaseDados.excluir('Configuracoes', { chave })
    for (const anterior of anteriores) await BaseDados.gravar('Configuracoes', anterior)
    Configuracoes.clearConfiguracao()
  }
}

/** The keys go without "config."; every setting that isn't named has its default. */
export async function defineConfiguracoes(valores: Record<string, number | string> = {}): Promise<void> {
  await BaseDados.excluirAll('Configuracoes')
  await configura(Object.fromEntries(Object.entries(valores).map(([chave, valor]) => [`config.${chave}`, valor])))
}
