import { BaseDados } from '@/modulos/db/BaseDados'
import { BaseDadosEntidade } from '@/modulos/db/BaseDadosEntidade'
import type { Conexao } from '@/modulos/db/Conexao'
import { ConexaoConfiguracao } from '@/modulos/db/ConexaoConfiguracao'
import type { DefinicaoEntidade } from '@/modulos/db/Definicao'
import '@/modulos/model/modelos'

let ultimo = 0

/**
 * Makes a fresh database current, with the tables and the dictionary of the definitions given:
 * `await abreBanco([{ nome: 'Estoque', colunas: [{ nome: 'id_Produto', tipo: 'INTEGER', pk: true }] }])`.
 */
export async function abreBanco(definicoes: DefinicaoEntidade[] = [], nome = `teste${++ultimo}.db`): Promise<Conexao> {
  await BaseDados.deleteDB(nome)
  ConexaoConfiguracao.setNomeConexao(nome)
  const conexao = BaseDados.getConexao()
  BaseDadosEntidade.clear(conexao)
  for (const definicao of definicoes) {
    BaseDadosEntidade.add(definicao, conexao)
    await BaseDados.execute(criaTabela(definicao))
  }
  return conexao
}

function criaTabela({ nome, colunas = [] }: DefinicaoEntidade): string {
  const chaves = colunas.filter((coluna) => coluna.pk)
  const numerada = chaves.length === 1 && chaves[0]?.autoIncrement
  const linhas = colunas.map((coluna) =>
    coluna.pk && numerada
      ? `${coluna.nome} INTEGER PRIMARY KEY AUTOINCREMENT`
      : `${coluna.nome} ${coluna.tipo ?? ''}`.trim(),
  )
  if (chaves.length && !numerada) linhas.push(`PRIMARY KEY (${chaves.map((coluna) => coluna.nome).join(', ')})`)
  return `CREATE TABLE ${nome} (${linhas.join(', ')})`
}
