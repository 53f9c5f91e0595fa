/** Part of the journeys' build only: there a browser that is offline counts as a phone without a connection. */
import { trocaPorta } from '@/plataforma/porta'
import { rede } from '@/plataforma/rede'

trocaPorta(rede, { conectada: () => navigator.onLine })
