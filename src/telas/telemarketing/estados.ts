/** The screens of the telemarketing contacts. */
import type { TabelaEstados } from '@/componentes/TabelaEstados'

/**
 * Both screens need an id: the list that of a client, the detail that of a contact, which
 * `acaoContato` passes.
 */
interface EstadosTelemarketing {
  'home-menu-lateral.telemarketing-contato-listagem': { idCliente: number }
  'home-menu-lateral.telemarketing-contato-detalhe': { idContato: number }
}

/**
 * Makes these names known to the navigation's types; it emits no code.
 */
declare module '@/base/navegacao/navegacao' {
  interface Estados extends EstadosTelemarketing {}
}

/**
 * The pages are imported when `pagina` is called.
 */
export const estadosTelemarketing: TabelaEstados<EstadosTelemarketing> = {
  'home-menu-lateral.telemarketing-contato-listagem': {
    pagina: () => import('./telemarketing-contato-listagem.vue'),
    entidade: 'ContatoTelemarketing',
  },
  'home-menu-lateral.telemarketing-contato-detalhe': { pagina: () => import('./telemarketing-contato-detalhe.vue') },
}
