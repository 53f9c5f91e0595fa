/** Facts about the phone and the installed app, each as the phone gives it. */
export interface Ficha {
  aparelho(): Promise<FatosAparelho>
  versaoAplicativo(): Promise<string>
  /** Of the SIM card; a fact that the phone keeps to itself is missing. */
  chip(): Promise<{ numeroTelefone?: string; operadora?: string; pais?: string }>
  /** The web view's own description of itself. */
  navegador(): string
}

export interface FatosAparelho {
  modelo: string
  versaoSistema: string
  /** Unique to the phone and this app. */
  identificador: string
  /** Version of what joins the page to the phone. */
  versaoPonte: string
}

export const ficha: Ficha = {
  aparelho: async () => ({
    modelo: 'x86',
    versaoSistema: '5.0.2',
    identificador: 'navegador0000000',
    versaoPonte: '4.1.1',
  }),
  versaoAplicativo: async () => '0.0.1',
  chip: async () => ({}),
  navegador: () => globalThis.navigator?.userAgent ?? '',
}
