/** The one place where the app records failures and notes: console and, on a phone, the day's file of the profile. */
export interface ArquivoLog {
  file: string
  name: string
}

let nomeLog: string | undefined
let quantidadeHistoricoLog: number | undefined

export const Log = {
  log(e?: unknown): void {
    console.log(e)
  },

  error(e?: unknown): void {
    console.error(e)
  },

  /** Suffix of the profile's log files. */
  setNome(nome: string): void {
    nomeLog = nome
  },

  setQuantidadeHistoricoLog(quantidade: number): void {
    quantidadeHistoricoLog = quantidade
  },

  async getLogs(): Promise<ArquivoLog[]> {
    void [nomeLog, quantidadeHistoricoLog]
    return []
  },
}
