import { abreBanco } from '@testes/ferramentas/banco'
import { respondeDialogos } from '@testes/ferramentas/dialogos'
import { navegacaoLivre as navegacao } from '@testes/ferramentas/navegacao'
import { afterAll, afterEach, beforeAll, beforeEach, describe, expect, it, vi } from 'vitest'
import { type EffectScope, effectScope } from 'vue'
import { PesquisaPalavra } from '@/empresa/configurador/ConfiguracaoPesquisaProduto'
import { ConfiguradorGrid } from '@/empresa/configurador/ConfiguradorGrid'
import type { Pesquisa } from '@/empresa/configurador/NavegacaoRapida'
import { leitor } from '@/plataforma/leitor'
import { trocaPorta } from '@/plataforma/porta'
import { getQuantidadePosicoes } from './posicoesPedido'
import { type ValorPesquisa, VornListFiltroController } from './VornListFiltroController'

let escopo: EffectScope
beforeEach(() => {
  vi.useFakeTimers()
  escopo = effectScope()
})
afterEach(() => {
  escopo.stop()
  vi.useRealTimers()
})

/** A bar with its screen; the screen notes what it holds when it is told to search. */
function abreBarra(campoPesquisa = false) {
  const tela = { valor: '' as ValorPesquisa, buscas: [] as ValorPesquisa[], focos: 0 }
  const barra = escopo.run(() =>
    VornListFiltroController({
      campoPesquisa,
      muda: (valor) => Object.assign(tela, { valor }),
      filtrar: () => void tela.buscas.push(tela.valor),
      foco: () => void tela.focos++,
    }),
  ) as ReturnType<typeof VornListFiltroController>
  return { ...barra, tela }
}

describe('the search bar', () => {
  it('searches once, half a second after the last letter, whether the field gains focus meanwhile or not', async () => {
    const { tela, digita, onFocus } = abreBarra()
    for (const texto of ['a', 'ab', 'abc']) {
      digita(texto)
      await vi.advanceTimersByTimeAsync(300)
    }
    onFocus()
    await vi.advanceTimersByTimeAsync(199)
    expect(tela.buscas).toEqual([])
    await vi.advanceTimersByTimeAsync(1)
    expect(tela.buscas).toEqual(['abc'])
    await vi.advanceTimersByTimeAsync(300)
    expect(tela.focos).toBe(1)
  })

  it("takes over the screen's own text at once, but no empty one", async () => {
    const { tela, estado, recebe, digita } = abreBarra()
    recebe('azul')
    expect([estado.inputModel, tela.buscas.length]).toEqual(['azul', 1])
    recebe('')
    expect(estado.inputModel).toBe('azul')
    digita('azul claro')
    await vi.advanceTimersByTimeAsync(500)
    recebe('azul claro')
    expect(tela.buscas).toHaveLength(2)
  })

  it('searches for a scanned code, leaves things alone when none was read, and tells of a failure', async () => {
    const { tela, estado, lerCodigoBarra } = abreBarra()
    const codigos = ['789123', undefined]
    const dialogo = respondeDialogos('OK')
    const desfaz = trocaPorta(leitor, {
      async le() {
        if (!codigos.length) throw new Error('câmera ocupada')
        return codigos.shift()
      },
    })
    for (let leitura = 0; leitura < 3; leitura++) await lerCodigoBarra()
    await vi.advanceTimersByTimeAsync(500)
    desfaz()
    dialogo.desfaz()
    expect([estado.inputModel, tela.buscas]).toEqual(['789123', ['789123']])
    expect(dialogo.textos()).toEqual(['Não foi possível ler o código de barras (Erro: câmera ocupada)'])
  })
})

describe('the field chooser', () => {
  beforeAll(async () => {
    await abreBanco([
      {
        nome: 'Marca',
        colunas: [
          { nome: 'id_Marca', tipo: 'INTEGER', pk: true },
          { nome: 'Descricao', tipo: 'VARCHAR(60)' },
        ],
      },
      {
        nome: 'Produto',
        colunas: [
          { nome: 'id_Produto', tipo: 'INTEGER', pk: true },
          { nome: 'id_Marca', tipo: 'INTEGER' },
          { nome: 'Descricao', tipo: 'VARCHAR(60)' },
        ],
        foreignKey: [{ colunas: ['id_Marca'], reference: { tabela: 'Marca', colunas: ['id_Marca'] } }],
      },
    ])
    navegacao.registra({ produtos: { entidade: 'Produto' } })
    navegacao.vai('produtos', {}, { novaHistoria: true })
  })
  const linha = (nome: string, ...campos: string[]) => ({ nome, expressao: campos[0] as string, campos })
  const usa = (...expressoes: ReturnType<typeof linha>[]) =>
    ConfiguradorGrid.add('Produto', { tabela: 'Produto', expressoes })
  afterAll(() => navegacao.registra({ produtos: {} }))

  async function pesquisa({ digita, tela }: ReturnType<typeof abreBarra>): Promise<Pesquisa> {
    digita('azul')
    await vi.advanceTimersByTimeAsync(500)
    return tela.valor as Pesquisa
  }

  it('searches every column until the user chooses, and keeps the choice as long as the layout has it', async () => {
    usa(linha('Descrição', 'descricao'), linha('Marca', 'marca.descricao', 'idProduto'))
    const primeira = abreBarra(true)
    const todas = ['Produto.Descricao', 'Marca.Descricao', 'Produto.id_Produto']
    expect((await pesquisa(primeira)).campos).toEqual(todas)
    primeira.selecionaCampo(primeira.estado.campos[2] as (typeof primeira.estado.campos)[number])
    primeira.selecionaPesquisaPalavra(PesquisaPalavra.PRIMEIRA)

    expect(await pesquisa(abreBarra(true))).toEqual({
      filtro: 'azul',
      campos: ['Marca.Descricao', 'Produto.id_Produto'],
      configuracao: { pesquisaPalavra: PesquisaPalavra.PRIMEIRA },
    })
    usa(linha('Descrição', 'descricao'))
    expect((await pesquisa(abreBarra(true))).campos).toEqual(['Produto.Descricao'])
  })
})

it.each([
  [undefined, 'Selecione as Posições'],
  [2, '2 posição(ões) selecionada(s)'],
  [6, 'Todas as posições selecionadas'],
])('says that an order list is narrowed to %s positions', (quantidade, texto) => {
  const posicao = { idPosicaoPedido: 31, descricao: 'Faturado' }
  expect(getQuantidadePosicoes(Array(quantidade ?? 0).fill(posicao))).toBe(texto)
})
