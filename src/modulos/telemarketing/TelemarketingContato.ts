/** The calls that the company's telemarketing made to the representative's customers. */
import { BaseDados } from '@/dados/db/BaseDados'
import { BaseDadosFiltro, type Filtro } from '@/dados/db/BaseDadosFiltro'
import type { ContatoTelemarketingNovo } from '@/dados/model/atividades'
import { VisaoDinamica } from '@/empresa/configurador/VisaoDinamica'

export const TelemarketingContato = {
  busca(idCliente: number) {
    return VisaoDinamica.buscar<ContatoTelemarketingNovo>('ContatoTelemarketing', { idCliente })
  },

  /** The contacts of all customers from the first day to the last. */
  buscaPeriodo(dataInicial: Date, dataFinal: Date, filtro?: Filtro) {
    const periodo = BaseDadosFiltro.create(filtro).addPeriodo(
      'ContatoTelemarketingNovo.Data_Hora',
      dataInicial,
      dataFinal,
    )
    return VisaoDinamica.buscar<ContatoTelemarketingNovo>('ContatoTelemarketingPeriodo', periodo)
  },

  async buscaObservacao(idContato: number): Promise<string | undefined> {
    return (await BaseDados.buscarPrimeiro('ContatoTelemarketingObservacaoNovo', { idContato }))?.observacao
  },
}
