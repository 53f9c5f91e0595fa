/** The screens of the visits. */
import type { Acao, SemParametros } from '@/base/navegacao/navegacao'
import type { TabelaEstados } from '@/componentes/TabelaEstados'

/**
 * Ties the name of each screen to the parameters that its opener must pass. `idAtividade` may be
 * left out, but `action` may not.
 */
interface EstadosAtividade {
  'home-menu-lateral.atividade-listagem': SemParametros
  'home-menu-lateral.atividade-manutencao': { action: Acao; idAtividade?: number }
  'home-menu-lateral.atividade-calendario': SemParametros
  'home-menu-lateral.atividade-cliente-browser-selecao': SemParametros
}

declare module '@/base/navegacao/navegacao' {
  // Declaration merging adds these names to the app-wide `Estados`. It exists for the type checker
  // alone and leaves nothing at run time.
  interface Estados extends EstadosAtividade {}
}

/**
 * Each `import()` sits inside a function, so a page's code is loaded when that function is called,
 * not along with this table.
 */
export const estadosAtividade: TabelaEstados<EstadosAtividade> = {
  'home-menu-lateral.atividade-listagem': { pagina: () => import('./atividade-listagem.vue') },
  'home-menu-lateral.atividade-manutencao': { pagina: () => import('./atividade-manutencao.vue') },
  'home-menu-lateral.atividade-calendario': { pagina: () => import('./atividade-calendario.vue') },
  'home-menu-lateral.atividade-cliente-browser-selecao': {
    pagina: () => import('./atividade-cliente-browser-selecao.vue'),
    entidade: 'AtividadeClienteBrowser',
  },
}
