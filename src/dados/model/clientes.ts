/** Customers, their representatives and where they are. */

export interface Cliente {
  idCliente: number
  /** The customer's id on the server; 0 or missing until it was sent. */
  idBlv?: number
  idErp?: number
  /** Whether the server holds the customer as stored here. */
  clienteSincronizado?: boolean
  /** Key of `ClienteTipoInscricao`. */
  tipoInscricao?: string
  /** A number may have lost its leading zeros. */
  cnpjCpf?: number | string
  inscEstadual?: string
  razaoSocial?: string
  estado?: string
  cidade?: string
  bairro?: string
  logradouro?: string
  numero?: string
  complemento?: string
  cep?: string
  email?: string
  telefone?: number | string
  /** A boolean in the row and on the server, a key of `ClienteProdutorRural` on the screens. */
  produtorRural?: boolean | number
  idGrupoCadastro?: number
  /** Key of `ClienteSituacao`; missing counts as active. */
  situacao?: number
  bloqueado?: boolean
  /** User name of the profile that created the customer on the phone. */
  usuario?: string
  idTransportador?: number
  tipoFrete?: number
  idTransportadorRedespacho?: number
  tipoFreteRedespacho?: number
  idCondicaoPagamento?: number
  idListaPreco?: number
  idLocalCobranca?: number
  idEspecieSaida?: number
  tipoPedido?: number
  idDescontoEspecial?: number
  idDescontoEspecial2?: number
  suframa?: string
  dataValidadeSuframa?: Date
  ipiSuspenso?: number
  contribuinteEstadual?: number
  clienteDispensaIcmsSt?: number
  enquadramentoSimples?: number
  enquadraLei701496Bahia?: number
  percentualCargaTributariaMediaIcmsMt?: number
  fantasia?: string
  descricao?: string
  latitude?: number
  longitude?: number
  tributacaoIpi?: number
  idZonaVenda?: number
  idHolding?: number
  dataCadastro?: Date
  dataUltimaAlteracao?: Date
}

/** What a representative may change of a customer whom the server knows, besides the contacts. */
export const camposAlteraveis: readonly (keyof Cliente)[] = [
  'cep',
  'logradouro',
  'numero',
  'complemento',
  'bairro',
  'estado',
  'cidade',
  'telefone',
  'email',
]

export interface ClienteContato {
  idCliente: number
  /** Number of the contact within its customer, from 1. */
  sequencia: number
  ativo?: boolean
  nome?: string
  telefone?: number | string
  /** Role of the contact; see `ClienteContatoCargo` for the first one's. */
  cargo?: string
  email?: string
  dataNascimento?: Date
}

export interface ClienteObservacao {
  idCliente: number
  observacao?: string
}

export interface ClienteLimiteCredito {
  idCliente: number
  limiteCredito?: number
  valorDividaErp?: number
  valorPedidosPendente?: number
  valorDivida?: number
}

export interface ClienteRepresentante {
  idCliente: number
  idRepresentante: number
  tipoRepresentante?: number
}

export interface GrupoCadastro {
  idGrupoCadastro: number
  descricao?: string
  /** The price list that a customer of the group starts with. */
  idListaPadrao?: number
}

export interface Cidade {
  idCidade: number
  descricao?: string
  idestado?: string
}

export interface Estado {
  idEstado: string
  descricao?: string
}

export interface Representante {
  idRepresentante: number
  descricao?: string
  idSupervisor?: number
  /** "A" for an active one. */
  situacao?: string
  tipoRepresentante?: number
  /** The largest flexible debit allowed; 0 or missing for none. */
  limiteDebitoFlexivel?: number
  email?: string
  telefone?: number
  percentualComissao?: number
}

export interface RepresentantesSupervisionados {
  idRepresentante: number
}

export interface Usuario {
  usuario: string
  nome?: string
  tipo?: number
  idRepresentante?: number
}

export interface MarcaRepresentante {
  idRepresentante: number
  idMarca: number
}

export interface ControleFlex {
  idRepresentante: number
  saldoMobile?: number
  saldoBlv?: number
  saldoDravik?: number
}

/** Roles of a customer's first contact (`cargo`). */
export const ClienteContatoCargo = {
  /** For a company. */
  ENCARREGADO_COMERCIAL_FINANCEIRO: 'ENCARREGADO COMERCIAL/FINANCEIRO',
  /** For a person. */
  PAI_MAE: 'PAI/MÃE',
} as const
export type ClienteContatoCargo = (typeof ClienteContatoCargo)[keyof typeof ClienteContatoCargo]

/** Rural-producer flag as the screens use it; the row and the server hold a boolean. */
export const ClienteProdutorRural = {
  SIM: { key: 1, descricao: 'Sim' },
  NAO: { key: 2, descricao: 'Não' },
} as const
export type ClienteProdutorRural = (typeof ClienteProdutorRural)[keyof typeof ClienteProdutorRural]

/** Whether the server holds the customer as stored here (`clienteSincronizado`). */
export const ClienteSincronizado = {
  SIM: true,
  NAO: false,
} as const
export type ClienteSincronizado = (typeof ClienteSincronizado)[keyof typeof ClienteSincronizado]

/** Situation of a customer (`situacao`); empty counts as active. */
export const ClienteSituacao = {
  ATIVO: { key: 1, descricao: 'Ativo' },
  INATIVO: { key: 2, descricao: 'Inativo' },
} as const
export type ClienteSituacao = (typeof ClienteSituacao)[keyof typeof ClienteSituacao]

/** Registration type of a customer (`tipoInscricao`). */
export const ClienteTipoInscricao = {
  JURIDICA: { key: 'J', descricao: 'Jurídica' },
  FISICA: { key: 'F', descricao: 'Física' },
} as const
export type ClienteTipoInscricao = (typeof ClienteTipoInscricao)[keyof typeof ClienteTipoInscricao]

/** Kind of a representative (`tipoRepresentante`). */
export const TipoRepresentante = {
  REPRESENTANTE: 1,
  PREPOSTO: 2,
  VENDEDOR: 3,
} as const
export type TipoRepresentante = (typeof TipoRepresentante)[keyof typeof TipoRepresentante]
