/** Shares a visit as a text, with the marks by which messengers show words in bold. */
import { Log } from '@/base/log/Log'
import { DIAS_SEMANA } from '@/base/utils/Data'
import { Compartilhamento } from '@/empresa/Compartilhamento'
import type { AtividadeListada } from '@/modulos/atividade/Atividade'
import { SITUACOES } from './situacoes'

const TRACO = '--------------------------- '

export function compartilhamentoAtividade(atividade: AtividadeListada): Promise<void> {
  // Start and end fall back separately: a visit begun but not ended shows its real start beside
  // its planned end. The weekday below is taken from this same start.
  const inicio = atividade.dataRealizadaInicial ?? atividade.dataPrevistaInicial
  const fim = atividade.dataRealizadaFinal ?? atividade.dataPrevistaFinal
  // A status that `SITUACOES` lacks, or a visit with no customer, leaves the label with nothing
  // after it. The line itself stays, so the layout is the same for every visit.
  const linhas = [
    TRACO,
    '*ATIVIDADE* ',
    `*- Status :* ${SITUACOES.get(atividade.status)?.texto ?? ''}`,
    `*- Data/Hora Início :* ${inicio.toLocaleString()}`,
    `*- Data/Hora Fim :* ${fim.toLocaleString()}`,
    `*- Dia da semana :* ${DIAS_SEMANA[inicio.getDay()]}`,
    `*- Representante :* ${atividade.descricaoUsuario}`,
    `*- Cliente :* ${atividade.cliente?.razaoSocial ?? ''}`,
    '*- Descrição da atividade :* ',
    atividade.descricao ?? '',
    TRACO,
  ]
  // A rejected share is logged here and goes no further, so the caller can't tell it from a
  // successful one.
  return Compartilhamento.Todos(linhas.join('\n'), 'Atividade').catch(Log.error)
}
