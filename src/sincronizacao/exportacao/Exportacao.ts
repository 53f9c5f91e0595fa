/**
 * The uploads of a synchronisation. A record that is refused waits on the phone and becomes an inconsistency, a text for
 * the user; a server that can't be reached ends the upload. No transaction is open during a request.
 */
import { filtros } from '@/base/filtros/filtros'
import { Log } from '@/base/log/Log'
import { Loading } from '@/base/mensagem/Loading'
import type { PerfilLogado } from '@/base/sessao/Sessao'
import { aguardaTodos } from '@/base/utils/aguardaTodos'
import { textoDaFalha } from '@/base/utils/Falha'
import { Texto } from '@/base/utils/Texto'
import { protegeTexto } from '@/base/utils/textoSimples'
import { BaseDados } from '@/dados/db/BaseDados'
import type { ClienteModel } from '@/dados/model/ClienteModel'
import { PedidoPosicao } from '@/dados/model/pedidos'
import { Configuracoes } from '@/empresa/configuracoes/Configuracoes'
import { FalhaServidor, isSemResposta, isStatusCodeBadRequest, textoProtegido } from '@/empresa/integracao/respostas'
import { Cliente } from '@/modulos/cliente/Cliente'
import { ClienteExport } from '@/modulos/cliente/ClienteExport'
import { DocumentoJaCadastrado } from '@/modulos/cliente/validacoes'
import { ErroSQL } from '@/plataforma/sqlite'
import { EnvioSemResposta } from './EnvioSemResposta'
import { PedidoExport } from './PedidoExport'

export type PedidoEnviar = { idPedido: number }

const FALHA_DISPOSITIVO = 'Não foi possível ler ou gravar o pedido neste dispositivo.'
const OUTRA_VERSAO =
  'A empresa já havia recebido este pedido: as alterações feitas depois do primeiro envio podem não ter chegado a ela. Confirme o pedido com a empresa.'
const EXCLUIDO =
  'Este pedido foi excluído depois de um envio que ficou sem resposta: a empresa pode tê-lo recebido. Confirme com a empresa.'

/** Every operation yields its inconsistencies. */
export const Exportacao = {
  /** The new and the changed ones, all at once. */
  async executaExportacaoClientes(perfil: PerfilLogado): Promise<string[]> {
    if (!Cliente.isExisteColunaClienteSincronizado()) return []
    const clientes = await BaseDados.buscar('Cliente', { clienteSincronizado: false })
    if (clientes.length) Loading.exibeLoading('Sincronizando...<br/><br/>Clientes Novos')
    return (await aguardaTodos(clientes.map(({ idCliente }) => exportaCliente(perfil, idCliente)))).flat()
  },

  /** One after another: all that wait, or those of them that are listed. Some companies send none without a list. */
  async executaExportacaoPedidos(perfil: PerfilLogado, pedidosEnviar?: PedidoEnviar[]): Promise<string[]> {
    if (!pedidosEnviar && (await Configuracoes.isTipoSincronizacaoPedidoPorPedido())) return []
    const semResposta = await EnvioSemResposta.busca()
    const pedidos = await buscaPedidos(pedidosEnviar)
    // Those in doubt first: until they are settled, the flexible balance may count them twice against the others.
    pedidos.sort((a, b) => Number(semResposta.has(b.idPedido)) - Number(semResposta.has(a.idPedido)))
    const inconsistencias: string[] = []
    for (const pedido of pedidos) {
      Loading.exibeLoading('Sincronizando...<br/><br/>Pedido')
      try {
        await PedidoExport.exporta(perfil, pedido.idPedido, semResposta.get(pedido.idPedido))
      } catch (erro) {
        inconsistencias.push(montaInconsistencia(textoPedido(erro), PedidoExport.formataErro(pedido)))
      }
    }
    return inconsistencias
  },

  /** Orders that were changed or deleted when the company may have had them. For a run that ends well: each is told only once. */
  async retiraAvisos(): Promise<string[]> {
    const divergentes = await EnvioSemResposta.retiraDivergentes()
    return divergentes.map((pedido) =>
      montaInconsistencia(pedido.isExcluido ? EXCLUIDO : OUTRA_VERSAO, PedidoExport.formataErro(pedido)),
    )
  },
}

async function exportaCliente(perfil: PerfilLogado, idCliente: number): Promise<string[]> {
  const cliente = await Cliente.carregar(idCliente)
  if (!cliente.idBlv) await validaDocumento(cliente, perfil)
  try {
    await ClienteExport.gravaRetorno(cliente, await ClienteExport.exporta(perfil, cliente))
    return []
  } catch (erro) {
    // The company may have him now. The run must not close, so that the next download still brings him.
    if (!(erro instanceof FalhaServidor) || isSemResposta(erro)) throw erro
    return [montaInconsistencia(textoProtegido(erro), ClienteExport.formataErro(cliente))]
  }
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

/** Throws what the next order would meet as well. */
function textoPedido(erro: unknown): string {
  if (erro instanceof FalhaServidor) {
    if (isStatusCodeBadRequest(erro) && erro.data?.message) return textoProtegido(erro)
    throw erro
  }
  if (!(erro instanceof ErroSQL) && textoDaFalha(erro, '')) return textoDaFalha(erro)
  Log.error(erro)
  return FALHA_DISPOSITIVO
}

function montaInconsistencia(mensagem: string, registro: string): string {
  return `${Texto.convertQuebraLinhaToHtml(mensagem)}<br/><br/>${registro}`
}
