/** Sends one stored order to the server, and stores that it has arrived. */
import { Log } from '@/base/log/Log'
import type { PerfilLogado } from '@/base/sessao/Sessao'
import { Falha, textoDaFalha } from '@/base/utils/Falha'
import { ValidaException } from '@/base/utils/ValidaException'
import { BaseDados } from '@/dados/db/BaseDados'
import type { Conexao } from '@/dados/db/Conexao'
import { emTransacao } from '@/dados/db/emTransacao'
import { ModelFactory } from '@/dados/db/ModelFactory'
import { PedidoPosicao } from '@/dados/model/pedidos'
import { Configuracoes } from '@/empresa/configuracoes/Configuracoes'
import {
  type FalhaServidor,
  isServidorAusente,
  isStatusCodePedidoExistente,
  isWebServiceIndisponivel,
  textoProtegido,
} from '@/empresa/integracao/respostas'
import { WebServiceBelvani } from '@/empresa/integracao/WebServiceBelvani'
import { ControleFlex } from '@/modulos/controle-flex/ControleFlex'
import { defineDataEntregaPedido, gravaDatasEntrega } from '@/modulos/pedido/dataEntrega'
import { type CorpoPedido, comPreparo, montaCorpoPedido } from '@/modulos/pedido/envio/corpoPedido'
import { EMAIL_SEM_CODIGO, EmailPedido } from '@/modulos/pedido/envio/EmailPedido'
import { calculaPedido, validaEnvio } from '@/modulos/pedido/envio/preparaEnvio'
import type { ObjetoPedido } from '@/modulos/pedido/ObjetoPedido'
import { Pedido } from '@/modulos/pedido/Pedido'
import { EmailNaoEnviado } from './EmailNaoEnviado'
import { type Envio, EnvioSemResposta } from './EnvioSemResposta'
import { LogInconsistenciaExport } from './LogInconsistenciaExport'

const TALVEZ_RECEBIDO =
  'Um envio deste pedido ficou sem confirmação: a empresa pode já tê-lo recebido. Confirme antes de digitá-lo novamente.'
const JA_RECEBIDO = 'A empresa já havia recebido este pedido.'
const SEM_RESPOSTA = 'A empresa não respondeu ao envio deste pedido. Se isso se repetir, informe a empresa.'
const STATUS_NAO_GRAVADO =
  'A empresa recebeu o pedido, mas não foi possível registrar o envio neste dispositivo. Sincronize novamente.'
const NAO_REENVIADO = 'O pedido não foi reenviado: a empresa continua com o envio anterior.'
const TALVEZ_REENVIADO =
  'O pedido não foi reenviado com sucesso: a empresa pode ter o envio anterior ou o novo. Confirme com ela e, se preciso, reenvie o pedido.'
const SEM_EMAIL = 'O pedido foi enviado à empresa, mas o e-mail não. Não digite o pedido novamente.'

/**
 * An order that waits to be sent again was refused, by a check or by the server. It can't be changed, so it would fail at
 * every run.
 */
export class ReenvioRecusado extends ValidaException {
  override name = 'ReenvioRecusado'
}

export const PedidoExport = {
  /**
   * `anterior` is the order's earlier upload that wasn't settled, if any. A `FalhaServidor` tells that the next orders
   * would fail too; all else concerns this one. This can throw even though the order is now sent: when the server had it
   * already.
   */
  async exporta(perfil: PerfilLogado, idPedido: number, anterior?: Envio): Promise<void> {
    const pedido = await Pedido.carregar(idPedido)
    const relata = (falha: unknown) =>
      LogInconsistenciaExport.exporta(perfil, ModelFactory.create('Pedido', pedido), falha)
    // A resend is in the server's balance alone.
    if (anterior && pedido.posicao === PedidoPosicao.PENDENTE) {
      pedido.saldoSemResposta = await EnvioSemResposta.somaSaldos()
    }
    const datas = await defineDataEntregaPedido(pedido)
    await validaEnvio(pedido).catch((erro) => {
      relata(erro)
      throw erro instanceof Falha ? montaRecusa(pedido, erro.mensagem, Boolean(anterior)) : erro
    })
    await calculaPedido(pedido, datas)
    // The date that goes out first stays on the phone if the company turns out to have the order already.
    if (!anterior && pedido.posicao === PedidoPosicao.PENDENTE) await emTransacao((c) => gravaDatasEntrega(pedido, c))
    await exportaPedido(perfil, pedido, anterior)
    if (!pedido.enviaEmail) return
    // Noted as not sent since the order is, so that it is told also after the app was killed here.
    await EmailPedido.enviaAgendado(perfil, pedido, () => EmailNaoEnviado.exclui(idPedido))
      .catch((erro) => {
        relata(erro)
        return EmailNaoEnviado.grava(idPedido, `${SEM_EMAIL}<br>Falha do e-mail: ${textoDaFalha(erro)}`)
      })
      .catch(Log.error)
  },

  /** Cancels a resend: the order goes back to `SINCRONIZADO`. */
  desisteReenvio(idPedido: number): Promise<void> {
    return emTransacao(async (conexao) => {
      const sql = 'UPDATE Pedido SET Posicao = ? WHERE id_Pedido = ?'
      await BaseDados.execute(sql, [PedidoPosicao.SINCRONIZADO, idPedido], conexao)
      // Its refusal has told already which versions the company may have.
      await EnvioSemResposta.exclui(idPedido, conexao)
    })
  },

  /** Names the order in a message. */
  formataErro: ({ idPedido }: { idPedido: number }): string => `Código Pedido: ${idPedido}`,
}

async function exportaPedido(perfil: PerfilLogado, pedido: ObjetoPedido, anterior?: Envio): Promise<void> {
  const idPedido = pedido.idPedido as number
  const corpo = await montaCorpoPedido(perfil, idPedido)
  await EnvioSemResposta.grava(corpo)
  try {
    const { data } = await WebServiceBelvani.post(perfil, 'pedido', comPreparo(corpo, pedido))
    pedido.idPedidoBlv = Number(data?.idPedido) || pedido.idPedidoBlv
  } catch (erro) {
    const falha = erro as FalhaServidor
    if (isStatusCodePedidoExistente(falha)) {
      // A resend stays marked until the closing message has told that it was refused.
      if (pedido.posicao === PedidoPosicao.PENDENTE) await gravaJaRecebido(pedido, corpo, anterior)
      const texto = falha.data.message ? textoProtegido(falha) : JA_RECEBIDO
      // One that has the company's id hears this only if the web view has repeated the request: the first may have arrived.
      throw montaRecusa(pedido, texto, Boolean(pedido.idPedidoBlv))
    }
    Log.log('Falha ao gravar pedido no BLV')
    Log.log(falha)
    // A refusal proves only that this request stored nothing; the note of an earlier one must stay.
    if (!anterior && isRecusa(falha)) await EnvioSemResposta.exclui(idPedido).catch(Log.error)
    // An order that fails so again may be the only one: whether the server is away, the closing call tells.
    if (!anterior && isServidorAusente(falha)) throw falha
    throw montaRecusa(pedido, explicaFalha(falha), Boolean(anterior) || !isRecusa(falha))
  }
  await gravaStatus(pedido, async (conexao) => {
    await gravaDatasEntrega(pedido, conexao)
    await EnvioSemResposta.exclui(idPedido, conexao)
    if (pedido.enviaEmail) await EmailNaoEnviado.grava(idPedido, SEM_EMAIL, conexao)
  })
}

/**
 * The server had the order already and kept its version. If ours may differ, the note stays for the closing message.
 */
async function gravaJaRecebido(pedido: ObjetoPedido, corpo: CorpoPedido, anterior?: Envio): Promise<void> {
  const isAlterado = anterior && EnvioSemResposta.isAlterado(anterior, corpo)
  // Where the balance blocks, it was fetched before the uploads, so an order sent by an earlier run is counted both
  // there and in `saldoMobile`. Without `anterior`, the web view repeated this very request, and only `saldoMobile`
  // counts it.
  const isEmDobro = anterior && (await Configuracoes.isUtilizaSaldoFlexBloqueio())
  await gravaStatus(pedido, async (conexao) => {
    const idPedido = pedido.idPedido as number
    if (!isAlterado) await EnvioSemResposta.exclui(idPedido, conexao)
    // Noted, not only told: this run may still break, and the order doesn't go out again.
    if (pedido.enviaEmail && !pedido.idPedidoBlv) await EmailNaoEnviado.grava(idPedido, EMAIL_SEM_CODIGO, conexao)
    if (isEmDobro) await ControleFlex.calculaSaldoFlexExclusaoPedido(pedido, conexao)
  })
}

/** Marks the stored order as sent. Takes only `idPedidoBlv` from `pedido`, whose taxes may be partial. */
async function gravaStatus(pedido: ObjetoPedido, junto: (conexao: Conexao) => Promise<void>): Promise<void> {
  const { idPedido, idPedidoBlv } = pedido
  try {
    await emTransacao(async (conexao) => {
      const gravado = await BaseDados.buscarPrimeiro('Pedido', { idPedido }, conexao)
      const enviado = { ...gravado, posicao: PedidoPosicao.SINCRONIZADO, idPedidoBlv }
      await BaseDados.regravar('Pedido', enviado, conexao)
      await junto(conexao)
    })
  } catch (erro) {
    Log.log('Falha ao gravar status do pedido')
    Log.log(erro)
    throw new Falha(STATUS_NAO_GRAVADO, erro)
  }
}

/** Whether the server has surely not stored the order. A 404 may be the whole service's, so its order stays noted. */
function isRecusa({ status = 0 }: FalhaServidor): boolean {
  return status >= 400 && status <= 499 && status !== 404
}

function explicaFalha(falha: FalhaServidor): string {
  if (isServidorAusente(falha)) return SEM_RESPOSTA
  if (falha.data?.message && !isWebServiceIndisponivel(falha)) return textoProtegido(falha)
  return `A empresa não aceitou este pedido (erro ${falha.status}). Se isso se repetir, informe a empresa.`
}

/**
 * `isTalvezRecebido`: the company may have this version of the order. The user must know, or he would type the refused
 * order again and duplicate it.
 */
function montaRecusa({ posicao }: ObjetoPedido, motivo: string, isTalvezRecebido: boolean): ValidaException {
  if (posicao === PedidoPosicao.AGUARDANDO_REENVIO) {
    return new ReenvioRecusado(`${isTalvezRecebido ? TALVEZ_REENVIADO : NAO_REENVIADO}<br>Motivo: ${motivo}`)
  }
  return new ValidaException(isTalvezRecebido ? `${motivo}<br>${TALVEZ_RECEBIDO}` : motivo)
}
