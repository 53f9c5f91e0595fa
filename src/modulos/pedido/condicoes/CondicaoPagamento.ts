import { BaseDados } from '@/dados/db/BaseDados'
import { type CondicaoPagamento as RegistroCondicao, TIPO_VENCIMENTO } from '@/dados/model/condicoes'
import { Configuracoes } from '@/empresa/configuracoes/Configuracoes'
import { avaliaExpressao } from '@/empresa/configurador/avaliaExpressao'
import { ConfiguradorFormulario } from '@/empresa/configurador/ConfiguradorFormulario'
import { VornComboBoxProcessadorExpressao } from '@/empresa/configurador/opcoes/VornComboBoxProcessadorExpressao'
import { CondicaoListaPrecoProduto } from '@/modulos/lista-preco/CondicaoListaPrecoProduto'
import type { IdLista } from '@/modulos/lista-preco/produtoLista'

export interface OpcaoCondicao {
  chave: number
  /** As the layout's formula gives it. */
  valor?: string | number
  /** Only where the company's form has the term field. */
  tipoVencimento?: number
}

/** The payment terms that an order may choose from. */
export const CondicaoPagamento = {
  /** The active terms; given the ties to price lists, only those that are tied. */
  async busca(vinculos?: readonly { idCondicaoPagamento: number }[]): Promise<RegistroCondicao[]> {
    const ativas = await BaseDados.buscar('CondicaoPagamento', { ativo: 1 })
    if (!vinculos) return ativas
    const ids = new Set(vinculos.map(({ idCondicaoPagamento }) => idCondicaoPagamento))
    return ativas.filter(({ idCondicaoPagamento }) => ids.has(idCondicaoPagamento))
  },

  /**
   * The options, sorted by label. `listasPreco` are the representative's valid lists. With `isRemessa` the order starts
   * with the shipment term, so he must be able to choose it again.
   */
  async montaListaCondicoes(
    listasPreco: readonly IdLista[],
    idCondicaoPagamentoCliente?: number,
    isRemessa = false,
  ): Promise<OpcaoCondicao[]> {
    const lidas = await Configuracoes.busca('isUtilizaListaPrecoCondicaoPagamento', 'isCondicaoPagamentoPermiteAVista')
    const isPorLista = lidas.isUtilizaListaPrecoCondicaoPagamento && listasPreco.length > 0
    const condicoes = await CondicaoPagamento.busca(
      isPorLista ? await CondicaoListaPrecoProduto.buscaCondicao(listasPreco) : undefined,
    )
    const campo = buscaCampoCondicao()
    if (!campo) return ordena(condicoes.map(({ idCondicaoPagamento: chave, descricao: valor }) => ({ chave, valor })))

    const rotulo = VornComboBoxProcessadorExpressao.parser(campo.formula ?? '').valor
    const isOferecida = ({ idCondicaoPagamento, tipoVencimento }: RegistroCondicao) =>
      !lidas.isCondicaoPagamentoPermiteAVista ||
      idCondicaoPagamento === idCondicaoPagamentoCliente ||
      tipoVencimento === TIPO_VENCIMENTO.A_VISTA ||
      (isRemessa && tipoVencimento === TIPO_VENCIMENTO.REMESSA_TRANSPORTE)
    return ordena(condicoes.filter(isOferecida).map((condicao) => montaOpcao(condicao, rotulo)))
  },

  /**
   * Where only cash terms and the customer's own are offered, the term field is read-only unless it has two options or
   * more. Undefined for other companies: the layout decides.
   */
  async isSomenteLeitura(opcoes: readonly OpcaoCondicao[] = []): Promise<boolean | undefined> {
    return (await Configuracoes.isCondicaoPagamentoPermiteAVista()) ? opcoes.length <= 1 : undefined
  },
}

function buscaCampoCondicao() {
  return ConfiguradorFormulario.get('PedidoAdicionais').campos.find(({ name }) => name === 'idCondicaoPagamento')
}

function montaOpcao(condicao: RegistroCondicao, rotulo: string): OpcaoCondicao {
  const formaPagamento = condicao.formaPagamento || condicao.descricao
  const valor = avaliaExpressao(rotulo, { ...condicao, formaPagamento }) as OpcaoCondicao['valor']
  return { chave: condicao.idCondicaoPagamento, valor, tipoVencimento: condicao.tipoVencimento }
}

/** By plain comparison, not by the language's alphabet: capitals come first. */
function ordena(opcoes: OpcaoCondicao[]): OpcaoCondicao[] {
  return opcoes.sort(({ valor: a = '' }, { valor: b = '' }) => Number(a > b) - Number(a < b))
}
