/** The customers among whom visits are planned several at a time. */
import type { Filtro } from '@/dados/db/BaseDadosFiltro'
import { VisaoDinamica } from '@/empresa/configurador/VisaoDinamica'

export const AtividadeClienteBrowserSelecao = {
  busca(filtro?: Filtro): Promise<{ idCliente: number }[]> {
    return VisaoDinamica.buscar<{ idCliente: number }>('AtividadeClienteBrowserSelecao', filtro)
  },
}
