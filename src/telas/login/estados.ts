/** The screens of the login and the profiles. */
import type { SemParametros } from '@/base/navegacao/navegacao'
import type { TabelaEstados } from '@/componentes/TabelaEstados'
import { sistema } from '@/plataforma/sistema'

interface EstadosLogin {
  'home-menu-lateral.login-login': SemParametros
  'home-menu-lateral.login-perfil-listagem': SemParametros
  'home-menu-lateral.login-perfil-detalhe': { idPerfil?: number }
}

declare module '@/base/navegacao/navegacao' {
  interface Estados extends EstadosLogin {}
}

export const estadosLogin: TabelaEstados<EstadosLogin> = {
  'home-menu-lateral.login-login': {
    // Nothing of a closed profile can be reached by going back.
    raiz: true,
    voltar: () => sistema.fecha(),
  },
  'home-menu-lateral.login-perfil-listagem': { pagina: () => import('./perfil-listagem.vue'), entidade: 'Perfil' },
  'home-menu-lateral.login-perfil-detalhe': { pagina: () => import('./perfil-detalhe.vue'), entidade: 'Perfil' },
}
