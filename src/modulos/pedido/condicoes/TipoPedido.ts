/** The order type that the company's setting stands for, and whether customer and outbound type may replace it. */
import { Log } from '@/base/log/Log'
import { BaseDados } from '@/dados/db/BaseDados'
import { TipoPedido as Tipo } from '@/dados/model/pedidos'
import { Configuracoes } from '@/empresa/configuracoes/Configuracoes'

const { TIPO_PEDIDO } = Configuracoes.constantes

const TIPOS = [
  { tipo: Tipo.CONSUMO, inicial: TIPO_PEDIDO.CONSUMO, fixo: TIPO_PEDIDO.SEMPRE_CONSUMO },
  { tipo: Tipo.INDUSTRIALIZACAO, inicial: TIPO_PEDIDO.INDUSTRIALIZACAO, fixo: TIPO_PEDIDO.SEMPRE_INDUSTRIALIZACAO },
  { tipo: Tipo.REVENDA, inicial: TIPO_PEDIDO.REVENDA, fixo: TIPO_PEDIDO.SEMPRE_REVENDA },
  {
    tipo: Tipo.REVENDA_CONSUMIDOR,
    inicial: TIPO_PEDIDO.REVENDA_CONSUMIDOR,
    fixo: TIPO_PEDIDO.SEMPRE_REVENDA_CONSUMIDOR,
  },
]

export const TipoPedidoInicializador = {
  inicializa(configurado: number): Tipo | undefined {
    return TIPOS.find(({ inicial, fixo }) => configurado === inicial || configurado === fixo)?.tipo
  },
}

export const TipoPedido = {
  async isTipoPedidoEmpresaFixo(): Promise<boolean> {
    const configurado = await Configuracoes.getTipoPedido()
    return TIPOS.some(({ fixo }) => configurado === fixo)
  },

  /** The record for display; empty without an id, without a row and when the read fails. */
  async carregar(idTipoPedido: number | undefined): Promise<{ idTipoPedido?: number; descricao?: string }> {
    return (idTipoPedido && (await BaseDados.buscarPrimeiro('TipoPedido', { idTipoPedido }).catch(Log.error))) || {}
  },
}
