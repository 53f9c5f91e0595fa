import { Log } from '@/base/log/Log'
import { BaseDados } from '@/dados/db/BaseDados'
import { BaseDadosEntidade } from '@/dados/db/BaseDadosEntidade'
import { TipoPercentualCondicaoPagamento } from '@/dados/model/condicoes'
import { Configuracoes } from '@/empresa/configuracoes/Configuracoes'
import { type Percentual, seisEntradas } from '../calculo/cascata'
import type { ObjetoPedido } from '../ObjetoPedido'

/** No entries, a type of 0 and a collection place of 0 each mean that there is nothing to change. */
export interface DadosCondicao {
  /** Six, none of them negative. */
  descontos: Percentual[]
  tipoPercentualCondicaoPagamento: number
  idLocalCobranca: number
}

type Capa = Partial<
  Pick<ObjetoPedido, 'listaDescontoAcrescimo' | 'tipoPercentualCondicaoPagamento' | 'idLocalCobranca'>
>

const SEM_DESCONTOS = { descontos: [], tipoPercentualCondicaoPagamento: 0 }

/** What a payment term brings to an order's header: its percentages, their direction, and its collection place. */
export const CondicaoPagamentoAcrescimo = {
  busca(idCondicaoPagamento: number | undefined) {
    return BaseDados.buscar('CondicaoPagamentoAcrescimo', { idCondicaoPagamento })
  },

  /**
   * Fails when the percentages can't be read, or the order would keep another term's. An unread `idLocalCobranca` is 0.
   */
  async carregaDados(idCondicaoPagamento: number | undefined): Promise<DadosCondicao> {
    const [descontos, idLocalCobranca] = await Promise.all([
      carregaDescontos(idCondicaoPagamento),
      carregaLocalCobranca(idCondicaoPagamento).catch(Log.error),
    ])
    return { ...descontos, idLocalCobranca: idLocalCobranca ?? 0 }
  },

  aplica({ descontos, tipoPercentualCondicaoPagamento, idLocalCobranca }: DadosCondicao, capa: Capa): void {
    if (descontos.length) capa.listaDescontoAcrescimo = seisEntradas(descontos)
    if (tipoPercentualCondicaoPagamento) capa.tipoPercentualCondicaoPagamento = tipoPercentualCondicaoPagamento
    if (idLocalCobranca) capa.idLocalCobranca = idLocalCobranca
  },
}

/** The table's percentages are signed, zero or less for a discount. The last row's sign decides for all of them. */
async function carregaDescontos(idCondicaoPagamento: number | undefined) {
  if (!(await Configuracoes.isBuscaDescontoAcrescimoCondicaoPagamento())) return SEM_DESCONTOS
  if (!BaseDadosEntidade.isPossuiEntidade('CondicaoPagamentoAcrescimo', BaseDados.getConexao())) return SEM_DESCONTOS
  const linhas = await CondicaoPagamentoAcrescimo.busca(idCondicaoPagamento)
  const { ACRESCIMO, DESCONTO } = TipoPercentualCondicaoPagamento
  const ultima = linhas.at(-1)
  const direcao = ultima?.percentual !== undefined && ultima.percentual <= 0 ? DESCONTO : ACRESCIMO
  return {
    descontos: seisEntradas(linhas.map(({ percentual }) => ({ percentual: percentual && Math.abs(percentual) }))),
    tipoPercentualCondicaoPagamento: ultima ? direcao : 0,
  }
}

async function carregaLocalCobranca(idCondicaoPagamento: number | undefined): Promise<number | undefined> {
  if (!(await Configuracoes.isAceitaLocalCobrancaoCondicaoPagamento())) return 0
  return (await BaseDados.buscarPrimeiro('CondicaoPagamento', { idCondicaoPagamento }))?.idLocalCobranca
}
