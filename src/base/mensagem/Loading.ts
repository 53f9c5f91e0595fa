/**
 * The one busy overlay of the app. It stays up across screens until it is hidden.
 *
 * Progress is only counted here, thousands of times in a run; the page looks at it once a frame.
 */
import { criaObservavel } from '@/base/utils/Observavel'

export interface Espera {
  mensagem: string
  percentual: number
  percentualBuffer: number
}

const principal = { total: 0, feitos: 0 }
const buffer = { total: 0, feitos: 0 }
const visivel = criaObservavel(false)
let espera: Espera | undefined

export const Loading = {
  /** What the overlay shows now; read it at each frame while it is visible. */
  get espera(): Espera | undefined {
    return espera
  },
  get visivel(): boolean {
    return visivel.valor
  },
  acompanha: visivel.acompanha,

  /**
   * Shows the overlay while `trabalho` runs. However that ends, the overlay is closed before the caller goes on,
   * to an alert for instance. Calls don't nest: the first to end closes it.
   */
  async durante<T>(mensagem: string, trabalho: () => Promise<T>): Promise<T> {
    Loading.exibeLoading(mensagem)
    try {
      return await trabalho()
    } finally {
      Loading.apagaLoading()
    }
  },

  exibeLoading(mensagem: string): void {
    const nova = !espera
    espera = { mensagem, percentual: 0, percentualBuffer: 0 }
    if (nova) visivel.define(true)
  },
  apagaLoading(): void {
    espera = undefined
    visivel.define(false)
  },
  pausaLoading(): void {
    if (espera) visivel.define(false)
  },
  resumeLoading(): void {
    if (espera) visivel.define(true)
  },

  registroProcessadoTotal(total: number): void {
    if (!espera) return
    Object.assign(principal, { total, feitos: 0 })
    espera.percentual = 0
  },
  registroProcessado(quantidade = 1): void {
    if (!espera) return
    principal.feitos += quantidade
    espera.percentual = (principal.feitos * 100) / principal.total
  },
  registroProcessadoTotalBuffer(total: number): void {
    if (!espera) return
    Object.assign(buffer, { total, feitos: 0 })
    espera.percentualBuffer = 0
  },
  registroProcessadoBuffer(): void {
    if (espera) espera.percentualBuffer = (++buffer.feitos * 100) / buffer.total
  },
}
