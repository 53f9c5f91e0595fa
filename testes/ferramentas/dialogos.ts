import { type ConteudoDialogo, dialogos } from '@/base/mensagem/dialogos'
import { trocaPorta } from '@/plataforma/porta'

/**
 * Answers dialogs in the user's place: each answer is the text of a button ("Sim", "OK") or undefined for a dialog
 * closed without an answer. Gives back what was asked; an unexpected dialog without an answer left gets none.
 */
export function respondeDialogos(...respostas: (string | undefined)[]) {
  const abertos: ConteudoDialogo[] = []
  const desfaz = trocaPorta(dialogos, {
    async abre(conteudo: ConteudoDialogo) {
      abertos.push(conteudo)
      const resposta = respostas.shift()
      return conteudo.botoes?.find((botao) => botao.texto === resposta)?.valor
    },
  })
  return {
    abertos,
    textos: () => abertos.map((conteudo) => conteudo.corpo ?? ''),
    /** Forgets what was asked until now, and which answers were left. */
    recomeca(...novas: typeof respostas) {
      abertos.length = 0
      respostas = novas
    },
    desfaz,
  }
}
