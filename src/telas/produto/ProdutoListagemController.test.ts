/*
 * Runs the two list controllers against a test database and checks which rows they list, how many,
 * and what is shared or passed on to the detail screen. Before each test the company's data are
 * opened and the history starts anew at the product list. The tests then change tables, settings
 * or the profile and search again, which works on an open screen because the product list reads
 * its settings with every search.
 */
import { abreDadosEmpresa } from '@testes/ferramentas/dadosEmpresa'
import { configura } from '@testes/ferramentas/tabelas'
import { beforeEach, expect, it } from 'vitest'
import { navegacao } from '@/base/navegacao/navegacao'
import { BaseDados } from '@/dados/db/BaseDados'
import { BaseDadosFiltro, FiltroCondicao } from '@/dados/db/BaseDadosFiltro'
import { PesquisaPalavra } from '@/empresa/configurador/ConfiguracaoPesquisaProduto'
import { aparelho } from '@/plataforma/aparelho'
import { type Conteudo, compartilhar } from '@/plataforma/compartilhar'
import { trocaPorta } from '@/plataforma/porta'
import { ProdutoListagemCombinacaoController } from './ProdutoListagemCombinacaoController'
import { ProdutoListagemController } from './ProdutoListagemController'

const LISTA = 'home-menu-lateral.produto-listagem-detalhe'
const DETALHE = 'home-menu-lateral.produto-detalhe'
let perfil: { tipo: number }

beforeEach(async () => {
  ;({ perfil } = await abreDadosEmpresa())
  navegacao.registra({
    [LISTA]: { entidade: 'Produto' },
    [DETALHE]: { entidade: 'Produto' },
    'home-menu-lateral.produto-listagem-combinacao': { entidade: 'ProdutoBrowserCombinacao' },
  })
  // The picture test counts the screens in the history, so each test has to begin with the list as
  // the only one.
  navegacao.vai(LISTA, {}, { novaHistoria: true })
})
const pesquisa = (filtro: string) => ({
  filtro,
  campos: ['Produto.Descricao', 'Produto.Referencia'],
  configuracao: { pesquisaPalavra: PesquisaPalavra.TODAS },
})

it('searches each word within the groups chosen, never in the results of the last search', async () => {
  const camisetas = BaseDadosFiltro.create().addFiltro('Produto.id_Grupo_Produto', FiltroCondicao.IGUAL, 1)
  const tela = ProdutoListagemController({ filtro: camisetas })
  await tela.pesquisar()
  // Kept for the end of the test, where the list without a search must have this length again.
  const todas = tela.lista.linhas?.length ?? 0
  expect(todas).toBeGreaterThan(3)

  tela.estado.pesquisa = pesquisa('gola redonda')
  await tela.pesquisar()
  // At least one row has to match here; the `every` below would also pass on an empty list.
  expect(tela.lista.linhas?.map(({ descricao }) => descricao)).toEqual(
    expect.arrayContaining([expect.stringMatching(/Gola Redonda/)]),
  )
  expect(tela.lista.linhas?.every(({ descricao }) => /Gola Redonda/.test(descricao ?? ''))).toBe(true)

  // Group 1 has no match for this word, so the rows of the search before must be gone too.
  tela.estado.pesquisa = pesquisa('bota')
  await tela.pesquisar()
  expect(tela.lista.linhas).toEqual([])
  // Drops the search but keeps the group filter, hence the first count and not the whole table.
  await tela.recarrega()
  expect(tela.lista.linhas).toHaveLength(todas)
})

it('lists only products that may be sold, and no more of them than the company wants', async () => {
  // Products 1 to 20 stay on sale, which gives the 20 rows of the list without a limit.
  await BaseDados.execute('UPDATE Produto SET Inativo = 1 WHERE id_Produto > 20')
  const abre = async (limite?: number) => {
    const tela = ProdutoListagemController({ filtro: BaseDadosFiltro.create().setLimit(limite) })
    await tela.pesquisar()
    return tela
  }
  expect((await abre()).lista.linhas).toHaveLength(20)
  const tela = await abre(15)
  expect(tela.lista.linhas).toHaveLength(15)
  // The company's 7 wins over the filter's 15, which counts only while the setting gives 0.
  await configura({ 'config.sistema.mobile.quantidadeRegistrosListagemProdutos': '7' })
  await tela.pesquisar()
  expect(tela.lista.linhas).toHaveLength(7)
})

it('shows and shares pictures where the company wants them, and always in a demonstration', async () => {
  await BaseDados.gravar('Imagem', { entidade: 'PRODUTO', chave: '1', nome: 'a.png', nomeMobile: 'a.png' })
  const enviados: Conteudo[] = []
  // Each swap returns the function that undoes it, called after the loop. The replaced `folha`
  // merely records what would be shared.
  const desfazem = [
    trocaPorta(aparelho, { noTelefone: true, plataforma: 'android' }),
    trocaPorta(compartilhar, { ...compartilhar, folha: async (conteudo) => void enviados.push(conteudo) }),
  ]
  // The setting, the profile's type and whether pictures are expected: '2' hides them for type 1
  // but not for type 2, and '1' shows them.
  for (const [exibe, tipo, fotos] of [
    ['2', 1, false],
    ['1', 1, true],
    ['2', 2, true],
  ] as const) {
    await configura({ 'config.sistema.mobile.exibeImagemProduto': exibe })
    perfil.tipo = tipo
    const tela = ProdutoListagemController({})
    await tela.pesquisar()
    expect(tela.estado.exibeImagens).toBe(fotos)
    const linha = tela.lista.linhas?.find(({ idProduto }) => idProduto === 1)
    if (!linha) throw new Error('no product 1')
    // Sharing takes the picture that is already on the row and reads none itself, so it has to be
    // loaded first.
    if (fotos) await tela.vitrine.carregaImagem(linha)
    // An empty line of the layout leaves no gap.
    linha.expressao_2 = undefined
    tela.vitrine.compartilha(linha)

    // Two calls at once stand for a double tap: the history must then hold the list and one detail
    // screen, not two.
    await Promise.all([tela.detalheProduto(linha), tela.detalheProduto(linha)])
    const { exibeImagemProduto, imagens } = navegacao.atual?.parametros ?? {}
    expect([exibeImagemProduto, (imagens as string[])?.length]).toEqual([fotos, fotos ? 1 : undefined])
    expect(navegacao.historia.telas).toHaveLength(2)
    // Back to the list, so that the next round again counts from one screen.
    navegacao.volta()
  }
  for (const desfaz of desfazem) desfaz()
  // The first round ran without pictures and therefore shares its text alone.
  expect(enviados.map(({ arquivo }) => arquivo?.split('/').at(-1))).toEqual([undefined, 'a.png', 'a.png'])
  // The pattern allows a single blank before the price, so the emptied second text must not add
  // another. The blank at the end is the one that follows each text.
  expect(enviados[0]).toMatchObject({ assunto: 'Produto', texto: expect.stringMatching(/^\S.*\S R\$.\d+,\d\d $/) })
})

it('lists the combinations of one product that may be sold', async () => {
  const [{ idProduto }] = await BaseDados.buscar('Combinacao')
  // The comparison sets `Ativo` to 1 for combination 2 and to 0 for the others.
  await BaseDados.execute('UPDATE Combinacao SET Ativo = (id_Combinacao = 2)')
  navegacao.vai('home-menu-lateral.produto-listagem-combinacao', { idProduto })
  const { lista } = ProdutoListagemCombinacaoController({ idProduto })
  await lista.carrega()
  // Matching against an array also checks its length, so a second row would fail the test.
  expect(lista.linhas).toMatchObject([
    { idProduto, idCombinacao: 2, produto: { idProduto }, combinacao: { idProduto } },
  ])
})
