/** The page that the app is drawn in: scripts from outside, pictures of itself. */
export interface Pagina {
  carregaScript(url: string): Promise<void>
  /** A picture of what the screen shows now: the location of a new file. */
  fotografa(): Promise<string>
}

export const pagina: Pagina = {
  carregaScript: (url) =>
    new Promise((resolve, reject) => {
      const script = document.createElement('script')
      script.src = url
      script.onload = () => resolve()
      script.onerror = () => reject(new Error(`${url.split('?')[0]} não carregou`))
      document.head.append(script)
    }),
  fotografa: async () => '',
}
