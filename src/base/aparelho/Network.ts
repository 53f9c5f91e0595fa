/** Whether the phone is online, and by what kind of connection. Answers at once and never fails. */
import { rede, type TipoRede } from '@/plataforma/rede'

export const Network = {
  isOnline(): boolean {
    return rede.conectada()
  },
  isOffline(): boolean {
    return !rede.conectada()
  },
  isWiFi(): boolean {
    return rede.tipo() === 'wifi'
  },
  isRedeMovel(): boolean {
    return rede.tipo() === 'movel'
  },
  /** Undefined off the phone, by which the web-service client knows where it runs. */
  getNetwork(): TipoRede | undefined {
    return rede.tipo()
  },
}
