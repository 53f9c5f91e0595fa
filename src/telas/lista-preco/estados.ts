/** The screens of the price lists. */
import type { SemParametros } from '@/base/navegacao/navegacao'
import type { TabelaEstados } from '@/componentes/TabelaEstados'

interface EstadosListaPreco {
  'home-menu-lateral.lista-preco-produto-listagem': SemParametros
  'home-menu-lateral.faixa-lista-preco-produto-listagem': { idListaPrecoProduto: number }
}

declare module '@/base/navegacao/navegacao' {
  interface Estados extends EstadosListaPreco {}
}

export const estadosListaPreco: TabelaEstados<EstadosListaPreco> = {
  'home-menu-lateral.lista-preco-produto-listagem': {
    pagina: () => import('./lista-preco-produto-listagem.vue'),
    entidade: 'ListaPrecoProduto',
  },
  'home-menu-lateral.faixa-lista-preco-produto-listagem': {
    pagina: () => import('./faixa-lista-preco-produto-listagem.vue'),
    entidade: 'FaixaListaPrecoProduto',
  },
}
