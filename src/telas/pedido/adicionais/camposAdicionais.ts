/** The options and locks that the order and the company's settings give to the fields of the additional data. */
import { TipoPedido, tipoPedidoDisponiveis } from '@/dados/model/pedidos'
import { Configuracoes } from '@/empresa/configuracoes/Configuracoes'
import type { AlteracaoCampo } from '@/empresa/configurador/camposFormulario'
import { CondicaoPagamento } from '@/modulos/pedido/condicoes/CondicaoPagamento'
import type { ObjetoPedido } from '@/modulos/pedido/ObjetoPedido'

const { ACEITA_DESCONTO_ESPECIAL, ACEITA_DESCONTO_ESPECIAL2 } = Configuracoes.constantes

export async function buscaCamposAdicionais(pedido: ObjetoPedido): Promise<AlteracaoCampo[]> {
  const { configuracoes, cliente, listaCondicoesPagamento, idCondicaoPagamento } = pedido
  const [lidas, isCondicaoFixa] = await Promise.all([
    Configuracoes.busca(
      'isUtilizaRegraTributariaICMS',
      'isPercentualDescontoItemEspecialCliente',
      'getAceitaDescontoEspecial2',
    ),
    CondicaoPagamento.isSomenteLeitura(listaCondicoesPagamento),
  ])
  // The company may have deleted the order's term since, and then he has to choose another.
  const isCondicaoExcluida =
    !!idCondicaoPagamento && !listaCondicoesPagamento?.some(({ chave }) => chave === idCondicaoPagamento)
  const isDescontoNoItem = lidas.isPercentualDescontoItemEspecialCliente
  const aceitaNaoInscrito =
    configuracoes?.estado === 'RS' && !lidas.isUtilizaRegraTributariaICMS && cliente.contribuinteEstadual
  return [
    {
      name: 'idCondicaoPagamento',
      valores: listaCondicoesPagamento?.map(({ chave, valor = '' }) => ({ chave, valor: String(valor) })),
      ...(isCondicaoFixa !== undefined && { disabled: isCondicaoFixa && !isCondicaoExcluida }),
    },
    { name: 'tipoTransacao', valores: pedido.listaTransacoesDisponiveis },
    {
      name: 'idDescontoEspecial',
      disabled: isDescontoNoItem || configuracoes?.aceitaDescontoEspecial === ACEITA_DESCONTO_ESPECIAL.EXB,
    },
    {
      name: 'idDescontoEspecial2',
      disabled: isDescontoNoItem || lidas.getAceitaDescontoEspecial2 === ACEITA_DESCONTO_ESPECIAL2.EXB,
    },
    {
      name: 'tipoPedido',
      valores: tipoPedidoDisponiveis
        .filter(({ idTipoPedido }) => idTipoPedido !== TipoPedido.REVENDA_CONSUMIDOR || aceitaNaoInscrito)
        .map(({ idTipoPedido, descricao }) => ({ chave: idTipoPedido, valor: descricao })),
    },
  ]
}
