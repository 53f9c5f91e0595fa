/** The window in which the combinations of one product get their quantities, each as a choice of its own. */
import { dialogos } from '@/base/mensagem/dialogos'
import { Loading } from '@/base/mensagem/Loading'
import { mostraFalha } from '@/base/mensagem/mostraFalha'
import VornGaleria from '@/componentes/galeria/VornGaleria.vue'
import { criaLista } from '@/componentes/lista/Lista'
import { TIPO_TRANSACAO_FEIRA } from '@/dados/model/pedidos'
import { Imagem } from '@/empresa/imagem/Imagem'
import { Combinacao } from '@/modulos/combinacao/Combinacao'
import { chaveCombinacao, criaEscolhaCombinacao, type Escolha, SEM_QUANTIDADE } from '@/modulos/pedido/produtos/Escolha'
import type { Ficha } from '@/modulos/pedido/produtos/leFichas'
import type { LinhaCombinacao } from '@/telas/produto/ProdutoListagemCombinacaoController'
import { criaVitrine } from '@/telas/produto/vitrine'
import { aceitaQuantidadeFeira } from '../scanner/aceitaQuantidade'
import componente from './combinacao-modal.vue'
import type { EntradaQuantidades } from './entradaQuantidades'
import type { EstadoBrowser } from './estadoBrowser'

export type JanelaCombinacoes = ReturnType<typeof criaJanela>

const chaveImagem = ({ idProduto, idCombinacao }: LinhaCombinacao) => `${idProduto}_${idCombinacao}`

/** Changes apply at once: with a combination chosen, going back has the same effect as confirming. */
export async function aceitaCombinacao(ficha: Ficha, estado: EstadoBrowser, quantidades: EntradaQuantidades) {
  const linhas = await Loading.durante('Buscando combinações....', () => buscaLinhas(ficha, estado))
  if (!linhas.length || !estado.isEmFrente()) return
  const janela = criaJanela(ficha, linhas, estado, quantidades)
  const confirmou = await dialogos.abre({ componente, propriedades: { janela }, forma: 'tela' })
  if (!confirmou && !ficha.itensCombinacao.length) return
  // Only the combinations have quantities from now on: clear the product's own, which a past sale may have set.
  await estado.selecao.altera(ficha.escolha, { ...SEM_QUANTIDADE, itensGrade: [] })
}

async function buscaLinhas({ produto }: Ficha, { configuracoes }: EstadoBrowser): Promise<LinhaCombinacao[]> {
  const linhas: LinhaCombinacao[] = await Combinacao.buscaAtivas(produto.idProduto)
  if (!configuracoes.exibeImagemProduto) return linhas
  const imagemDe = await Imagem.buscaPrimeirasImagens('COMBINACAO', linhas.map(chaveImagem))
  for (const linha of linhas) linha.primeiraImagem = imagemDe(chaveImagem(linha)).path
  return linhas
}

function criaJanela(ficha: Ficha, linhas: LinhaCombinacao[], estado: EstadoBrowser, quantidades: EntradaQuantidades) {
  const { configuracoes, pedido, selecao } = estado
  const escolhas = new Map(ficha.itensCombinacao.map((escolha) => [escolha.key, escolha]))
  for (const linha of linhas) {
    const key = chaveCombinacao(linha)
    if (!escolhas.has(key)) escolhas.set(key, pedido.observa(criaEscolhaCombinacao(ficha.escolha, linha.combinacao)))
    // The search looks at the row's texts alone: the product's name stands in every row, and digits in the addresses of
    // pictures. The layout can still read these fields.
    for (const campo of Object.keys(linha)) Object.defineProperty(linha, campo, { enumerable: false })
  }
  const lista = criaLista<LinhaCombinacao>({ entidade: 'ProdutoBrowserCombinacao' })
  lista.linhas = linhas
  const vitrine = criaVitrine<LinhaCombinacao>('Produto', chaveImagem, Imagem.buscaImagensCombinacao)
  const abreJanela = estado.criaJanelas()

  const escolhaDe = (linha: LinhaCombinacao) => escolhas.get(chaveCombinacao(linha)) as Escolha
  const comEscolha = (acao: (escolha: Escolha) => Promise<void>) => async (linha: LinhaCombinacao) => {
    try {
      await acao(escolhaDe(linha))
    } catch (erro) {
      await mostraFalha(erro)
    }
  }

  async function aceitaQuantidade(escolha: Escolha): Promise<void> {
    if (escolha.tipoTransacao !== TIPO_TRANSACAO_FEIRA || ficha.utilizaGradeFechada) {
      return ficha.utilizaBotaoGrade
        ? quantidades.aceitacaoGrade(ficha, escolha)
        : quantidades.aceitacaoQuantidade(ficha, escolha)
    }
    const feira = await aceitaQuantidadeFeira(ficha.produto, escolha.quantidadeFeira)
    if (feira) await selecao.altera(escolha, { quantidadeFeira: feira.quantidade, itensGrade: feira.itensGrade })
  }

  return {
    ficha,
    configuracoes,
    lista,
    escolhaDe,
    adicionaQuantidadeCombinacao: comEscolha((escolha) => quantidades.adicionaQuantidade(ficha, escolha)),
    diminuiQuantidadeCombinacao: comEscolha((escolha) => quantidades.diminuiQuantidade(ficha, escolha)),
    aceitaQuantidadeCominacao: comEscolha((escolha) => abreJanela(() => aceitaQuantidade(escolha))),
    aceitaGradeCombinacao: comEscolha((escolha) => abreJanela(() => quantidades.aceitacaoGrade(ficha, escolha))),
    abreSlideBoxCombinacao: (linha: LinhaCombinacao) =>
      abreJanela(async () =>
        dialogos.abre({ componente: VornGaleria, propriedades: await vitrine.galeria(linha), forma: 'tela' }),
      ),
  }
}
