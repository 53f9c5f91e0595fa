/**
 * The uploads of a synchronisation. A record that is refused waits on the phone and becomes an inconsistency, a text for
 * the user; a server that can't be reached ends the upload. No transaction is open during a request.
 */
import { Network } from '@/base/aparelho/Network'
import { filtros } from '@/base/filtros/filtros'
import { Log } from '@/base/log/Log'
import { Loading } from '@/base/mensagem/Loading'
import type { PerfilLogado } from '@/base/sessao/Sessao'
import { aguardaTodos } from '@/base/utils/aguardaTodos'
import { Falha, textoDaFalha } from '@/base/utils/Falha'
import { Texto } from '@/base/utils/Texto'
import { protegeTexto } from '@/base/utils/textoSimples'
import { BaseDados } from '@/dados/db/BaseDados'
import { EntidadeStatus } from '@/dados/db/EntidadeStatus'
import { emTransacao } from '@/dados/db/emTransacao'
import type { ClienteModel } from '@/dados/model/ClienteModel'
import { PedidoPosicao } from '@/dados/model/pedidos'
import { Configuracoes } from '@/empresa/configuracoes/Configuracoes'
import { FalhaServidor, isSemResposta, isServidorAusente, textoProtegido } from '@/empresa/integracao/respostas'
import { AlteracaoCliente } from '@/modulos/cliente/AlteracaoCliente'
import { Cliente } from '@/modulos/cliente/Cliente'
import { ClienteExport } from '@/modulos/cliente/ClienteExport'
import { saidaClientes } from '@/modulos/cliente/saidaClientes'
import { DocumentoJaCadastrado } from '@/modulos/cliente/validacoes'
import { ErroSQL } from '@/plataforma/sqlite'
import { EmailNaoEnviado } from './EmailNaoEnviado'
import { EnvioSemResposta } from './EnvioSemResposta'
import { PedidoExport, ReenvioRecusado } from './PedidoExport'

export type PedidoEnviar = { idPedido: number }

export interface ResultadoEnvio {
  inconsistencias: string[]
  /** The orders that were marked for resending and were refused. */
  naoReenviados: number[]
}

const FALHA_DISPOSITIVO = 'Não foi possível ler ou gravar o pedido neste dispositivo.'
const OUTRA_VERSAO =
  'A empresa já havia recebido este pedido: as alterações feitas depois do primeiro envio podem não ter chegado a ela. Confirme o pedido com a empresa.'
const EXCLUIDO =
  'Este pedido foi excluído depois de um envio que ficou sem confirmação: a empresa pode tê-lo recebido. Confirme com a empresa.'

export const Exportacao = {
  /** Uploads the new and the changed customers in parallel. Yields the inconsistencies. */
  async executaExportacaoClientes(perfil: PerfilLogado): Promise<string[]> {
    if (!Cliente.isExisteColunaClienteSincronizado()) return []
    await saidaClientes.esqueceRecusas()
    const clientes = await BaseDados.buscar('Cliente', { clienteSincronizado: false })
    if (clientes.length) Loading.exibeLoading('Sincronizando...<br/><br/>Clientes Novos')
    return (await aguardaTodos(clientes.map(({ idCliente }) => exportaCliente(perfil, idCliente)))).flat()
  },

  /**
   * Uploads the waiting orders one after another; with `pedidosEnviar`, only those. Some companies require that list.
   */
  async executaExportacaoPedidos(perfil: PerfilLogado, pedidosEnviar?: PedidoEnviar[]): Promise<ResultadoEnvio> {
    const resultado: ResultadoEnvio = { inconsistencias: [], naoReenviados: [] }
    if (!pedidosEnviar && (await Configuracoes.isTipoSincronizacaoPedidoPorPedido())) return resultado
    const semResposta = await EnvioSemResposta.busca()
    const pedidos = await buscaPedidos(pedidosEnviar)
    // Where the flexible balance blocks, unsettled orders go first: it may count them twice and so block the others.
    // Elsewhere they go last: one that always times out would hold the others up.
    const ordem = (await Configuracoes.isUtilizaSaldoFlexBloqueio()) ? -1 : 1
    pedidos.sort((a, b) => ordem * (Number(semResposta.has(a.idPedido)) - Number(semResposta.has(b.idPedido))))
    for (const pedido of pedidos) {
      Loading.exibeLoading('Sincronizando...<br/><br/>Pedido')
      try {
        await PedidoExport.exporta(perfil, pedido.idPedido, semResposta.get(pedido.idPedido))
      } catch (erro) {
        resultado.inconsistencias.push(montaInconsistencia(textoPedido(erro), PedidoExport.formataErro(pedido)))
        if (erro instanceof ReenvioRecusado) resultado.naoReenviados.push(pedido.idPedido)
      }
    }
    return resultado
  },

  /**
   * Call only after the closing call, when the message is sure to be shown: yields all the inconsistencies, including
   * the stored notes, which it deletes. Never fails; what can't be read or written now waits for the next run.
   */
  async conclui({ inconsistencias, naoReenviados }: ResultadoEnvio): Promise<string[]> {
    for (const idPedido of naoReenviados) await PedidoExport.desisteReenvio(idPedido).catch(Log.error)
    // After the resends: one that was given up may have been all that kept its customer here.
    const excluidos = await emTransacao(saidaClientes.conclui).catch(Log.error)
    const emails = (await EmailNaoEnviado.retira().catch(Log.error)) ?? []
    const divergentes = (await EnvioSemResposta.retiraDivergentes().catch(Log.error)) ?? []
    const avisos = [
      ...emails,
      ...divergentes.map(({ idPedido, isExcluido }) => ({ idPedido, texto: isExcluido ? EXCLUIDO : OUTRA_VERSAO })),
    ]
    return inconsistencias.concat(
      (excluidos ?? []).map((cliente) => montaInconsistencia(cliente.texto, ClienteExport.formataErro(cliente))),
      avisos.map((aviso) => montaInconsistencia(aviso.texto, PedidoExport.formataErro(aviso))),
    )
  },
}

async function exportaCliente(perfil: PerfilLogado, idCliente: number): Promise<string[]> {
  const cliente = await Cliente.carregar(idCliente)
  const { idBlv } = cliente
  try {
    if (!idBlv) await validaDocumento(cliente, perfil)
  } catch (erro) {
    // Another host answers this question: without it he waits alone. Sent before, he may reach the company only now.
    if (await AlteracaoCliente.busca(idCliente)) await pedeTodosClientes()
    return explicaRecusa(cliente, erro)
  }
  try {
    await ClienteExport.gravaRetorno(cliente, await ClienteExport.exporta(perfil, cliente))
    return []
  } catch (erro) {
    const recusa = explicaRecusa(cliente, erro)
    if (!(erro instanceof FalhaServidor)) return recusa
    const isDuvidoso = !idBlv || isSemResposta(erro) || erro.status === 404
    const isConhecido = isDuvidoso ? await isDocumentoConhecido(cliente, perfil) : true
    // It answers nothing at all: the run fails, and the next download still covers this period.
    if (isSemResposta(erro) && isConhecido === undefined) throw erro
    if (!idBlv) {
      // Without an answer he may still arrive after the question.
      if (isSemResposta(erro) || isConhecido !== false) await pedeTodosClientes()
      return recusa
    }
    // This phone has missed his deletion: the company has neither his number nor anybody with his document.
    if (erro.status === 404 && isConhecido === false) {
      await emTransacao((conexao) => saidaClientes.retira([idCliente], true, conexao))
    }
    const isRecusado = erro.status === 404 || !isServidorAusente(erro)
    // Of one who is to leave, the closing message tells.
    const isIncerta = isConhecido === undefined || Number(erro.status) >= 500
    return isRecusado && (await saidaClientes.recusa(idBlv, isIncerta)) ? [] : recusa
  }
}

/** The inconsistency of a customer who wasn't taken. Rethrows what ends the upload. */
function explicaRecusa(cliente: ClienteModel, erro: unknown): string[] {
  if (!(erro instanceof Falha) || erro instanceof DocumentoJaCadastrado) throw erro
  const texto = erro instanceof FalhaServidor ? textoProtegido(erro) : erro.mensagem
  return [montaInconsistencia(texto, ClienteExport.formataErro(cliente))]
}

/**
 * Whether the server has a customer with this CNPJ/CPF; undefined when it doesn't say. A refusal doesn't prove that it
 * has none: it can fail after storing him, and a web view that repeats a dropped request is told that he exists.
 */
async function isDocumentoConhecido(cliente: ClienteModel, perfil: PerfilLogado): Promise<boolean | undefined> {
  if (!Network.isOnline()) return undefined
  return Cliente.validaCnjpCpf(cliente, perfil).then(
    () => false,
    (erro) => erro instanceof DocumentoJaCadastrado || undefined,
  )
}

/**
 * Makes the next download bring all customers, so that this one is merged even if the server dates this run after it
 * stored him. Never `EXECUTA_TOTAL`: that empties the table, and the phone's orders would lose their customers.
 */
async function pedeTodosClientes(): Promise<void> {
  await BaseDados.execute("UPDATE Entidade SET Status = ? WHERE Nome = 'Cliente'", [EntidadeStatus.MODIFICADO])
}

async function validaDocumento(cliente: ClienteModel, perfil: PerfilLogado): Promise<void> {
  try {
    await Cliente.validaCnjpCpf(cliente, perfil)
  } catch (erro) {
    if (!(erro instanceof DocumentoJaCadastrado)) throw erro
    const nome = protegeTexto(`${cliente.razaoSocial} (${filtros.cnpjCpf(cliente)})`)
    throw new DocumentoJaCadastrado(
      `${protegeTexto(erro.mensagem)}<br><br> Favor remover o seguinte cliente com CNPJ/CPF inválido: ${nome} !`,
    )
  }
}

async function buscaPedidos(pedidosEnviar?: PedidoEnviar[]): Promise<PedidoEnviar[]> {
  const pedidos = await BaseDados.execute<PedidoEnviar>(
    'SELECT id_Pedido AS idPedido FROM Pedido WHERE Posicao IN (?, ?) ORDER BY id_Pedido',
    [PedidoPosicao.PENDENTE, PedidoPosicao.AGUARDANDO_REENVIO],
  )
  const marcados = pedidosEnviar && new Set(pedidosEnviar.map(({ idPedido }) => idPedido))
  return marcados ? pedidos.filter(({ idPedido }) => marcados.has(idPedido)) : pedidos
}

/** The text for an order that failed. Rethrows a server failure that would hit the next orders too. */
function textoPedido(erro: unknown): string {
  if (erro instanceof FalhaServidor) throw erro
  if (!(erro instanceof ErroSQL) && textoDaFalha(erro, '')) return textoDaFalha(erro)
  Log.error(erro)
  return FALHA_DISPOSITIVO
}

function montaInconsistencia(mensagem: string, registro: string): string {
  return `${Texto.convertQuebraLinhaToHtml(mensagem)}<br/><br/>${registro}`
}
