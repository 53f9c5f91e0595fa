/*
 * Tests the busy overlay: its progress, its pause for a question and its closing when a work ends.
 * The overlay is one state shared by the module, so it is hidden after each test.
 */
import { afterEach, expect, it } from 'vitest'
import { Loading } from './Loading'

afterEach(() => Loading.apagaLoading())
const percentuais = () => [Loading.espera?.percentual, Loading.espera?.percentualBuffer]

it('counts the records of two passes, and nothing while no overlay is in use', () => {
  Loading.registroProcessado()
  expect([Loading.espera, Loading.visivel]).toEqual([undefined, false])

  Loading.exibeLoading('Produtos')
  Loading.registroProcessadoTotal(3)
  Loading.registroProcessadoTotalBuffer(4)
  Loading.registroProcessado()
  Loading.registroProcessadoBuffer()
  // One of 3 records and one of 4 in the buffer: 33.3 and 25 percent.
  expect(percentuais()).toEqual([100 / 3, 25])
  Loading.exibeLoading('Clientes')
  expect([Loading.espera?.mensagem, ...percentuais()]).toEqual(['Clientes', 0, 0])
})

it('stays hidden for a question until the run goes on, with the text set last', () => {
  const vistos: boolean[] = []
  const para = Loading.acompanha((visivel) => vistos.push(visivel))
  Loading.exibeLoading('Antes')
  Loading.pausaLoading()
  // Only the text changes: an overlay already in use isn't announced again, so the pause holds.
  Loading.exibeLoading('Depois')
  expect(Loading.visivel).toBe(false)
  Loading.resumeLoading()
  expect([Loading.espera?.mensagem, vistos]).toEqual(['Depois', [true, false, true]])
  Loading.apagaLoading()
  // Once closed, there is nothing left to resume.
  Loading.resumeLoading()
  expect(Loading.visivel).toBe(false)
  para()
})

/**
 * Passed as the work itself it throws at the call; within an async function the error becomes a
 * rejected promise.
 */
const recusa = (): never => {
  throw new Error('recusado')
}

it.each([
  ['succeeds', async () => 'feito', 'feito'],
  ['rejects', async () => recusa(), 'recusado'],
  ['throws before it has a promise', recusa, 'recusado'],
])('covers a work that %s, and is gone when the caller hears of it', async (_, trabalho, esperado) => {
  let mostrada: string | undefined
  const resultado = await Loading.durante('Salvando', () => {
    mostrada = Loading.espera?.mensagem
    return trabalho()
  }).catch((erro) => erro.message)
  expect([mostrada, resultado, Loading.visivel]).toEqual(['Salvando', esperado, false])
})
