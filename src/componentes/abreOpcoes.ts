import { dialogos } from '@/base/mensagem/dialogos'
import MenuOpcoes, { type OpcaoMenu } from './MenuOpcoes.vue'

/** Offers the entries that aren't hidden at the moment and runs the one chosen. */
export async function abreOpcoes(opcoes: readonly OpcaoMenu[]): Promise<void> {
  const escolhida = await dialogos.abre({
    componente: MenuOpcoes,
    propriedades: { titulo: 'Menu de opções', opcoes: opcoes.filter(({ oculta }) => !oculta) },
    fechaFora: true,
    forma: 'folha',
  })
  ;(escolhida as OpcaoMenu | undefined)?.acao()
}
