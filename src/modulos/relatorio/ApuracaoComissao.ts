/** The representative's commissions, as the company assessed them period by period. */
import { BaseDados } from '@/dados/db/BaseDados'
import type { ApuracaoComissaoRepresentante } from '@/dados/model/faturamento'
import { VisaoDinamica } from '@/empresa/configurador/VisaoDinamica'

export const ApuracaoComissao = {
  /** Newest first, as whole records: the company's layout needn't name the days of the period. */
  async busca() {
    const apuracoes = await VisaoDinamica.buscar<ApuracaoComissaoRepresentante>(
      'ApuracaoComissaoRepresentante',
      undefined,
      undefined,
      true,
    )
    return apuracoes.sort((a, b) => Number(b.dataInicialApuracao) - Number(a.dataInicialApuracao))
  },

  carregar(dataInicialApuracao?: Date, dataFinalApuracao?: Date): Promise<ApuracaoComissaoRepresentante | undefined> {
    return BaseDados.buscarPrimeiro('ApuracaoComissaoRepresentante', { dataInicialApuracao, dataFinalApuracao })
  },
}
