import { Data } from '@/base/utils/Data'
import type { AtividadeListada } from '@/modulos/atividade/Atividade'

/** The visits by the local midnight of their planned start, each day's in the order given. */
export function porDia(atividades: readonly AtividadeListada[]): Map<number, AtividadeListada[]> {
  const dias = new Map<number, AtividadeListada[]>()
  for (const atividade of atividades) {
    const dia = Data.removeHoraMinSeg(atividade.dataPrevistaInicial).getTime()
    const doDia = dias.get(dia)
    if (doDia) doDia.push(atividade)
    else dias.set(dia, [atividade])
  }
  return dias
}
