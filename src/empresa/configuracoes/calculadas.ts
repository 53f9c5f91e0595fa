/** The accessors that look at more than one row, or answer with more than a value. */
import { Sessao } from '@/base/sessao/Sessao'
import { inteiro, type Valor } from './ajuste'
import { tabela } from './tabela'

/** Reads the setting of a key; `padrao` stands in for an absent row. */
export type Leitor = <P extends Valor>(chave: string, padrao: P) => Promise<string | P>

const TIPOS_TRANSACAO = [
  tabela.TIPO_TRANSACAO_VENDA,
  tabela.TIPO_TRANSACAO_TROCA,
  tabela.TIPO_TRANSACAO_BONIFICACAO,
  tabela.TIPO_TRANSACAO_CONSIGNACAO,
  tabela.TIPO_TRANSACAO_COMODATO,
  tabela.TIPO_TRANSACAO_FEIRA,
]

export const calculadas = {
  async getExibeImagemProduto(le: Leitor): Promise<number> {
    const { constantes, padrao } = tabela.EXIBE_IMAGEM_PRODUTO
    return inteiro((await le(constantes.CHAVE, undefined)) || (await le(constantes.CHAVE_OLD, padrao)))
  },

  /** Whether lists show the products' pictures: those of a demonstration profile always do. */
  async isListasComImagem(le: Leitor): Promise<boolean> {
    const { SIM } = tabela.EXIBE_IMAGEM_PRODUTO.constantes
    return !!Sessao.perfil?.isTipoDemonstracao() || (await calculadas.getExibeImagemProduto(le)) === SIM
  },

  /** How many transaction types the company accepts. */
  async getQuantidadeTransacoesUtiliza(le: Leitor): Promise<number> {
    const valores = await Promise.all(TIPOS_TRANSACAO.map(({ constantes, padrao }) => le(constantes.CHAVE, padrao)))
    return valores.filter((valor) => inteiro(valor) === 1).length
  },

  /** A member of `UTILIZA_TIPO_TRANSACAO`: whether the screens offer a choice of transaction type. */
  async getUtilizaTipoTransacao(le: Leitor): Promise<1 | 2> {
    const { SIM, NAO } = tabela.UTILIZA_TIPO_TRANSACAO.constantes
    return (await calculadas.getQuantidadeTransacoesUtiliza(le)) > 1 ? SIM : NAO
  },

  async isUtilizaListaPrecoCondicaoPagamento(le: Leitor): Promise<boolean> {
    const desconto = tabela.PERCENTUAL_DESCONTO_ITEM
    const { CHAVE, SIM, NAO } = tabela.UTILIZA_LISTA_PRECO_CONDICAO_PAGAMENTO.constantes
    const ligado = inteiro(await le(desconto.constantes.CHAVE, desconto.padrao))
    const padrao = ligado === desconto.constantes.LISTA_PRECO_CONDICAO_PAGAMENTO ? SIM : NAO
    return inteiro(await le(CHAVE, padrao)) === SIM
  },

  /** For the product search, to which all three kinds of customer lists count as such. */
  async isUtilizaListaPrecoClienteBuscaProdutos(
    le: Leitor,
  ): Promise<{ isUtilizaListaPrecoCliente: boolean; valor: number }> {
    const { constantes, padrao } = tabela.TIPO_LISTA_PRECO
    const valor = inteiro(await le(constantes.CHAVE, padrao))
    return { isUtilizaListaPrecoCliente: [2, 3, 4].includes(valor), valor }
  },
}
