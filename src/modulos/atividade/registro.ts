/** What is entered when a visit's outcome is registered, and the company's rules for it. */
import { justificado } from '@/base/mensagem/Mensagem'
import { Data } from '@/base/utils/Data'
import { ValidaException } from '@/base/utils/ValidaException'
import { AcaoRegistro, type Atividade } from '@/dados/model/atividades'
import type { Cliente } from '@/dados/model/clientes'
import { inteiro } from '@/empresa/configuracoes/ajuste'
import { Configuracoes } from '@/empresa/configuracoes/Configuracoes'
import type { AtividadeEmEdicao } from './AtividadeEmEdicao'

/** The planned dates are those of the visit that replaces one not done. */
export interface RegistroVisita
  extends Pick<
    Atividade,
    | 'dataPrevistaInicial'
    | 'dataPrevistaFinal'
    | 'dataRealizadaInicial'
    | 'dataRealizadaFinal'
    | 'observacao'
    | 'checkinRealizado'
    | 'latitudeCheckin'
    | 'longitudeCheckin'
  > {
  acaoRegistrada: AcaoRegistro
  cliente: Partial<Cliente>
  /** A position request is under way. */
  desabilitaCheckin?: boolean
}

export type Exigencia = 'nao' | 'opcional' | 'obrigatorio'

export interface RegrasRegistro {
  checkin: Exigencia
  validaRaioCheckin: boolean
  /** Whole kilometres; no number when the setting is none, and then nothing is too far. */
  raioCheckin: number
  observacao: Record<AcaoRegistro, Exigencia>
}

export async function buscaRegrasRegistro(): Promise<RegrasRegistro> {
  const lidas = await Configuracoes.busca(
    'getUtilizaCheckin',
    'isValidaRaioCheckin',
    'getRaioCheckin',
    'getAceitaObservacaoAtividadeCancelamento',
    'getAceitaObservacaoAtividadeNaoRealizado',
  )
  return {
    checkin: exigencia(inteiro(lidas.getUtilizaCheckin)),
    validaRaioCheckin: lidas.isValidaRaioCheckin,
    raioCheckin: inteiro(lidas.getRaioCheckin),
    observacao: {
      [AcaoRegistro.REALIZADO]: 'opcional',
      [AcaoRegistro.NAO_REALIZADO]: exigencia(lidas.getAceitaObservacaoAtividadeNaoRealizado),
      [AcaoRegistro.CANCELADO]: exigencia(lidas.getAceitaObservacaoAtividadeCancelamento),
    },
  }
}

/** The three settings share their codes. */
function exigencia(codigo: number): Exigencia {
  const { NAO, SIM_OBRIGATORIO } = Configuracoes.constantes.UTILIZA_CHECKIN
  if (codigo === NAO) return 'nao'
  return codigo === SIM_OBRIGATORIO ? 'obrigatorio' : 'opcional'
}

export function criaRegistro(atividade: AtividadeEmEdicao, acaoRegistrada: AcaoRegistro, hoje: Date): RegistroVisita {
  const datas = {
    [AcaoRegistro.NAO_REALIZADO]: {
      dataPrevistaInicial: Data.removeHoraMinSeg(hoje),
      dataPrevistaFinal: Data.removeHoraMinSeg(hoje),
    },
    [AcaoRegistro.REALIZADO]: {
      dataRealizadaInicial: atividade.dataPrevistaInicial,
      dataRealizadaFinal: atividade.dataPrevistaFinal,
    },
    [AcaoRegistro.CANCELADO]: {},
  }
  const { cliente, checkinRealizado } = atividade
  return { acaoRegistrada, cliente, checkinRealizado, ...datas[acaoRegistrada] }
}

/** Throws the first reason for which the outcome can't be written as it was entered. */
export function validaDadosGravacao(
  registro: RegistroVisita,
  origem: Partial<Atividade>,
  regras: RegrasRegistro,
): void {
  const { acaoRegistrada } = registro
  if (acaoRegistrada === AcaoRegistro.REALIZADO) {
    if (regras.checkin === 'obrigatorio' && !registro.checkinRealizado) {
      throw new ValidaException('Para indicar que a atividade foi realizada é necessário fazer o checkin!')
    }
    validaPeriodo('realizada', registro.dataRealizadaInicial, registro.dataRealizadaFinal)
  }
  if (acaoRegistrada === AcaoRegistro.NAO_REALIZADO) {
    validaPeriodo('prevista', registro.dataPrevistaInicial, registro.dataPrevistaFinal)
    if (Number(registro.dataPrevistaInicial) <= Number(origem.dataPrevistaInicial)) {
      throw recusa('Não é possível remarcar atividade com data inferior a atividade origem!')
    }
  }
  if (regras.observacao[acaoRegistrada] === 'obrigatorio' && !registro.observacao?.trim()) {
    throw recusa('Informe o motivo de não realizar a atividade!')
  }
}

function validaPeriodo(tipo: 'prevista' | 'realizada', inicio?: Date, fim?: Date): void {
  if (!inicio) throw recusa(`Informe a data ${tipo} inicial!`)
  if (!fim) throw recusa(`Informe a data ${tipo} final!`)
  if (fim < inicio) throw recusa('A data final não pode ser inferior a data inicial!')
}

function recusa(texto: string): ValidaException {
  return new ValidaException(justificado(texto))
}
