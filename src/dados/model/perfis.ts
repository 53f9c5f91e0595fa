/** Profiles and the company's settings that each one keeps. */

export interface Perfil {
  idPerfil: number
  idRepresentante?: number
  /** A `TipoPerfilUsuario`. */
  tipo?: number
  nome?: string
  /** The company's context on the server. */
  contexto?: string
  usuario?: string
  senha?: string
  logo?: string
  dataInclusao?: Date
  /** The server's own text, in its time zone and without naming it. */
  dataUltimaSincronizacao?: string
  dataUltimaSincronizacaoImagem?: string
  dataUltimoLogin?: Date
  webServiceHost?: string
  /** A `WebServiceServidor`. */
  webServiceServidor?: number
  dataPrimeiroAcessoVersao?: Date
  primeiroAcessoVersao?: string
  /** 1 active, 2 inactive. */
  status?: number
  filtroPeriodoSelecionado?: number
  filtroPeriodoSelecionadoDataInicial?: Date
  filtroPeriodoSelecionadoDataFinal?: Date
  /** A `PerfilTipoUsuario`. */
  tipoUsuario?: number
  filtroPeriodoSelecionadoContatosTelemarketing?: number
  filtroPeriodoSelecionadoDataInicialContatosTelemarketing?: Date
  filtroPeriodoSelecionadoDataFinalContatosTelemarketing?: Date
}

export interface Configuracao {
  chave: string
  valor?: string
}

export interface ConfiguradorGenericoValor {
  chavePai: string
  chave: string
  valor?: string
}

/** Kind of a profile's user (`tipoUsuario`), as the server names it. */
export const PerfilTipoUsuario = {
  REPRESENTANTE: 1,
  SUPERVISOR: 2,
} as const
export type PerfilTipoUsuario = (typeof PerfilTipoUsuario)[keyof typeof PerfilTipoUsuario]

/** Kind of a profile (`tipo`). */
export const TipoPerfilUsuario = {
  NORMAL: 1,
  DEMONSTRACAO: 2,
} as const
export type TipoPerfilUsuario = (typeof TipoPerfilUsuario)[keyof typeof TipoPerfilUsuario]

/** Which servers a profile uses (`webServiceServidor`). */
export const WebServiceServidor = {
  PRODUCAO: 1,
  DESENVOLVIMENTO: 2,
} as const
export type WebServiceServidor = (typeof WebServiceServidor)[keyof typeof WebServiceServidor]
