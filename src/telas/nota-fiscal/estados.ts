/** The screens of the invoices. */
import type { Acao } from '@/base/navegacao/navegacao'
import type { TabelaEstados } from '@/componentes/TabelaEstados'

interface EstadosNotaFiscal {
  'home-menu-lateral.nota-fiscal-estatistica': { idCliente: number }
  'home-menu-lateral.nota-fiscal-estatistica-diario': { idCliente: number; data: Date }
  'home-menu-lateral.nota-fiscal-listagem': { idCliente: number; data?: Date }
  'home-menu-lateral.nota-fiscal-detalhe': { serie: string; numero: number; action?: Acao }
  'home-menu-lateral.item-nota-fiscal-listagem': { serie: string; numero: number }
  'home-menu-lateral.item-nota-fiscal-detalhe': { serie?: string; numero?: number; sequencia?: number; action?: Acao }
}

declare module '@/base/navegacao/navegacao' {
  interface Estados extends EstadosNotaFiscal {}
}

export const estadosNotaFiscal: TabelaEstados<EstadosNotaFiscal> = {
  'home-menu-lateral.nota-fiscal-estatistica': { pagina: () => import('./nota-fiscal-estatistica.vue') },
  'home-menu-lateral.nota-fiscal-estatistica-diario': { pagina: () => import('./nota-fiscal-estatistica-diario.vue') },
  'home-menu-lateral.nota-fiscal-listagem': {
    pagina: () => import('./nota-fiscal-listagem.vue'),
    entidade: 'NotaFiscal',
  },
  'home-menu-lateral.nota-fiscal-detalhe': {
    pagina: () => import('./nota-fiscal-detalhe.vue'),
    entidade: 'NotaFiscal',
    parametros: { action: 'consultar' },
  },
  'home-menu-lateral.item-nota-fiscal-listagem': {
    pagina: () => import('./item-nota-fiscal-listagem.vue'),
    entidade: 'ItemNotaFiscal',
  },
  'home-menu-lateral.item-nota-fiscal-detalhe': {
    pagina: () => import('./item-nota-fiscal-detalhe.vue'),
    entidade: 'ItemNotaFiscal',
    parametros: { action: 'consultar' },
  },
}
