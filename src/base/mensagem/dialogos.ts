/** The dialogs that are open, newest last. The page draws them; a test answers in its place. */
import { navegacao, type Tela } from '@/base/navegacao/navegacao'
import { edicao } from '@/base/utils/edicao'
import { criaObservavel } from '@/base/utils/Observavel'

export interface Botao {
  texto: string
  valor?: unknown
}

export interface ConteudoDialogo {
  titulo?: string
  /** Text with simple markup. */
  corpo?: string
  botoes?: Botao[]
  /** A page of its own in place of the text; it closes the dialog through its event `fecha`. */
  componente?: unknown
  propriedades?: object
  /** A touch outside the box closes it without a value. */
  fechaFora?: boolean
  /** A sheet at the bottom or the whole screen, in place of a box in the middle. */
  forma?: 'folha' | 'tela'
}

export interface Dialogo extends ConteudoDialogo {
  id: number
  /** The screen that a dialog with a page belongs to: it ends when that screen is left. A message stays. */
  tela?: Tela
  fecha(valor?: unknown): void
}

const abertos = criaObservavel<readonly Dialogo[]>([])
let contador = 0

navegacao.acompanha(({ telas }) => {
  for (const { tela, fecha } of abertos.valor) if (tela && tela.id !== telas.at(-1)?.id) fecha()
})

export const dialogos = {
  /** Opens a dialog over those already open; settles when it closes, without a value when nobody answered. */
  abre(conteudo: ConteudoDialogo): Promise<unknown> {
    return new Promise((resolve) => {
      const id = ++contador
      const fecha = (valor?: unknown) => {
        edicao.conclui()
        abertos.define(abertos.valor.filter((dialogo) => dialogo.id !== id))
        resolve(valor)
      }
      const tela = conteudo.componente ? navegacao.atual : undefined
      abertos.define([...abertos.valor, { ...conteudo, id, tela, fecha }])
    })
  },
  get abertos(): readonly Dialogo[] {
    return abertos.valor
  },
  acompanha: abertos.acompanha,
}
