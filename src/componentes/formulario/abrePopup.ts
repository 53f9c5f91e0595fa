/** A pop-up over the screen: a title, a page of fields that scrolls, and buttons that stay in sight. */
import type { Component } from 'vue'
import { dialogos } from '@/base/mensagem/dialogos'
import VornPopup, { type OpcoesPopup } from './VornPopup.vue'

type PropriedadesDe<C> = C extends new () => { $props: infer P }
  ? P
  : C extends (propriedades: infer P, ...resto: never[]) => unknown
    ? P
    : never

/**
 * True when the user has confirmed; false when he gave up, or when the screen that opened the pop-up was left.
 *
 * ```ts
 * const dados = reactive({ quantidade: item.quantidade }) // A copy: "Cancelar" must change nothing.
 * const confirmou = await abrePopup({
 *   titulo: 'Quantidade',
 *   pagina: QuantidadeItem,
 *   propriedades: { dados },
 *   async aceita() {
 *     if (!dados.quantidade) await Mensagem.alerta('Informe a quantidade!')
 *     return !!dados.quantidade
 *   },
 * })
 * if (confirmou) item.quantidade = dados.quantidade
 * ```
 *
 * The page holds fields only (`<VornField :model="dados" name="quantidade" type="number" titulo="Quantidade" />`): the
 * form around them, its checks, Enter and the first focus are the pop-up's. It gets no padding, as fields bring their
 * own; texts stand in a `<div class="dialogo-corpo">`. `useConsulta` and `useMoldura` answer in it as in the screen.
 * One that only shows something: `{ titulo, pagina, propriedades, confirmar: 'Sair', cancelar: false }`.
 */
export async function abrePopup<C extends Component>({
  titulo,
  fechaFora,
  ...popup
}: OpcoesPopup & {
  titulo: string
  fechaFora?: boolean
  pagina: C
  propriedades: NoInfer<PropriedadesDe<C>>
}): Promise<boolean> {
  return (await dialogos.abre({ titulo, fechaFora, componente: VornPopup, propriedades: popup })) === true
}
