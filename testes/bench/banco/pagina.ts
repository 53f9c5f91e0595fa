/** Runs in the browser: the same rows through the app's records and through the bare engine. */
import { BaseDados } from '@/dados/db/BaseDados'
import { ModelFactory } from '@/dados/db/ModelFactory'
import { abreBanco } from '../../ferramentas/banco'
import { COLUNAS, criaLinha, FATIA, QUANTIDADE } from './linhas'

/**
 * Stores the rows of linhas.ts in two ways, each giving its time in milliseconds: here through one
 * model object per row, and in medeCru through a worker that runs cru.ts. Both functions go on
 * globalThis, where the bench finds them by name. The app's time includes creating the models and
 * the commit, but not building the plain rows.
 */
async function medeAplicativo(): Promise<number> {
  await abreBanco([{ nome: 'Produto', colunas: COLUNAS }], 'bench.db')
  const linhas = Array.from({ length: QUANTIDADE }, (_, i) => criaLinha(i))
  ModelFactory.validaIntegridadeNao()
  const inicio = performance.now()
  const conexao = await BaseDados.criaConexaoTransacao()
  for (let i = 0; i < QUANTIDADE; i += FATIA) {
    // Starts the writes of a whole slice before waiting for them together; the next slice begins
    // once all have finished.
    const gravacoes = linhas
      .slice(i, i + FATIA)
      .map((linha) => ModelFactory.create('Produto', linha, conexao).gravarOuRegravar(conexao))
    await Promise.all(gravacoes)
  }
  await BaseDados.commit(conexao)
  const tempo = performance.now() - inicio
  await BaseDados.close(conexao)
  ModelFactory.validaIntegridadeSim()
  const [total] = await BaseDados.execute('SELECT COUNT(*) AS total FROM Produto')
  if (total?.total !== QUANTIDADE) throw new Error(`Only ${total?.total} rows were stored`)
  await BaseDados.deleteDB()
  return tempo
}

/**
 * Each call gets its own worker, which is ended whether it answers or fails.
 */
function medeCru(): Promise<number> {
  const operario = new Worker(new URL('./cru.ts', import.meta.url), { type: 'module' })
  return new Promise<number>((resolve, reject) => {
    operario.onmessage = ({ data }) => resolve(data)
    operario.onerror = (erro) => reject(new Error(erro.message))
    operario.postMessage('mede')
  }).finally(() => operario.terminate())
}

Object.assign(globalThis, { medeAplicativo, medeCru })
