import { shallowReactive } from 'vue'
import { navegacao } from '@/base/navegacao/navegacao'
import { criaLista } from '@/componentes/lista/Lista'
import { BaseDadosFiltro } from '@/dados/db/BaseDadosFiltro'
import { Configuracoes } from '@/empresa/configuracoes/Configuracoes'
import { NavegacaoRapida, type Pesquisa } from '@/empresa/configurador/NavegacaoRapida'
import { Imagem } from '@/empresa/imagem/Imagem'
import { Produto } from '@/modulos/produto/Produto'
import type { ParametrosListagem } from '@/modulos/produto/RedirecionaListagem'
import { criaVitrine, type LinhaVitrine } from './vitrine'

export type LinhaProduto = Awaited<ReturnType<typeof Produto.busca>>[number] & LinhaVitrine

const { ALTURA_LINHA_GRID } = Configuracoes.constantes
/** More than a screen shows, and read in a moment. */
const PRIMEIRAS = 100
/** Above and below a row's content. */
const MARGENS_LINHA = 25

/** The product list of the catalogue. */
export function ProdutoListagemController({ filtro, quantidadeLinhasGrid = 0 }: ParametrosListagem) {
  const estado = shallowReactive({
    exibeImagens: false,
    utilizaCombinacao: false,
    /** Asks the database, within the groups chosen. */
    pesquisa: undefined as Pesquisa | undefined,
  })
  const vitrine = criaVitrine<LinhaProduto>('Produto', ({ idProduto }) => String(idProduto), Imagem.buscaImagensProduto)

  const lista = criaLista<LinhaProduto>({
    primeiras: PRIMEIRAS,
    async busca(limite) {
      const maximo = (await carregaConfiguracoes()) || filtro?.getLimit()
      const pesquisado = estado.pesquisa
        ? NavegacaoRapida.getFiltro(filtro, estado.pesquisa)
        : BaseDadosFiltro.create(filtro)
      return Produto.busca(pesquisado.setLimit(menor(maximo, limite)))
    },
  })
  lista.exibePesquisa = true

  /** Gives the most rows that the company wants listed; 0 for all. */
  async function carregaConfiguracoes(): Promise<number> {
    const configuracoes = await Configuracoes.busca(
      'isListasComImagem',
      'isUtilizaCombinacao',
      'getQuantidadeRegistrosListagemProdutos',
    )
    estado.exibeImagens = configuracoes.isListasComImagem
    estado.utilizaCombinacao = configuracoes.isUtilizaCombinacao
    return configuracoes.getQuantidadeRegistrosListagemProdutos
  }

  return {
    estado,
    lista,
    vitrine,
    /** Of what a row shows, whatever its texts leave empty. */
    alturaLinha: Math.max(0, quantidadeLinhasGrid * ALTURA_LINHA_GRID.PADRAO - MARGENS_LINHA),

    /** What is listed never belongs to another search than the one in the search bar. */
    async pesquisar(): Promise<void> {
      await lista.carrega().catch(() => {
        lista.linhas = []
      })
      lista.rolagem?.inicio()
    },

    /** All products of the groups again, without the search. */
    recarrega(): Promise<void> {
      estado.pesquisa = undefined
      return lista.carrega()
    },

    detalheProduto(linha: LinhaProduto): Promise<void> {
      const { idProduto } = linha
      return vitrine.abreDetalhe(linha, 'home-menu-lateral.produto-detalhe', { idProduto }, estado.exibeImagens)
    },

    combinacoesProduto({ idProduto }: LinhaProduto): void {
      navegacao.vai('home-menu-lateral.produto-listagem-combinacao', {
        idProduto,
        exibeImagemProduto: estado.exibeImagens,
      })
    },
  }
}

/** Of two limits that both may be missing. */
const menor = (a?: number, b?: number) => (a && b ? Math.min(a, b) : a || b)
