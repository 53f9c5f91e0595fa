/** The screens of the open titles. */
import type { Acao } from '@/base/navegacao/navegacao'
import type { TabelaEstados } from '@/componentes/TabelaEstados'

interface EstadosTitulosAbertos {
  'home-menu-lateral.titulos-abertos-listagem': { idCliente?: number }
  'home-menu-lateral.titulos-abertos-detalhe': {
    idCliente?: number
    numero?: number
    desdobramento?: string
    parcela?: string
    sigla?: string
    action?: Acao
  }
}

declare module '@/base/navegacao/navegacao' {
  interface Estados extends EstadosTitulosAbertos {}
}

export const estadosTitulosAbertos: TabelaEstados<EstadosTitulosAbertos> = {
  'home-menu-lateral.titulos-abertos-listagem': { titulo: 'Títulos abertos', entidade: 'TitulosAbertos' },
  'home-menu-lateral.titulos-abertos-detalhe': { titulo: 'Título aberto', entidade: 'TitulosAbertos' },
}
