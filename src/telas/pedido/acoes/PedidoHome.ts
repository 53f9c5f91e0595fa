import { Network } from '@/base/aparelho/Network'
import { Log } from '@/base/log/Log'
import { Loading } from '@/base/mensagem/Loading'
import { Mensagem } from '@/base/mensagem/Mensagem'
import { mostraFalha } from '@/base/mensagem/mostraFalha'
import { type PerfilLogado, Sessao } from '@/base/sessao/Sessao'
import { SemInternet } from '@/base/utils/Falha'
import { protegeTexto } from '@/base/utils/textoSimples'
import { PedidoPosicao } from '@/dados/model/pedidos'
import { EmailPedido } from '@/modulos/pedido/envio/EmailPedido'
import type { ObjetoPedido } from '@/modulos/pedido/ObjetoPedido'
import { Pedido } from '@/modulos/pedido/Pedido'
import { PedidoInterno } from '../PedidoInterno'
import { apagaPedido, duplicaPedido, reenviarPedido } from './acoesPedido'

/** The company may have an address that the phone lacks, so the e-mail is requested all the same. */
const SEM_ENDERECO = 'mas o cliente não tem endereço de e-mail cadastrado e pode não recebê-lo.'

/** The actions on a row of the order lists. Each tells the user how it went and yields whether the order changed. */
export const PedidoHome = {
  duplicaPedido,
  apagaPedido: (idPedido: number) => apagaPedido(idPedido, falhaCom('Não foi possível excluir o pedido')),
  reenviarPedido: (idPedido: number) => reenviarPedido(idPedido, falhaCom('Não foi possível reenviar o pedido')),

  /** A sent order is e-mailed now; for any other, the e-mail that goes with its upload is switched on or off. */
  async enviaEmailPedido(idPedido: number): Promise<boolean> {
    try {
      const pedido = await Pedido.carregar(idPedido)
      if (pedido.posicao !== PedidoPosicao.SINCRONIZADO) return await alternaAgendamento(pedido)
      await enviaAgora(pedido)
    } catch (erro) {
      await mostraFalha(erro)
    }
    return false
  },

  async compartilhaPedido(idPedido: number): Promise<void> {
    try {
      await PedidoInterno.gera(perfilOnline(), await Pedido.carregar(idPedido))
    } catch (erro) {
      await mostraFalha(erro)
    }
  },
}

async function enviaAgora(pedido: ObjetoPedido): Promise<void> {
  const perfil = perfilOnline()
  await Loading.durante('Enviando...', () => EmailPedido.envia(perfil, pedido))
  const email = enderecoCliente(pedido)
  await Mensagem.alerta(
    email ? `E-mail enviado com sucesso para: ${email}` : `O e-mail foi solicitado, ${SEM_ENDERECO}`,
  )
}

function enderecoCliente({ cliente }: ObjetoPedido): string {
  return protegeTexto(cliente.email ?? '').trim()
}

/** Offline, the user is told before any overlay shows. */
function perfilOnline(): PerfilLogado {
  if (!Network.isOnline()) throw new SemInternet()
  return Sessao.perfil as PerfilLogado
}

async function alternaAgendamento(pedido: ObjetoPedido): Promise<boolean> {
  pedido.enviaEmail = !pedido.enviaEmail
  // The minimum for new orders moves on every day; the e-mail is no reason to hold this one against it.
  pedido.dataEntregaPadrao = undefined
  try {
    await pedido.regravar()
  } catch (erro) {
    await falhaCom('Não foi possível definir pedido com status para envio de e-mail')(erro)
    return false
  }
  void Mensagem.alerta(getMensagemAgendamentoEmail(pedido))
  return true
}

function getMensagemAgendamentoEmail(pedido: ObjetoPedido): string {
  if (!pedido.enviaEmail) return 'Cancelado o agendamento do envio de e-mail para esse pedido'
  const email = enderecoCliente(pedido)
  if (!email) return `O e-mail foi agendado para a sincronização do pedido, ${SEM_ENDERECO}`
  return `Agendamento de e-mail realizado com sucesso para: ${email}<br/> <br/> O envio do e-mail irá ocorrer no momento da sincronização do pedido.`
}

/** The user sees only `texto`; the error goes to the log. */
function falhaCom(texto: string) {
  return (erro: unknown) => {
    Log.error(erro)
    return Mensagem.alerta(texto)
  }
}
