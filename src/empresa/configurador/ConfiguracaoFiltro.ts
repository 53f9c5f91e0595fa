import { guardaOpcao, leOpcoes } from '@/base/utils/registroGuardado'

export const ExibicaoProdutos = {
  CHAVE: 'exibicaoProdutos',
  LISTA: 1,
  CARROSEL: 2,
  /** Offered on tablets only. */
  GRID: 3,
} as const

export const ProdutosVendidosAnteriormente = { CHAVE: 'produtosVendidosAnteriormente' } as const

export const QuantidadeHistoricoProduto = { CHAVE: 'quantidadeHistoricoProduto' } as const

export interface OpcoesExibicao {
  /** A member of `ExibicaoProdutos`. */
  exibicaoProdutos: number
  /** Marked: only products already sold to the order's customer. */
  produtosVendidosAnteriormente: { marcado: boolean }
  /** Lines of past sales for each product. */
  quantidadeHistoricoProduto: number
}

const PADROES: OpcoesExibicao = {
  exibicaoProdutos: ExibicaoProdutos.LISTA,
  produtosVendidosAnteriormente: { marcado: false },
  quantidadeHistoricoProduto: 2,
}

/** How the user wants products shown, kept on the device under "ConfiguracaoFiltro-" and the company's context. */
export const ConfiguracaoFiltro = {
  getCampos(chave: string): OpcoesExibicao {
    return leOpcoes(chave, PADROES)
  },

  saveCampos<K extends keyof OpcoesExibicao>(chave: string, configuracao: K, dado: OpcoesExibicao[K]): void {
    guardaOpcao(chave, PADROES, configuracao, dado)
  },
}
