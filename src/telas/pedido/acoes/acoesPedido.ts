/**
 * The actions that the header and the lists offer on a stored order; they ignore unsaved changes.
 *
 * Each asks for confirmation, tells the user how it went, never fails, and yields whether it was done.
 */
import { Log } from '@/base/log/Log'
import { Aviso } from '@/base/mensagem/Aviso'
import { Mensagem } from '@/base/mensagem/Mensagem'
import { mostraFalha } from '@/base/mensagem/mostraFalha'
import { textoDaFalha } from '@/base/utils/Falha'
import { ValidaException } from '@/base/utils/ValidaException'
import { Pedido } from '@/modulos/pedido/Pedido'

/** Tells the user of a failure. The default, `mostraFalha`, shows the error's own message. */
type ContaFalha = (erro: unknown) => Promise<void>

export function duplicaPedido(idPedido: number): Promise<boolean> {
  const duplica = () => Pedido.duplicar(idPedido)
  return executa('Deseja duplicar o pedido?', duplica, 'Pedido duplicado com sucesso!', contaFalhaCopia)
}

export function apagaPedido(idPedido: number, contaFalha: ContaFalha = mostraFalha): Promise<boolean> {
  return executa('Deseja excluir o pedido?', () => Pedido.excluir(idPedido), 'Pedido excluído com sucesso!', contaFalha)
}

export function reenviarPedido(idPedido: number, contaFalha: ContaFalha = mostraFalha): Promise<boolean> {
  const reenvia = () => Pedido.reenviar(idPedido)
  return executa('Deseja reenviar o pedido?', reenvia, 'Pedido preparado para reenvio!', contaFalha)
}

async function executa(pergunta: string, acao: () => Promise<unknown>, sucesso: string, contaFalha: ContaFalha) {
  if (!(await Mensagem.confirmacao(pergunta))) return false
  try {
    await acao()
  } catch (erro) {
    await contaFalha(erro)
    return false
  }
  void Aviso.exibe(sucesso)
  return true
}

function contaFalhaCopia(erro: unknown): Promise<void> {
  if (!(erro instanceof ValidaException)) Log.error(erro)
  return Mensagem.alerta(`Não foi possível duplicar o pedido! Motivo:\n${textoDaFalha(erro)}`)
}
