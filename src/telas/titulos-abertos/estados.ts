/** The screens of the open titles. */
import type { Acao } from '@/base/navegacao/navegacao'
import type { TabelaEstados } from '@/componentes/TabelaEstados'
import type { ChaveTitulo } from '@/modulos/titulos-abertos/TitulosAbertos'

/**
 * The list takes a client, while the detail takes the whole key of a title, with `action`
 * optional.
 */
interface EstadosTitulosAbertos {
  'home-menu-lateral.titulos-abertos-listagem': { idCliente: number }
  'home-menu-lateral.titulos-abertos-detalhe': ChaveTitulo & { action?: Acao }
}

/**
 * Merges the two names into the navigation's types, with no effect at run time.
 */
declare module '@/base/navegacao/navegacao' {
  interface Estados extends EstadosTitulosAbertos {}
}

export const estadosTitulosAbertos: TabelaEstados<EstadosTitulosAbertos> = {
  'home-menu-lateral.titulos-abertos-listagem': {
    pagina: () => import('./titulos-abertos-listagem.vue'),
    entidade: 'TitulosAbertos',
  },
  'home-menu-lateral.titulos-abertos-detalhe': {
    // `action` is fixed to 'consultar' in the entry, so a caller can open the detail with the key
    // alone.
    pagina: () => import('./titulos-abertos-detalhe.vue'),
    entidade: 'TitulosAbertos',
    parametros: { action: 'consultar' },
  },
}
