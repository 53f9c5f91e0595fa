import type { ValoresConfiguracoes } from '@servidor/empresa/configuracoes'
import { abreDadosEmpresa } from '@testes/ferramentas/dadosEmpresa'
import { respondeDialogos } from '@testes/ferramentas/dialogos'
import { aguardaDialogo } from '@testes/ferramentas/popups'
import { configura, defineTabela } from '@testes/ferramentas/tabelas'
import { beforeAll, beforeEach, describe, expect, it, onTestFinished } from 'vitest'
import { dialogos } from '@/base/mensagem/dialogos'
import {
  adicionaQuantidadeGradeFechada,
  calculaTotalConformeCaixas,
  calculaTotalGradeFechada,
  diminuiQuantidadeGradeFechada,
  type LinhaCaixa,
} from '@/modulos/grade/GradeFechadaAceitacao'
import { diminuiQuantidadeGrade, type LinhaTamanho } from '@/modulos/grade/GradeNormalAceitacao'
import { aceitaGrade, type RegistroGrade } from './aceitaGrade'

const produto = { idProduto: 1, idGrade: 1, gradeInicial: 1, gradeFinal: 4 }
const quantidades = (linhas: readonly { quantidade?: number }[] = []) => linhas.map((linha) => linha.quantidade)

beforeAll(async () => {
  await abreDadosEmpresa()
  await defineTabela('Configuracoes', [])
  const tamanhos = ['.', 'P', 'M', 'G', 'GG'].map((codigo, i) => ({ idgrade: 1, sequencia: i + 1, codigo }))
  await defineTabela('GradeItem', tamanhos)
  await defineTabela('GradeFechada', [
    { idGradeFechada: 7, idProduto: 1, idGrade: 1, gradeFechada: 'A' },
    { idGradeFechada: 8, idProduto: 1, idGrade: 1, gradeFechada: 'B' },
    { idGradeFechada: 9, idProduto: 3, idGrade: 1, gradeFechada: 'Com um tamanho que não existe' },
  ])
  await defineTabela('GradeFechadaItem', [
    { idGradeFechada: 7, sequencia: 2, quantidade: 4 },
    { idGradeFechada: 7, sequencia: 3, quantidade: 8 },
    { idGradeFechada: 8, sequencia: 3, quantidade: 12 },
    { idGradeFechada: 8, sequencia: 4, quantidade: 0 },
    { idGradeFechada: 9, sequencia: 9, quantidade: 1 },
  ])
})

describe('the size grid', () => {
  beforeEach(() => configura({ 'config.aceitaGrade': 'true' }))
  const aguardaGrade = () => aguardaDialogo<{ linhas: LinhaTamanho[] }>('Grade')

  it("offers the product's sizes with its split, once for two taps, and changes nothing on Cancelar", async () => {
    const itensGrade = [3, 3, 5].map((itemGrade, i) => ({ itemGrade, quantidade: i + 1 }))
    const toques = [aceitaGrade({ produto, itensGrade }), aceitaGrade({ produto, itensGrade })]
    const { pagina, fecha } = await aguardaGrade()
    expect(pagina.linhas.map(({ tamanho, quantidade }) => `${tamanho}${quantidade ?? ''}`)).toEqual(['P', 'M1', 'G'])
    for (const linha of pagina.linhas) linha.quantidade = 9
    fecha()
    expect(await Promise.all(toques)).toEqual([undefined, undefined])
    expect(quantidades(itensGrade)).toEqual([1, 2, 3])
  })

  it.each([
    { antes: 0, digitadas: [2, 3], depois: 5 },
    { antes: 0.3, digitadas: [0.1, 0.2], depois: 0.3 },
    { antes: 0, digitadas: [], depois: 0 },
    { antes: 5, digitadas: [4, 4], pergunta: 8, resposta: false, depois: 5 },
    { antes: 5, digitadas: [4, 4], pergunta: 8, resposta: true, depois: 8 },
    { antes: 5, digitadas: [], pergunta: 0, resposta: true, depois: 0 },
  ])('takes $antes to $depois with the sizes $digitadas', async ({ antes, digitadas, pergunta, resposta, depois }) => {
    const aceita = aceitaGrade({ produto, quantidade: antes, itensGrade: [{ itemGrade: 5, quantidade: antes }] })
    const { pagina, fecha } = await aguardaGrade()
    for (const [i, linha] of pagina.linhas.entries()) linha.quantidade = digitadas[i]
    fecha(true)
    if (pergunta !== undefined) {
      const confirmacao = await aguardaDialogo('Confirmação')
      expect(confirmacao.texto).toContain(`(${pergunta}) não é igual a quantidade informada para o item (${antes})!`)
      confirmacao.fecha(resposta)
    }
    const itensGrade = digitadas.map((quantidade, i) => ({ itemGrade: i + 2, quantidade }))
    expect(await aceita).toEqual({ quantidade: depois, itensGrade })
  })

  it('counts down to empty, and never below a fraction', () => {
    const linhas = [1, 1.1, 0.5, undefined].map((quantidade) => ({ itemGrade: 1, quantidade }))
    linhas.forEach(diminuiQuantidadeGrade)
    expect(quantidades(linhas)).toEqual([undefined, 0.1, 0.5, undefined])
  })
})

describe('closed grids', () => {
  beforeEach(() => configura({ 'config.aceitaGrade': 'true', 'config.aceitaGradeFechada': 'true' }))
  const aguardaGrade = () => aguardaDialogo<{ linhas: LinhaCaixa[] }>('Grade Fechada')

  it('keeps the boxes of two grids apart, also in a size that they share and when they are opened again', async () => {
    const aceita = aceitaGrade({ produto })
    const { pagina, fecha } = await aguardaGrade()
    adicionaQuantidadeGradeFechada(pagina.linhas.slice(0, 2))
    calculaTotalConformeCaixas(pagina.linhas.slice(2), 2)
    fecha(true)
    const { quantidade, itensGrade = [] } = (await aceita) ?? {}
    const porGrade = itensGrade.map((entrada) => `${entrada.idGradeFechada}: ${entrada.quantidade}`)
    expect([quantidade, ...porGrade]).toEqual([36, '7: 4', '7: 8', '8: 24'])

    const deNovo = aceitaGrade({ produto, quantidade, itensGrade })
    const reaberta = await aguardaGrade()
    expect(quantidades(reaberta.pagina.linhas)).toEqual([4, 8, 24, undefined])
    reaberta.fecha(true)
    expect(await deNovo).toEqual({ quantidade, itensGrade })
  })

  it('shows a stored item its own grid, matched by size, and takes no size below 0', async () => {
    const itensGrade = [2, 3].map((itemGrade, i) => ({ itemGrade, quantidade: 6 * (i + 1) }))
    const aceita = aceitaGrade({ produto, itensGrade, quantidade: 18, item: { idGradeFechada: 7 } })
    const { pagina, fecha } = await aguardaGrade()
    expect(calculaTotalGradeFechada(pagina.linhas)).toEqual({ totalGrade: 18, totalParesGrade: 12, caixasGrade: 1.5 })
    diminuiQuantidadeGradeFechada(pagina.linhas)
    expect(quantidades(pagina.linhas)).toEqual([2, 4])
    diminuiQuantidadeGradeFechada(pagina.linhas)
    expect(quantidades(pagina.linhas)).toEqual([0, 0])
    fecha()
    await aceita
    expect(dialogos.abertos).toEqual([])
  })
})

it.each<[ValoresConfiguracoes, RegistroGrade, string[]]>([
  [{}, { produto }, ['O Kandoro não está configurado para aceitar grades!']],
  [
    { 'config.aceitaGrade': 'true' },
    { produto: { idProduto: 2 } },
    ['Não foi informada a grade padrão para este produto!'],
  ],
  [
    { 'config.aceitaGradeFechada': 'true' },
    { produto: { idProduto: 2 } },
    ['Não foi informada grade fechada para este produto!'],
  ],
  [
    { 'config.aceitaGradeFechada': 'true' },
    { produto, item: {} },
    [expect.stringContaining('na seleção de produtos!')],
  ],
  [{ 'config.aceitaGradeFechada': 'true' }, { produto: { idProduto: 3 } }, []],
])('opens no pop-up under %o for %o', async (configuracoes, registro, alertas) => {
  await configura(configuracoes)
  const { textos, desfaz } = respondeDialogos()
  onTestFinished(desfaz)
  expect(await aceitaGrade(registro)).toBeUndefined()
  expect(textos()).toEqual(alertas)
})
