import { Network } from '@/base/aparelho/Network'
import { Log } from '@/base/log/Log'
import type { PerfilLogado } from '@/base/sessao/Sessao'
import { Falha, SemInternet } from '@/base/utils/Falha'
import { ValidaException } from '@/base/utils/ValidaException'
import type { Pedido } from '@/dados/model/pedidos'
import {
  type FalhaServidor,
  isStatusCodeClientErrorNaoTratado,
  montaMensagemErroRequest,
  textoProtegido,
} from '@/empresa/integracao/respostas'
import { WebServiceBelvani } from '@/empresa/integracao/WebServiceBelvani'

const LOGOUT_TRIES = 5

export const EMAIL_SEM_CODIGO =
  'Não é possível enviar o e-mail: o pedido está na empresa, mas este dispositivo não recebeu o seu código.'

/** Asks the server to e-mail a sent order to its customer. */
export const EmailPedido = {
  /** Sends it on the user's request. Every failure carries a message for him. The logout isn't awaited. */
  async envia(perfil: PerfilLogado, pedido: Partial<Pedido>): Promise<void> {
    exigeCodigo(pedido)
    if (!Network.isOnline()) throw new SemInternet()
    try {
      await WebServiceBelvani.executaLoginBelvani(perfil).catch(explicaLogin)
      await solicita(perfil, pedido)
    } finally {
      WebServiceBelvani.executaLogoutBelvani(perfil).catch(() => {})
    }
  },

  /**
   * Sends the scheduled e-mail, right after the order's upload. Every failure carries a message for the user. `aoEnviar`
   * hears at once that it went: the logout can take minutes, in which the app may be killed.
   */
  async enviaAgendado(perfil: PerfilLogado, pedido: Partial<Pedido>, aoEnviar: () => Promise<void>): Promise<void> {
    exigeCodigo(pedido)
    await WebServiceBelvani.executaLoginBelvani(perfil).catch(explicaLogin)
    // Awaited: a late logout would end the login of the next order's e-mail.
    await solicita(perfil, pedido)
      .then(() => aoEnviar().catch(Log.error))
      .finally(() => execLogoutByTries(perfil))
  },
}

function exigeCodigo({ idPedidoBlv }: Partial<Pedido>): void {
  if (!idPedidoBlv) throw new ValidaException(EMAIL_SEM_CODIGO)
}

async function solicita(perfil: PerfilLogado, pedido: Partial<Pedido>): Promise<void> {
  try {
    await WebServiceBelvani.executaEnvioEmailPedido(perfil, pedido)
  } catch (erro) {
    Log.error(erro)
    throw new ValidaException(textoProtegido(erro as FalhaServidor))
  }
}

function explicaLogin(falha: FalhaServidor): never {
  const texto = textoProtegido(falha)
  throw new Falha(isStatusCodeClientErrorNaoTratado(falha) ? montaMensagemErroRequest(texto, falha) : texto, falha)
}

async function execLogoutByTries(perfil: PerfilLogado): Promise<void> {
  for (let tentativa = 0; tentativa < LOGOUT_TRIES; tentativa++) {
    if (await WebServiceBelvani.executaLogoutBelvani(perfil).catch(() => false)) return
  }
  Log.log(`Falhou ao deslogar do BLV após ${LOGOUT_TRIES} tentativas.`)
}
