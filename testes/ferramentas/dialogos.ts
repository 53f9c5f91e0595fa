import { dialogos, type Pedido } from '@/base/mensagem/dialogos'
import { trocaPorta } from '@/plataforma/porta'

/**
 * Answers dialogs in the user's place: each answer is the text of a button ("Sim", "OK") or undefined for a dialog
 * closed without an answer. Gives back what was asked; an unexpected dialog without an answer left gets none.
 */
export function respondeDialogos(...respostas: (string | undefined)[]) {
  const pedidos: Pedido[] = []
  const desfaz = trocaPorta(dialogos, {
    async abre(pedido: Pedido) {
      pedidos.push(pedido)
      const resposta = respostas.shift()
      return pedido.botoes?.find((botao) => botao.texto === resposta)?.valor
    },
  })
  return {
    pedidos,
    textos: () => pedidos.map((pedido) => pedido.corpo ?? ''),
    /** Forgets what was asked until now, and which answers were left. */
    recomeca(...novas: typeof respostas) {
      pedidos.length = 0
      respostas = novas
    },
    desfaz,
  }
}
