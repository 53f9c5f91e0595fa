/** Small fixtures on top of `abreDadosEmpresa`: a table or the settings hold just what a test says. */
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

/** The keys go without "config."; every setting that isn't named has its default. */
export async function defineConfiguracoes(valores: Record<string, number | string> = {}): Promise<void> {
  const linhas = Object.entries(valores).map(([chave, valor]) => ({ chave: `config.${chave}`, valor: String(valor) }))
  await defineTabela('Configuracoes', linhas)
  Configuracoes.clearConfiguracao()
}
