import { Loading } from '@/base/mensagem/Loading'
import { aguardaTodos } from '@/base/utils/aguardaTodos'
import { BaseDados } from '@/dados/db/BaseDados'
import { BaseDadosEntidade } from '@/dados/db/BaseDadosEntidade'
import { BaseDadosFiltro, type Filtro, FiltroCondicao, FiltroOperacao } from '@/dados/db/BaseDadosFiltro'
import { BaseDadosFormatValue } from '@/dados/db/BaseDadosFormatValue'
import type { Conexao } from '@/dados/db/Conexao'
import { doServidor } from '@/dados/db/Entidades'
import { ModelFactory } from '@/dados/db/ModelFactory'
import { chaveAusente } from './gravaRegistros'
import type { Processador, RegistroBaixado } from './Processador'

/** Removes the rows of an entity that the server has deleted. */
export async function excluiRegistros(
  entidade: string,
  importador: Processador,
  chaves: RegistroBaixado[],
  conexao: Conexao,
): Promise<void> {
  const filtros = montaFiltros(
    entidade,
    (await importador.getFiltroExcluir?.(chaves, conexao, entidade)) ?? chaves,
    conexao,
  )
  Loading.registroProcessadoTotalBuffer(filtros.length)
  const { antesExcluir } = ModelFactory.create(doServidor(entidade), undefined, conexao)
  for (const filtro of filtros) {
    if (antesExcluir) await excluiModelos(entidade, filtro, conexao)
    else await aguardaTodos([BaseDados.excluirAll(doServidor(entidade), filtro, conexao), BaseDados.flushBash(conexao)])
    Loading.registroProcessadoBuffer()
  }
}

/** One by one: what hangs on a row goes with it. */
async function excluiModelos(entidade: string, filtro: Filtro, conexao: Conexao): Promise<void> {
  const linhas = await BaseDados.buscar(doServidor(entidade), filtro, conexao)
  const exclusoes = linhas.map((linha) => ModelFactory.create(doServidor(entidade), linha, conexao).excluir(conexao))
  await aguardaTodos([...exclusoes, BaseDados.flushBash(conexao)])
}

/** As few queries as possible: each looks for as many keys as a condition can hold. */
function montaFiltros(entidade: string, chaves: RegistroBaixado[], conexao: Conexao): Filtro[] {
  const info = BaseDadosEntidade.get(entidade, conexao)
  const filtros: Filtro[] = []
  for (const chave of chaves) {
    const colunas = Object.keys(chave).flatMap((campo) => info.getColunaNomeVariavel(campo) ?? [])
    if (!colunas.length) continue
    if (!filtros.length || filtros.at(-1)?.isLimiteCondicoes()) filtros.push(BaseDadosFiltro.create())
    const filtro = filtros.at(-1) as Filtro
    filtro.beginExpression()
    for (const coluna of colunas) {
      const valor = chave[coluna.variavel] ?? (coluna.pk ? chaveAusente(coluna) : null)
      filtro.addFiltro(coluna.nome, FiltroCondicao.IGUAL, BaseDadosFormatValue.unformat(coluna, valor))
    }
    filtro.endExpression().addOperacao(FiltroOperacao.OR)
  }
  return filtros
}
