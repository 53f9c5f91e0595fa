/** The forms of an order's additional data and of its items, with every field that the order screens act on. */

import type { CampoFormulario } from '@/empresa/configurador/layouts'
import type { ValoresConfiguracoes } from '../configuracoes'
import type { Formulario } from './formato'

/** Without a formula the screen gives the options. */
const escolha = (name: string, titulo: string, formula?: string): CampoFormulario => ({
  name,
  type: 'combo-browser',
  titulo,
  ...(formula && { formula }),
})

const numero = (name: string, titulo: string, decimal: number | string, maxlength = 10): CampoFormulario => ({
  name,
  type: 'number',
  titulo,
  maxlength,
  decimal,
})

const calculado = (name: string, titulo: string, formula: string): CampoFormulario => ({
  name,
  type: 'number',
  titulo,
  formula,
  disabled: true,
})

const obrigatorio = (campo: CampoFormulario): CampoFormulario => ({ ...campo, required: true })

const TRANSPORTADORES = 'idTransportador as descricao for Transportador status Ativo'
const FRETES = 'idTipoFrete as descricao for TipoFrete'
const DESCONTOS_ESPECIAIS = 'idDescontoEspecial as descricao for DescontoEspecial'

const ENTREGA: CampoFormulario = { name: 'dataEntrega', type: 'date', titulo: 'Data de Entrega' }
const LISTA = escolha('idListaPrecoProduto', 'Lista de Preço', 'idListaPrecoProduto as descricao for ListaPrecoProduto')
const ORDEM_COMPRA: CampoFormulario = { name: 'ordemCompra', type: 'text', titulo: 'Ordem Compra', maxlength: 16 }

export const PEDIDO_ADICIONAIS: Formulario = {
  nome: 'PedidoAdicionais',
  campos: [
    obrigatorio(ENTREGA),
    escolha('tipoTransacao', 'Transação'),
    escolha('tipoPedido', 'Tipo de Pedido', 'idTipoPedido as descricao for TipoPedido'),
    escolha('idEspecieSaida', 'Espécie de Saída', 'idEspecieSaida as descricao for EspecieSaida'),
    ORDEM_COMPRA,
    escolha(
      'idVendedorInterno',
      'Vendedor Interno',
      'idRepresentante as descricao for Representante status Situacao:A|I where Tipo_Representante = 3',
    ),
    obrigatorio(
      escolha(
        'idCondicaoPagamento',
        'Condição de pagamento',
        'idCondicaoPagamento as descricao for CondicaoPagamento status Ativo',
      ),
    ),
    LISTA,
    escolha('idDescontoEspecial', 'Desconto Especial', DESCONTOS_ESPECIAIS),
    escolha('idDescontoEspecial2', 'Segundo Desconto Especial', DESCONTOS_ESPECIAIS),
    obrigatorio(escolha('idTransportador', 'Transportador', TRANSPORTADORES)),
    escolha('tipoFrete', 'Frete Transportador', FRETES),
    escolha('idTransportadorRedespacho', 'Redespacho', TRANSPORTADORES),
    escolha('tipoFreteRedespacho', 'Frete Redespacho', FRETES),
    numero('frete', 'Valor Frete', 2),
  ],
}

export function formularioItem(configuracoes: ValoresConfiguracoes): Formulario {
  // A surcharge in money either enters the price itself or only yields the percentage.
  const viraPercentual = Number(configuracoes['config.sistema.mobile.geraPercentualAcrescimoValor']) === 1
  return {
    nome: 'ItemPedido',
    campos: [
      { name: 'sequencia', type: 'number', titulo: 'Item', maxlength: 4, disabled: true },
      { titulo: 'Produto', formula: "idProduto + ' - ' + produto.descricao" },
      LISTA,
      obrigatorio(numero('quantidade', 'Quantidade', 'produto.casasDecimaisQuantidade')),
      obrigatorio(numero('valorUnitario', 'Valor Unitário Bruto', 'produto.casasDecimaisPreco')),
      numero('percentualDesconto', '% Desconto', 2, 4),
      numero('percentualAcrescimo', '% Acréscimo', 2, 5),
      numero(viraPercentual ? 'valorAcrescimoVirtual' : 'valorAcrescimo', 'Valor Acréscimo', 2),
      numero('curso', 'Curso', 4),
      calculado(
        'valorUnitarioLiquido',
        'Valor Unitário Líquido',
        'valorUnitarioLiquido | money:produto.casasDecimaisPreco',
      ),
      calculado('valorTotalLiquido', 'Valor Total', 'valorTotalLiquido | money'),
      ORDEM_COMPRA,
      ENTREGA,
      { name: 'observacao', type: 'textarea', titulo: 'Observação', maxlength: 300 },
    ],
  }
}
