/** Draws a text with simple markup; anything else in it is shown as text. */
import { defineComponent, h, type VNodeChild } from 'vue'
import { leTextoSimples, type No } from '@/base/utils/textoSimples'

const desenha = (nos: No[]): VNodeChild[] =>
  nos.map((no) => {
    if (typeof no === 'string') return no
    if (!('filhos' in no)) return h(no.tag)
    // Justified lines gape on a phone, and no box of the app is ever much wider.
    const textAlign = no.alinhamento === 'justify' ? 'start' : no.alinhamento
    return h(no.tag, { style: { textAlign, color: no.cor } }, desenha(no.filhos))
  })

export default defineComponent({
  name: 'TextoSimples',
  props: { texto: { type: String, default: '' }, tag: { type: String, default: 'div' } },
  setup: (props) => () => h(props.tag, desenha(leTextoSimples(String(props.texto ?? '')))),
})
