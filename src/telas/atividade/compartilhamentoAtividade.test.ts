/*
 * Shares one finished visit and checks the text that reaches the share sheet. Both ports are
 * swapped first, so the content lands in `enviados` instead of leaving the test, and
 * `onTestFinished` gets the functions that put them back, even when an expectation fails.
 */
import { expect, it, onTestFinished } from 'vitest'
import { AtividadeStatus } from '@/dados/model/atividades'
import { aparelho } from '@/plataforma/aparelho'
import { type Conteudo, compartilhar } from '@/plataforma/compartilhar'
import { trocaPorta } from '@/plataforma/porta'
import { compartilhamentoAtividade } from './compartilhamentoAtividade'

it('a visit done is shared with its real times and their weekday, and an empty line for no description', async () => {
  const enviados: Conteudo[] = []
  onTestFinished(trocaPorta(aparelho, { noTelefone: true }))
  onTestFinished(trocaPorta(compartilhar, { folha: async (conteudo) => void enviados.push(conteudo) }))
  // Months count from 0, so these are Monday 4 and Tuesday 5 March 2024. With the two days apart,
  // 'Terça' can come only from the real start.
  const [prevista, inicio, fim] = [new Date(2024, 2, 4, 9), new Date(2024, 2, 5, 14), new Date(2024, 2, 5, 15)]
  await compartilhamentoAtividade({
    idAtividade: 1,
    status: AtividadeStatus.REALIZADO,
    dataPrevistaInicial: prevista,
    dataPrevistaFinal: prevista,
    dataRealizadaInicial: inicio,
    dataRealizadaFinal: fim,
    descricaoUsuario: 'ana',
    cliente: { idCliente: 1, razaoSocial: 'Loja Azul' },
  })
  expect(enviados[0].assunto).toBe('Atividade')
  // The slice drops the opening rule, the title and the closing rule, which leaves eight lines.
  expect(enviados[0].texto?.split('\n').slice(2, -1)).toEqual([
    '*- Status :* Realizado',
    `*- Data/Hora Início :* ${inicio.toLocaleString()}`,
    `*- Data/Hora Fim :* ${fim.toLocaleString()}`,
    '*- Dia da semana :* Terça',
    '*- Representante :* ana',
    '*- Cliente :* Loja Azul',
    '*- Descrição da atividade :* ',
    '',
  ])
})
