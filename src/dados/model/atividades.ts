/** Visits, routes and telemarketing contacts. */

export interface Atividade {
  idAtividade: number
  idAtividadeBlv?: number
  idCliente?: number
  /** An `AtividadeStatus`. */
  status?: number
  /** An `AtividadeTipo`. */
  tipo?: number
  dataPrevistaInicial?: Date
  dataPrevistaFinal?: Date
  dataRealizadaInicial?: Date
  dataRealizadaFinal?: Date
  usuario?: string
  usuarioCriador?: string
  descricao?: string
  observacao?: string
  checkinRealizado?: number | boolean
  latitudeCheckin?: number
  longitudeCheckin?: number
}

export interface Rota {
  idRota: number
  /** 0 for Sunday to 6 for Saturday. */
  diaSemana?: number
  /** Repeat period in weeks. */
  periodicidade?: number
  dataInicioRota?: Date
  descricao?: string
  idRepresentante?: number
}

export interface RotaItem {
  idRota: number
  idCliente: number
  sequencia?: number
}

export interface ContatoTelemarketingNovo {
  idContato: number
  idCliente?: number
  dataHora?: Date
  idAcao?: number
  idOperador?: number
  nomeContato?: string
  dataRetorno?: Date
}

export interface ContatoTelemarketingObservacaoNovo {
  idContato: number
  observacao?: string
}

/** Action chosen when a visit is registered. Map it to an `AtividadeStatus` by name: the numbers differ. */
export const AcaoRegistro = {
  NAO_REALIZADO: 1,
  REALIZADO: 2,
  CANCELADO: 3,
} as const
export type AcaoRegistro = (typeof AcaoRegistro)[keyof typeof AcaoRegistro]

/** Status of an activity. */
export const AtividadeStatus = {
  PENDENTE: 1,
  REALIZADO: 2,
  NAO_REALIZADO: 3,
  CANCELADO: 4,
} as const
export type AtividadeStatus = (typeof AtividadeStatus)[keyof typeof AtividadeStatus]

/** Kind of an activity. */
export const AtividadeTipo = {
  VISITA: 1,
} as const
export type AtividadeTipo = (typeof AtividadeTipo)[keyof typeof AtividadeTipo]
