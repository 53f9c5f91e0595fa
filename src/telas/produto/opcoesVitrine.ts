/*
 * Builds the menu entries of a row, which hand that row to its `vitrine` when chosen; until then
 * nothing is read.
 */
import { imagesOutline, shareSocialOutline } from 'ionicons/icons'
import { dialogos } from '@/base/mensagem/dialogos'
import VornGaleria from '@/componentes/galeria/VornGaleria.vue'
import type { OpcaoMenu } from '@/componentes/MenuOpcoes.vue'
import type { criaVitrine, LinhaVitrine } from './vitrine'

/** The entries behind a row of products or combinations. */
export function opcoesVitrine<T extends LinhaVitrine>(
  vitrine: ReturnType<typeof criaVitrine<T>>,
  linha: T,
  exibeImagens: boolean,
): OpcaoMenu[] {
  return [
    { texto: 'Compartilhar', icone: shareSocialOutline, acao: () => vitrine.compartilha(linha) },
    {
      texto: 'Galeria',
      icone: imagesOutline,
      oculta: !exibeImagens,
      // The pictures are read before the dialog opens, so a failed read opens none.
      acao: async () =>
        dialogos.abre({ componente: VornGaleria, propriedades: await vitrine.galeria(linha), forma: 'tela' }),
    },
  ]
}
