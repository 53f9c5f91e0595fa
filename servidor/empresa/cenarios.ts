/** Other ways in which the same company could work: between them they reach the branches of taking an order. */
import { CONFIGURACOES, type ValoresConfiguracoes } from './configuracoes'

interface Cenario {
  configuracoes: ValoresConfiguracoes
  /** The phones keep to their built-in forms. */
  semFormularios?: boolean
}

const com = <C extends string>(outras: ValoresConfiguracoes<C>): Cenario => ({
  configuracoes: { ...CONFIGURACOES, ...outras },
})

const CENARIOS = {
  padrao: com({}),

  /** Sells by the box, and refuses where the usual company only warns. */
  caixas: com({
    'config.aceitaGradeFechada': 'true',
    'config.sistema.mobile.exibeHistoricoBrowserProduto': 1,
    'config.utilizaListaPrecoCondicaoPagamento': 1,
    'config.bloqueiaSelecaoProdutosSemEstoque': 1,
    'config.bloqueiaQuantidadeMinimaVenda': 2,
    'config.bloqueiaQuantidadeMultiplaVenda': 1,
    'config.itensRepetidosPedido': 3,
    'config.utilizaSaldoFlex': 4,
    'config.aceitaBotaoCalculo': 1,
    'config.aceitaCondicaoPagamento': 6, // the customer's own term, or cash
  }),

  /** Several transaction types in one order, without sizes and without the server's taxes. */
  misto: com({
    'config.sistema.mobile.tipoTransacaoUnicaPedido': 2,
    'config.sistema.mobile.utilizaMixProdutos': 1,
    'config.utilizaListaPrecoValorFixo': 1,
    'config.utilizaOrdemCompra': 3, // one for each item
    'config.aceitaDataEntregaItem': 3, // starts with the order's
    'config.aceitaDescontoEspecial': 1,
    'config.aceitaDescontoEspecial2': 1,
    'config.aceitaGrade': 'false',
    'config.sistema.mobile.calculaTributacao': 2,
  }),

  /** Items come without a price list here, so orders take a representative who is bound to none. */
  precosCliente: com({
    'config.tipoListaPreco': 3, // agreed prices, and the product's own for the rest
    'config.sistema.mobile.localAceitacaoQuantidadeItem': 2, // in the product's pop-up
  }),

  /** Nearly everything is left to the phones' defaults; wants the same representative. */
  minimo: {
    configuracoes: {
      'config.tipoListaPreco': 4, // agreed prices, and the customer's standard list for the rest
      'config.utilizaListaPreco': 1,
    },
    semFormularios: true,
  },
} satisfies Record<string, Cenario>

export type NomeCenario = keyof typeof CENARIOS

const NOMES_CENARIOS = Object.keys(CENARIOS) as NomeCenario[]

export function buscaCenario(nome: NomeCenario = 'padrao'): Cenario {
  if (!NOMES_CENARIOS.includes(nome)) throw new Error(`Cenário ${nome} não existe. Há: ${NOMES_CENARIOS.join(', ')}`)
  return CENARIOS[nome]
}
