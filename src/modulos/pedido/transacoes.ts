/** The six transaction types: what each is called, and where its quantity and its total stand. */
import {
  TIPO_TRANSACAO_BONIFICACAO,
  TIPO_TRANSACAO_COMODATO,
  TIPO_TRANSACAO_CONSIGNACAO,
  TIPO_TRANSACAO_FEIRA,
  TIPO_TRANSACAO_TROCA,
  TIPO_TRANSACAO_VENDA,
} from '@/dados/model/pedidos'
import { Configuracoes } from '@/empresa/configuracoes/Configuracoes'

const transacao = <T extends number, N extends string, Q extends string>(
  tipo: T,
  descricao: string,
  nome: N,
  quantidade: Q,
) =>
  ({
    tipo,
    descricao,
    /** The field of a product browser's row. */
    quantidade,
    /** The field of the order. */
    total: `valorTransacao${nome}`,
    /** The setting that tells whether the company accepts the type. */
    configuracao: `getTipoTransacao${nome}`,
  }) as const

export const TRANSACOES = [
  transacao(TIPO_TRANSACAO_VENDA, 'Venda', 'Venda', 'quantidade'),
  transacao(TIPO_TRANSACAO_TROCA, 'Troca', 'Troca', 'quantidadeTroca'),
  transacao(TIPO_TRANSACAO_BONIFICACAO, 'Bonificação', 'Bonificacao', 'quantidadeBonificacao'),
  transacao(TIPO_TRANSACAO_CONSIGNACAO, 'Consignação', 'Consignacao', 'quantidadeConsignacao'),
  transacao(TIPO_TRANSACAO_COMODATO, 'Comodato', 'Comodato', 'quantidadeComodato'),
  transacao(TIPO_TRANSACAO_FEIRA, 'Feira', 'Feira', 'quantidadeFeira'),
] as const

export type Transacao = (typeof TRANSACOES)[number]

/** To be read with a screen's other settings, for `transacoesAceitas`. */
export const CONFIGURACOES_TRANSACOES = TRANSACOES.map(({ configuracao }) => configuracao)

/** A company that has switched none on sells. */
export function transacoesAceitas(lidas: Record<Transacao['configuracao'], number>): Transacao[] {
  const { SIM } = Configuracoes.constantes.UTILIZA_TIPO_TRANSACAO
  const aceitas = TRANSACOES.filter(({ configuracao }) => lidas[configuracao] === SIM)
  return aceitas.length ? aceitas : [TRANSACOES[0]]
}

export function buscaTransacao(tipoTransacao: number | undefined): Transacao | undefined {
  return TRANSACOES.find(({ tipo }) => tipo === tipoTransacao)
}

export function getDescricaoTipoTransacao(tipoTransacao: number | undefined): string {
  return buscaTransacao(tipoTransacao)?.descricao ?? ''
}

/** In an order of several types only the sales have discounts and surcharges. */
export function temDescontos(tipoTransacao: number | undefined, isTipoTransacaoUnicaPedido: boolean): boolean {
  return tipoTransacao === TIPO_TRANSACAO_VENDA || isTipoTransacaoUnicaPedido
}

/** Exchanges, bonuses and loans aren't paid for: such an order has a shipment term, whoever its customer is. */
export function isRemessa(tipoTransacao: number | undefined): boolean {
  return [TIPO_TRANSACAO_TROCA, TIPO_TRANSACAO_BONIFICACAO, TIPO_TRANSACAO_COMODATO].includes(tipoTransacao ?? 0)
}
