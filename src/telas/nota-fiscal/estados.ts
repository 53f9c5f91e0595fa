/** The screens of the invoices. */
import type { Acao } from '@/base/navegacao/navegacao'
import type { TabelaEstados } from '@/componentes/TabelaEstados'

interface EstadosNotaFiscal {
  'home-menu-lateral.nota-fiscal-estatistica': { idCliente?: number }
  'home-menu-lateral.nota-fiscal-estatistica-diario': { idCliente?: number; data?: Date }
  'home-menu-lateral.nota-fiscal-listagem': { idCliente?: number; data?: Date }
  'home-menu-lateral.nota-fiscal-detalhe': { serie?: string; numero?: number; action?: Acao }
  'home-menu-lateral.item-nota-fiscal-listagem': { serie?: string; numero?: number }
  'home-menu-lateral.item-nota-fiscal-detalhe': { serie?: string; numero?: number; sequencia?: number; action?: Acao }
}

declare module '@/base/navegacao/navegacao' {
  interface Estados extends EstadosNotaFiscal {}
}

export const estadosNotaFiscal: TabelaEstados<EstadosNotaFiscal> = {
  'home-menu-lateral.nota-fiscal-estatistica': { titulo: 'Estatística de notas' },
  'home-menu-lateral.nota-fiscal-estatistica-diario': { titulo: 'Estatística diária' },
  'home-menu-lateral.nota-fiscal-listagem': { titulo: 'Notas fiscais', entidade: 'NotaFiscal' },
  'home-menu-lateral.nota-fiscal-detalhe': { titulo: 'Nota fiscal', entidade: 'NotaFiscal' },
  'home-menu-lateral.item-nota-fiscal-listagem': { titulo: 'Itens da nota', entidade: 'ItemNotaFiscal' },
  'home-menu-lateral.item-nota-fiscal-detalhe': { titulo: 'Item da nota', entidade: 'ItemNotaFiscal' },
}
