/** The dialogs that are open, newest last. The page draws them; a test answers in its place. */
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
  fecha(valor?: unknown): void
}

const abertos = criaObservavel<readonly Dialogo[]>([])
let contador = 0

export const dialogos = {
  /** Opens a dialog over those already open; settles when it closes, without a value when nobody answered. */
  abre(conteudo: ConteudoDialogo): Promise<unknown> {
    return new Promise((resolve) => {
      const id = ++contador
      const fecha = (valor?: unknown) => {
        abertos.define(abertos.valor.filter((dialogo) => dialogo.id !== id))
        resolve(valor)
      }
      abertos.define([...abertos.valor, { ...conteudo, id, fecha }])
    })
  },
  get abertos(): readonly Dialogo[] {
    return abertos.valor
  },
  acompanha: abertos.acompanha,
}
