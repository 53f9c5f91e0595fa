/**
 * The phone's files. A location is a plain text, "file://" and the path as it is written, never percent-encoded.
 *
 * In a desktop browser there is no such place: every operation succeeds without effect.
 */
export interface Arquivos {
  /** Where the app keeps its files, with a closing "/". */
  raiz(): string
  /** Makes the directory and those above it; an existing one is fine. */
  criaDiretorio(local: string): Promise<void>
  lista(diretorio: string): Promise<RegistroArquivo[]>
  /** At most so many of a file's first bytes. */
  leInicio(local: string, quantos: number): Promise<Uint8Array>
  /** Creates the file or replaces its content. */
  escreve(local: string, conteudo: string | Blob): Promise<void>
  /** Adds a text at the file's end; a missing file is created, an existing one never replaced. */
  acrescenta(local: string, texto: string): Promise<void>
  /** A file that is gone already is fine. */
  remove(local: string): Promise<void>
  /** Replaces a file that stands at the destination. */
  move(origem: string, destino: string): Promise<void>
  /** Bytes still free where the app keeps its files. */
  espacoLivre(): Promise<number>
  /** The address under which the page may show the file. */
  enderecoPagina(local: string): string
  abrePdf(local: string): Promise<void>
  /** Fetches an address into a file; fails with `code` 3 when the file can't be written, with the `status` of a refusal. */
  baixa(url: string, destino: string, cabecalhos?: Record<string, string>): Promise<void>
  /** Hands bytes to the user of a desktop browser as a download. */
  entrega(nome: string, conteudo: Blob): void
}

export interface RegistroArquivo {
  /** Full location. */
  file: string
  name: string
}

export const ERRO_GRAVACAO = 3

export const arquivos: Arquivos = {
  raiz: () => '',
  async criaDiretorio() {},
  lista: async () => [],
  leInicio: async () => new Uint8Array(),
  async escreve() {},
  async acrescenta() {},
  async remove() {},
  async move() {},
  espacoLivre: async () => 2 * 1024 ** 3,
  enderecoPagina: (local) => local,
  async abrePdf() {},
  async baixa() {},
  entrega(nome, conteudo) {
    const ligacao = document.createElement('a')
    ligacao.href = URL.createObjectURL(conteudo)
    ligacao.download = nome
    ligacao.click()
    // The browser reads the address only after the click has been dealt with.
    setTimeout(() => URL.revokeObjectURL(ligacao.href), 60_000)
  },
}
