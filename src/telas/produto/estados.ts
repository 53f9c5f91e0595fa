/** The screens of the product catalogue. */
import type { Acao } from '@/base/navegacao/navegacao'
import type { TabelaEstados } from '@/componentes/TabelaEstados'
import type { ParametrosListagem } from '@/modulos/produto/RedirecionaListagem'
import type { ParametrosAgrupador } from '@/telas/agrupador/ListAgrupadorController'

/**
 * Ties the name of each screen to the parameters it takes. Those marked optional are either filled
 * in by the table below or depend on whether pictures are shown.
 */
interface EstadosProduto {
  'home-menu-lateral.produto-listagem': ParametrosAgrupador
  'home-menu-lateral.produto-listagem-detalhe': ParametrosListagem
  'home-menu-lateral.produto-detalhe': {
    action?: Acao
    idProduto: number
    exibeImagemProduto?: boolean
    /**
     * The paths that the list has already read, passed along by `abreDetalhe`; undefined where
     * pictures aren't shown.
     */
    imagens?: string[]
  }
  'home-menu-lateral.produto-lista-preco': { idProduto: number }
  'home-menu-lateral.produto-listagem-combinacao': { idProduto: number; exibeImagemProduto?: boolean }
  'home-menu-lateral.produto-combinacao-detalhe': {
    action?: Acao
    idProduto: number
    idCombinacao: number
    exibeImagemProduto?: boolean
    imagens?: string[]
  }
  'home-menu-lateral.produto-aplicacao': { idProduto: number }
}

/**
 * Declaration merging adds these names to the `Estados` of the navigation module. `abreDetalhe`
 * looks up its key parameters there, so a detail screen opened without its ids doesn't compile.
 */
declare module '@/base/navegacao/navegacao' {
  interface Estados extends EstadosProduto {}
}

/**
 * Each page sits behind a function with a dynamic import, so its module is loaded when that
 * function is called and not together with this table.
 */
export const estadosProduto: TabelaEstados<EstadosProduto> = {
  'home-menu-lateral.produto-listagem': {
    // A page from outside this folder, which learns from `stateDestino` the name of the product
    // list.
    pagina: () => import('@/telas/agrupador/list-agrupador.vue'),
    entidade: 'Produto',
    parametros: { stateDestino: 'home-menu-lateral.produto-listagem-detalhe' },
  },
  'home-menu-lateral.produto-listagem-detalhe': { pagina: () => import('./produto-listagem.vue'), entidade: 'Produto' },
  'home-menu-lateral.produto-detalhe': {
    // `action` is given here, so the lists pass only ids and pictures.
    pagina: () => import('./produto-detalhe.vue'),
    entidade: 'Produto',
    parametros: { action: 'consultar' },
  },
  'home-menu-lateral.produto-lista-preco': {
    pagina: () => import('./produto-lista-preco.vue'),
    entidade: 'ProdutoListaPreco',
  },
  'home-menu-lateral.produto-listagem-combinacao': {
    pagina: () => import('./produto-listagem-combinacao.vue'),
    entidade: 'ProdutoBrowserCombinacao',
  },
  'home-menu-lateral.produto-combinacao-detalhe': {
    pagina: () => import('./produto-combinacao-detalhe.vue'),
    entidade: 'ProdutoCombinacao',
    parametros: { action: 'consultar' },
  },
  'home-menu-lateral.produto-aplicacao': { pagina: () => import('./produto-aplicacao.vue') },
}
