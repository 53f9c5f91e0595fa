/** Runs in the browser: a product list as its screen asks for it, and the same statement on the bare engine. */

import { BaseDados } from '@/dados/db/BaseDados'
import type { DefinicaoEntidade } from '@/dados/db/Definicao'
import { doServidor } from '@/dados/db/Entidades'
import { ConfiguradorGrid } from '@/empresa/configurador/ConfiguradorGrid'
import { VisaoDinamica } from '@/empresa/configurador/VisaoDinamica'
import { camposExpressoes, VisaoDinamicaDados } from '@/empresa/configurador/VisaoDinamicaDados'
import { VisaoDinamicaSQL } from '@/empresa/configurador/VisaoDinamicaSQL'
import { sqlite } from '@/plataforma/sqlite'
import { abreBanco } from '../../ferramentas/banco'
import { medePintura } from './pintura'

/**
 * Measures one product list at two depths. It needs prepara first, which stores the tables and
 * registers the list's expressions; the measurements then only read. medeLista times the app's
 * whole query, medeCru just the running of a statement built from the same configuration, so their
 * ratio shows what the app adds.
 */
const BANCO = 'bench.db'

export interface Tabela {
  definicao: DefinicaoEntidade
  linhas: object[]
}

async function prepara(tabelas: Tabela[]): Promise<void> {
  await abreBanco(
    tabelas.map(({ definicao }) => definicao),
    BANCO,
  )
  const conexao = await BaseDados.criaConexaoTransacao()
  for (const { definicao, linhas } of tabelas) {
    // A table's rows are written together, and the next table waits for them; all tables share one
    // transaction.
    await Promise.all(linhas.map((linha) => BaseDados.gravar(doServidor(definicao.nome), linha, conexao)))
  }
  await BaseDados.commit(conexao)
  await BaseDados.close(conexao)

  // The expression serves as its own name, and the fields that it needs are listed by hand: the
  // price line names casasDecimaisPreco too, because its format reads it.
  const linha = (expressao: string, ...campos: string[]) => ({ nome: expressao, expressao, campos })
  ConfiguradorGrid.add('Produto', {
    tabela: 'Produto',
    expressoes: [
      linha('descricao', 'descricao'),
      linha("'Ref. ' + referencia + ' · ' + marca.descricao", 'referencia', 'codigoEan', 'marca.descricao'),
      linha("grupoProduto.descricao + ' · ' + linha.descricao", 'grupoProduto.descricao', 'linha.descricao'),
      linha('preco | money:casasDecimaisPreco', 'preco', 'casasDecimaisPreco'),
    ],
  })
}

async function medeLista(): Promise<number> {
  const inicio = performance.now()
  await VisaoDinamica.buscar('Produto')
  return performance.now() - inicio
}

async function medeCru(): Promise<number> {
  // The ordering comes from the registered expressions, so a change to the list above reaches this
  // statement as well.
  const ordem = camposExpressoes(ConfiguradorGrid.get('Produto').getExpressoes())
  const comando = VisaoDinamicaSQL.montaSQL(VisaoDinamicaDados.monta('Produto'), undefined, ordem)
  const arquivo = await sqlite.abre(BANCO)
  // The statement is built and the file opened before the clock starts.
  const inicio = performance.now()
  await arquivo.lote([comando])
  return performance.now() - inicio
}

Object.assign(globalThis, { prepara, medeLista, medeCru, medePintura })
