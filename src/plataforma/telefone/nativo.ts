import { registerPlugin } from '@capacitor/core'

/** What no published plugin offers: the app's own native code, in the Android and iOS projects. */
export interface Nativo {
  /** Facts of the SIM card; the number only where the user has allowed it. */
  chip(): Promise<{ numeroTelefone?: string; operadora?: string; pais?: string }>
  espacoLivre(): Promise<{ bytes: number }>
  /** iOS: hands a picture straight to WhatsApp; `aberto` is false when it doesn't take it. */
  whatsapp(opcoes: { arquivo: string }): Promise<{ aberto: boolean }>
}

export const nativo = registerPlugin<Nativo>('VornNativo')
