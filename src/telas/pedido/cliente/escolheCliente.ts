/** The checks that a customer passes on his way onto an order, from the list and from the history alike. */
import { Mensagem } from '@/base/mensagem/Mensagem'
import { mostraFalha, mostraFalhaAo } from '@/base/mensagem/mostraFalha'
import { umaPorVez } from '@/base/utils/umaPorVez'
import { ValidaException } from '@/base/utils/ValidaException'
import { ClienteVendaConsumidor } from '@/modulos/cliente/ClienteVendaConsumidor'
import { ListaPreco } from '@/modulos/lista-preco/ListaPreco'
import { ClienteBrowser } from '@/modulos/pedido/condicoes/ClienteBrowser'
import { ClienteBloqueado } from '@/modulos/pedido/consultas/ClienteBloqueado'
import type { ObjetoPedido } from '@/modulos/pedido/ObjetoPedido'
import { descricaoProduto } from '@/modulos/pedido/validacao/camposItem'
import { ofereceNovosPrecos } from '../capa/recarregaPrecos'

export async function validaBloqueio(idCliente: number): Promise<void> {
  if (await ClienteBloqueado.verificaBloqueio(idCliente)) {
    throw new ValidaException(ClienteBloqueado.getMensagemBloqueio())
  }
}

/** After a failure the order has the customer that it had. */
export async function escolheCliente(pedido: ObjetoPedido, idCliente: number): Promise<void> {
  if (!(await ClienteVendaConsumidor.validaVendaClienteConsumidor(idCliente))) {
    throw new ValidaException(ClienteVendaConsumidor.getMensagemClienteVendaConsumidor())
  }
  // A list that only returns changes nothing, unless items came in while the order was without it.
  const isTodosComLista = pedido.itens.every((item) => item.idListaPrecoProduto)
  const idListaAnterior = pedido.idListaPrecoProduto || (isTodosComLista ? pedido.listaRetirada : 0)
  const comNovoPreco = await ClienteBrowser.seleciona(pedido, idCliente)
  if (comNovoPreco.length) {
    const produtos = [...new Set(comNovoPreco.map(descricaoProduto))].join('<br>')
    await Mensagem.alerta(`O preço destes produtos foi atualizado para o novo cliente:<br><br>${produtos}`)
  }
  const { listasPreco, idListaPrecoProduto } = pedido
  // The customer brings his list even where the order may not use it.
  const isValida = !listasPreco?.length || ListaPreco.containsListaPreco(listasPreco, idListaPrecoProduto)
  if (isValida) await ofereceNovosPrecos(pedido, idListaAnterior).catch(mostraFalha)
}

/** Wraps `escolha` so that taps are ignored while it runs and every failure is shown to the user. */
export function criaEscolhaCliente<A extends unknown[]>(escolha: (...argumentos: A) => Promise<void>) {
  return umaPorVez((...argumentos: A) =>
    escolha(...argumentos).catch((erro) => void mostraFalhaAo('concluir a seleção do cliente', erro)),
  )
}
