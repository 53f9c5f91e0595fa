/** The screens of the home menu. */
import type { SemParametros } from '@/base/navegacao/navegacao'
import { type TabelaEstados, vaiInicio } from '@/componentes/TabelaEstados'

interface EstadosHome {
  'home-menu-lateral.home-menu-botoes': SemParametros
  'home-menu-lateral.home-menu-sincronizar': SemParametros
  'home-menu-lateral.home-menu-meus-dados': SemParametros
  'home-menu-lateral.home-menu-configuracoes-perfil': SemParametros
}

declare module '@/base/navegacao/navegacao' {
  interface Estados extends EstadosHome {}
}

export const estadosHome: TabelaEstados<EstadosHome> = {
  'home-menu-lateral.home-menu-botoes': {
    pagina: () => import('./home-menu-botoes.vue'),
    raiz: true,
  },
  'home-menu-lateral.home-menu-sincronizar': {
    pagina: () => import('./home-menu-sincronizar.vue'),
    voltar: vaiInicio,
  },
  'home-menu-lateral.home-menu-meus-dados': {
    pagina: () => import('./home-menu-meus-dados.vue'),
    voltar: vaiInicio,
  },
  'home-menu-lateral.home-menu-configuracoes-perfil': {
    pagina: () => import('./home-menu-configuracoes-perfil.vue'),
    voltar: vaiInicio,
  },
}
