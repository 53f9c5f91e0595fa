/** The screens of the reports. */
import type { Acao, SemParametros } from '@/base/navegacao/navegacao'
import type { Intervalo } from '@/componentes/periodo/VornListFiltroMultiplo'
import type { TabelaEstados } from '@/componentes/TabelaEstados'

/**
 * Links each screen name to the parameters its screen takes. The augmentation and the table below
 * both build on this interface, so a new report screen starts here.
 */
interface EstadosRelatorio {
  'home-menu-lateral.relatorio-estatistico': SemParametros
  /** The days of a month, or those of a range. */
  'home-menu-lateral.relatorio-estatistico-diario': { data: Date } | Intervalo
  'home-menu-lateral.apuracao-comissao': SemParametros
  'home-menu-lateral.saldo-flexivel': SemParametros
  'home-menu-lateral.apuracao-comissao-detalhe': { dataInicialApuracao?: Date; dataFinalApuracao?: Date; action?: Acao }
  'home-menu-lateral.relatorio-periodo-vendas': SemParametros
  'home-menu-lateral.relatorio-contatos-telemarketing': SemParametros
}

/**
 * Declaration merging adds these names to the navigation module's `Estados`. It has effect in the
 * types alone; at run time a screen exists through its entry in the table.
 */
declare module '@/base/navegacao/navegacao' {
  interface Estados extends EstadosRelatorio {}
}

/**
 * Each `pagina` wraps a dynamic `import()`, so a screen's module is requested when the function is
 * called, not when this table is loaded.
 */
export const estadosRelatorio: TabelaEstados<EstadosRelatorio> = {
  'home-menu-lateral.relatorio-estatistico': { pagina: () => import('./relatorio-estatistico.vue') },
  'home-menu-lateral.relatorio-estatistico-diario': { pagina: () => import('./relatorio-estatistico-diario.vue') },
  'home-menu-lateral.apuracao-comissao': {
    pagina: () => import('./apuracao-comissao.vue'),
    entidade: 'ApuracaoComissaoRepresentante',
  },
  'home-menu-lateral.saldo-flexivel': { pagina: () => import('./relatorio-saldo-flexivel.vue') },
  'home-menu-lateral.apuracao-comissao-detalhe': {
    // Shares its `entidade` with the list screen above. The entry itself sets `action` to
    // 'consultar', which callers may leave out because the interface makes it optional.
    pagina: () => import('./apuracao-comissao-detalhe.vue'),
    entidade: 'ApuracaoComissaoRepresentante',
    parametros: { action: 'consultar' },
  },
  'home-menu-lateral.relatorio-periodo-vendas': { pagina: () => import('./relatorio-periodo-vendas.vue') },
  'home-menu-lateral.relatorio-contatos-telemarketing': {
    pagina: () => import('./relatorio-contatos-telemarketing.vue'),
    entidade: 'ContatoTelemarketingPeriodo',
  },
}
