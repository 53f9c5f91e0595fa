/** The screens of the visits. */
import type { Acao, SemParametros } from '@/base/navegacao/navegacao'
import type { TabelaEstados } from '@/componentes/TabelaEstados'

interface EstadosAtividade {
  'home-menu-lateral.atividade-listagem': SemParametros
  'home-menu-lateral.atividade-manutencao': { action?: Acao; idAtividade?: number }
  'home-menu-lateral.atividade-calendario': SemParametros
  'home-menu-lateral.atividade-cliente-browser-selecao': SemParametros
}

declare module '@/base/navegacao/navegacao' {
  interface Estados extends EstadosAtividade {}
}

export const estadosAtividade: TabelaEstados<EstadosAtividade> = {
  'home-menu-lateral.atividade-listagem': { titulo: 'Atividades' },
  'home-menu-lateral.atividade-manutencao': { titulo: 'Atividade' },
  'home-menu-lateral.atividade-calendario': { titulo: 'Calendário' },
  'home-menu-lateral.atividade-cliente-browser-selecao': {
    titulo: 'Escolha dos clientes',
    entidade: 'AtividadeClienteBrowser',
  },
}
