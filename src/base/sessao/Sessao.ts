import { criaObservavel } from '@/base/utils/Observavel'

/** The profile under which the app is working; `PerfilModel` is one. */
export interface PerfilLogado {
  idPerfil?: number
  nome?: string
  contexto?: string
  usuario?: string
  /** In clear, for the server's logins only. Screens and layouts get `Sessao.perfilVisivel`. */
  senha?: string
  idRepresentante?: number
  tipo?: number
  tipoUsuario?: number
  status?: number
  logo?: string
  webServiceServidor?: number
  webServiceHost?: string
  dataInclusao?: Date | string
  /** The server's own text, in its time zone and without naming it. */
  dataUltimaSincronizacao?: string
  dataUltimaSincronizacaoImagem?: string
  dataUltimoLogin?: Date | string
  primeiroAcessoVersao?: string
  dataPrimeiroAcessoVersao?: Date | string
  filtroPeriodoSelecionado?: number
  filtroPeriodoSelecionadoDataInicial?: Date | string
  filtroPeriodoSelecionadoDataFinal?: Date | string
  filtroPeriodoSelecionadoContatosTelemarketing?: number
  filtroPeriodoSelecionadoDataInicialContatosTelemarketing?: Date | string
  filtroPeriodoSelecionadoDataFinalContatosTelemarketing?: Date | string
  isAtivo(): boolean
  isSupervisor(): boolean
  isTipoDemonstracao(): boolean
  isWebServiceServidorProducao(): boolean
}

const logado = criaObservavel<PerfilLogado | undefined>(undefined)

/** The logged profile: everyone may read it, only `Login` writes it. */
export const Sessao = {
  get perfil(): PerfilLogado | undefined {
    return logado.valor
  },

  /** The logged profile for screens and layouts: the same live values without the password. */
  get perfilVisivel(): Omit<PerfilLogado, 'senha'> | undefined {
    return logado.valor && Object.create(logado.valor, { senha: { value: undefined } })
  },

  /** Calls back whenever another profile object is logged, or none any more; the result ends it. */
  aoTrocar(aoMudar: (perfil: PerfilLogado | undefined) => void): () => void {
    return logado.acompanha(aoMudar)
  },

  /** For `Login` alone. */
  define(perfil: PerfilLogado | undefined): void {
    logado.define(perfil)
  },
}
