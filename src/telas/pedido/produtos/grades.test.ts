/** Products in sizes and in boxes: how the product browser takes them, and what it makes of them. */
import type { ValoresConfiguracoes } from '@servidor/empresa/configuracoes'
import { abreBrowser, aguardaTela, alertaDe, digita, type OpcoesBrowser } from '@testes/ferramentas/browserProdutos'
import { iniciaVendas } from '@testes/ferramentas/pedidos'
import { aguardaDialogo } from '@testes/ferramentas/popups'
import { afterAll, beforeAll, describe, expect, it } from 'vitest'
import { BaseDadosFiltro } from '@/dados/db/BaseDadosFiltro'
import {
  TIPO_TRANSACAO_BONIFICACAO,
  TIPO_TRANSACAO_FEIRA,
  TIPO_TRANSACAO_TROCA,
  TIPO_TRANSACAO_VENDA,
} from '@/dados/model/pedidos'
import { adicionaQuantidadeGradeFechada, type LinhaCaixa } from '@/modulos/grade/GradeFechadaAceitacao'
import type { LinhaTamanho } from '@/modulos/grade/GradeNormalAceitacao'
import type { ObjetoPedido } from '@/modulos/pedido/ObjetoPedido'
import { PedidoItemDetalheController } from '../itens/PedidoItemDetalheController'
import type { JanelaCombinacoes } from './janelaCombinacoes'

/** Each in sizes: with a box; without one; in colours and boxes; in colours without a box. */
const [CALCA, VESTIDO, SAPATO, VESTIDO_EM_CORES] = [3, 5, 9, 18]
const CAIXAS: ValoresConfiguracoes = { 'config.aceitaGradeFechada': 'true' }
const MISTO: ValoresConfiguracoes = { 'config.sistema.mobile.tipoTransacaoUnicaPedido': 2 }
const SO_BONIFICACAO: ValoresConfiguracoes = Object.fromEntries(
  ['Venda', 'Troca', 'Consignacao', 'Comodato', 'Feira'].map((tipo) => [`config.tipoTransacao${tipo}`, 2]),
)

let empresa: Awaited<ReturnType<typeof iniciaVendas>>
beforeAll(async () => {
  empresa = await iniciaVendas({ configuracoes: { 'config.sistema.mobile.calculaTributacao': '2' } })
})
afterAll(() => empresa.fecha())

const abre = <C extends string>(opcoes: OpcoesBrowser<C>) =>
  abreBrowser({ filtro: BaseDadosFiltro.create().addFiltroEm('Produto.id_Produto', []), ...opcoes })

/** Confirms the next size grid with these quantities, from the product's first size on. */
async function rateia(titulo: string, ...quantidades: number[]) {
  const { pagina, fecha } = await aguardaDialogo<{ linhas: LinhaTamanho[] }>(titulo)
  for (const [i, quantidade] of quantidades.entries()) Object.assign(pagina.linhas[i] ?? {}, { quantidade })
  fecha(true)
}

async function umaCaixa() {
  const { pagina, fecha } = await aguardaDialogo<{ linhas: LinhaCaixa[] }>('Grade Fechada')
  const [{ idGradeFechada } = {}] = pagina.linhas
  adicionaQuantidadeGradeFechada(pagina.linhas.filter((linha) => linha.idGradeFechada === idGradeFechada))
  fecha(true)
}

const itensDe = ({ itens }: ObjetoPedido) =>
  itens.map((item) => [item.tipoTransacao, item.quantidade, item.itensGrade.map(({ quantidade }) => quantidade)])

describe('where sizes and boxes are accepted, a product without a box', () => {
  it('is ordered and changed by its sizes', async () => {
    const { browser, pedido } = await abre({ configuracoes: CAIXAS })
    expect(await alertaDe(browser.adicionaQuantidade(VESTIDO))).toContain('utiliza grade')
    await Promise.all([browser.aceitacaoGrade(VESTIDO), rateia('Grade', 2, 3)])
    await browser.prosseguir()
    const [item] = pedido.itens
    const tela = item && (await PedidoItemDetalheController(item))
    const quantidade = tela?.campos.value.findLast(({ name }) => name === 'quantidade')
    expect(quantidade?.disabled).toBe(true)
    await Promise.all([quantidade?.acao?.(), rateia('Grade', 1, 4)])
    expect(itensDe(pedido)).toEqual([[TIPO_TRANSACAO_VENDA, 5, [1, 4]]])
    expect(item?.quantidadeCaixa).toBeUndefined()
    await pedido.gravar()
  })

  it('takes them by colour only, if it has colours', async () => {
    const { browser } = await abre({ configuracoes: CAIXAS })
    expect(await alertaDe(browser.aceitacaoGrade(VESTIDO_EM_CORES))).toContain('utiliza combinação')
  })
})

describe('in an order of one transaction type', () => {
  it.each([TIPO_TRANSACAO_VENDA, TIPO_TRANSACAO_BONIFICACAO, TIPO_TRANSACAO_FEIRA])(
    'a box is of type %d',
    async (tipo) => {
      const { browser, pedido } = await abre({ configuracoes: CAIXAS, tipoTransacao: tipo })
      await Promise.all([browser.aceitacaoGrade(CALCA), umaCaixa()])
      await browser.prosseguir()
      expect(pedido.itens).toMatchObject([{ tipoTransacao: tipo, quantidade: 12, quantidadeCaixa: 1 }])
      await pedido.gravar()
    },
  )

  it("a fair's coloured product is taken by the box", async () => {
    const { browser, pedido } = await abre({ configuracoes: CAIXAS, tipoTransacao: TIPO_TRANSACAO_FEIRA })
    const toque = browser.aceitaCombinacao(SAPATO)
    const { janela, fecha } = await aguardaTela<{ janela: JanelaCombinacoes }>('janela')
    const [cor] = janela.lista.visiveis
    if (cor) await Promise.all([janela.aceitaQuantidadeCominacao(cor), umaCaixa()])
    fecha(true)
    await toque
    await browser.prosseguir()
    expect(pedido.itens).toMatchObject([
      { tipoTransacao: TIPO_TRANSACAO_FEIRA, idCombinacao: cor?.idCombinacao, quantidadeCaixa: 1 },
    ])
  })

  it("a typed quantity is of the company's only type", async () => {
    const { browser, pedido } = await abre({ configuracoes: SO_BONIFICACAO, tipoTransacao: TIPO_TRANSACAO_BONIFICACAO })
    await digita(browser.aceitacaoQuantidade(13), 'Quantidade', { quantidadeBonificacao: 2 })
    await browser.prosseguir()
    expect(pedido.itens).toMatchObject([{ tipoTransacao: TIPO_TRANSACAO_BONIFICACAO, quantidade: 2 }])
  })
})

describe('in an order of several types', () => {
  it.each([
    [
      'a sale and an exchange',
      { quantidade: 3, quantidadeTroca: 5 },
      [
        [TIPO_TRANSACAO_VENDA, 3, [1, 2]],
        [TIPO_TRANSACAO_TROCA, 5, [4, 1]],
      ],
    ],
    ['an exchange alone', { quantidadeTroca: 5 }, [[TIPO_TRANSACAO_TROCA, 5, [4, 1]]]],
  ])('%s of one product have their own sizes, also when asked again', async (_, digitadas, esperados) => {
    const { browser, pedido } = await abre({ configuracoes: MISTO })
    await digita(browser.aceitacaoQuantidade(CALCA), 'Quantidade', digitadas)
    const grade = async (...rateios: number[][]) => {
      const toque = browser.aceitacaoGrade(CALCA)
      if ('quantidade' in digitadas) await rateia('Grade', ...(rateios[0] ?? []))
      await rateia('Grade - Troca', ...(rateios[1] ?? []))
      await toque
    }
    await grade([1, 2], [4, 1])
    await grade()
    await browser.prosseguir()
    expect(itensDe(pedido)).toEqual(esperados)
    await pedido.gravar()
  })

  it('a type that came after the others were split is asked for alone', async () => {
    const { browser, pedido } = await abre({ configuracoes: MISTO })
    await digita(browser.aceitacaoQuantidade(CALCA), 'Quantidade', { quantidade: 3 })
    await Promise.all([browser.aceitacaoGrade(CALCA), rateia('Grade', 1, 2)])
    await digita(browser.aceitacaoQuantidade(CALCA), 'Quantidade', { quantidadeTroca: 5 })
    await Promise.all([browser.aceitacaoGrade(CALCA), rateia('Grade - Troca', 4, 1)])
    await browser.prosseguir()
    expect(itensDe(pedido)).toEqual([
      [TIPO_TRANSACAO_VENDA, 3, [1, 2]],
      [TIPO_TRANSACAO_TROCA, 5, [4, 1]],
    ])
  })

  it('another type beside a box is refused by name, until it is taken back', async () => {
    const { browser, pedido } = await abre({ configuracoes: { ...CAIXAS, ...MISTO } })
    await digita(browser.aceitacaoQuantidade(CALCA), 'Quantidade', { quantidadeTroca: 2 })
    await Promise.all([browser.aceitacaoGrade(CALCA), umaCaixa()])
    expect(await alertaDe(browser.prosseguir())).toContain('A quantidade de Troca não pode ir junto.')
    expect(pedido.itens).toEqual([])
    await digita(browser.aceitacaoQuantidade(CALCA), 'Quantidade', { quantidadeTroca: 0 })
    await browser.prosseguir()
    expect(pedido.itens).toMatchObject([{ tipoTransacao: TIPO_TRANSACAO_VENDA, quantidadeCaixa: 1 }])
  })
})
