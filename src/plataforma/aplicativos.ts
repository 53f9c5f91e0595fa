/** Other apps of the phone, and web pages in a browser of our own above the app. */
export interface Aplicativos {
  /** By package name (Android) or address scheme ("whatsapp://"). */
  instalado(aplicativo: string): Promise<boolean>
  abre(aplicativo: string): Promise<void>
  /** Hands a link such as "tel:" to the app that the phone has for it. */
  abreLink(url: string): Promise<void>
  /** Opens a web page inside the app; fails when it can't be opened. */
  abrePagina(url: string): Promise<void>
}

export const aplicativos: Aplicativos = {
  instalado: async () => false,
  async abre() {},
  async abreLink(url) {
    window.location.assign(url)
  },
  async abrePagina(url) {
    window.open(url, '_blank', 'noopener')
  },
}
