/** The screens of the information menu. */
import type { SemParametros } from '@/base/navegacao/navegacao'
import { type TabelaEstados, vaiInicio } from '@/componentes/TabelaEstados'

interface EstadosInformacoes {
  'home-menu-lateral.home-menu-informacoes': SemParametros
  'home-menu-lateral.home-menu-informacoes-restrito-basededados': SemParametros
}

declare module '@/base/navegacao/navegacao' {
  interface Estados extends EstadosInformacoes {}
}

export const estadosInformacoes: TabelaEstados<EstadosInformacoes> = {
  'home-menu-lateral.home-menu-informacoes': {
    pagina: () => import('./home-menu-informacoes.vue'),
    voltar: vaiInicio,
  },
  'home-menu-lateral.home-menu-informacoes-restrito-basededados': {
    pagina: () => import('./home-menu-informacoes-restrito-basededados.vue'),
  },
}
