/** The settings that an order keeps at hand. Those that can't be read get their defaults. */
import { Log } from '@/base/log/Log'
import { BaseDados } from '@/dados/db/BaseDados'
import type { Destacador } from '@/dados/model/pedidos'
import { Configuracoes } from '@/empresa/configuracoes/Configuracoes'
import type { ObjetoPedido } from '../ObjetoPedido'

/** The server's tax service reads these names. */
export interface ConfiguracoesPedido {
  empresaEnquadramentoSimples: number
  rateioDespesa: boolean
  percentualIcms: number
  estado: string
  atividadeEmpresa: string | number
  destacadores?: Destacador[]
  posicionaAgrupadorSelecionado: number | false
  aceitaDescontoEspecial: number
}

export async function buscaConfiguracoes(): Promise<ConfiguracoesPedido> {
  const [lidas, destacadores] = await Promise.all([
    Configuracoes.busca(
      'getEmpresaEnquadramentoSimples',
      'isCalculaIpiFrete',
      'getEmpresaPercentualIcms',
      'getEmpresaEstado',
      'getAtividadeEmpresa',
      'getPosicionaAgrupadorSelecionado',
      'getAceitaDescontoEspecial',
    ).catch(Log.error),
    BaseDados.buscar('Destacador').catch(Log.error),
  ])
  return {
    // 2 is the setting's `NAO`: the company isn't under the Simples Nacional tax regime.
    empresaEnquadramentoSimples: lidas?.getEmpresaEnquadramentoSimples ?? 2,
    rateioDespesa: lidas?.isCalculaIpiFrete ?? false,
    percentualIcms: lidas?.getEmpresaPercentualIcms ?? 0,
    estado: lidas?.getEmpresaEstado ?? '',
    atividadeEmpresa: lidas?.getAtividadeEmpresa ?? 0,
    destacadores,
    posicionaAgrupadorSelecionado: lidas?.getPosicionaAgrupadorSelecionado ?? false,
    aceitaDescontoEspecial: lidas?.getAceitaDescontoEspecial ?? 0,
  }
}

/** The instalments are shown only where the company looks at their minimum. */
export async function buscaEmMemoria(): Promise<ObjetoPedido['emMemoria']> {
  const lidas = await Configuracoes.busca('isCalculaTributacao', 'isValidaValorParcelaMinima').catch(Log.error)
  const condicoes = lidas?.isValidaValorParcelaMinima
    ? await BaseDados.buscar('CondicaoPagamento').catch(Log.error)
    : []
  return { isCalculaTributacao: lidas?.isCalculaTributacao ?? false, condicoesParceladas: condicoes ?? [] }
}
