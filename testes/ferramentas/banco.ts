import { BaseDados } from '@/dados/db/BaseDados'
import { BaseDadosControleVersao } from '@/dados/db/BaseDadosControleVersao'
import { BaseDadosEntidade } from '@/dados/db/BaseDadosEntidade'
import type { Conexao } from '@/dados/db/Conexao'
import { ConexaoConfiguracao } from '@/dados/db/ConexaoConfiguracao'
import type { DefinicaoEntidade } from '@/dados/db/Definicao'
import '@/dados/model/modelos'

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
    await BaseDadosControleVersao.createTable(BaseDadosEntidade.get(definicao.nome, conexao))
  }
  return conexao
}
