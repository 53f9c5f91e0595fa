/** What tests of the uploads share: work done without a connection, and a run with what the user reads at its end. */
import { digitosVerificadores, PESOS_CNPJ } from '@/base/documentos/digitosVerificadores'
import { type PerfilLogado, Sessao } from '@/base/sessao/Sessao'
import { textoDaFalha } from '@/base/utils/Falha'
import type { ClienteModel } from '@/dados/model/ClienteModel'
import { Cliente } from '@/modulos/cliente/Cliente'
import { trocaPorta } from '@/plataforma/porta'
import { rede } from '@/plataforma/rede'
import type { PedidoEnviar } from '@/sincronizacao/exportacao/Exportacao'
import { Sincronizador } from '@/sincronizacao/Sincronizador'
import { respondeDialogos } from './dialogos'

export const SUCESSO = 'Sincronização realizada com sucesso!'

export const comInconsistencias = (...textos: string[]) =>
  `Sincronização teminada com inconsistências! <br/><br/>${textos.join('<br/><br/>')}`

export function semConexao<T>(trabalho: () => Promise<T>): Promise<T> {
  const devolve = trocaPorta(rede, { conectada: () => false })
  return trabalho().finally(devolve)
}

let clientes = 0

/** A new customer who waits on the phone, ready to be sold to. */
export async function gravaClienteNovo(dados: Partial<ClienteModel> = {}): Promise<ClienteModel> {
  const raiz = `0${8_000_000 + ++clientes}0001`
  const cliente = Object.assign(await Cliente.carregar(), {
    cnpjCpf: raiz + digitosVerificadores(raiz, PESOS_CNPJ),
    razaoSocial: `Loja da Estrada ${clientes}`,
    ...{ estado: 'RS', cidade: 'Porto Alegre', logradouro: 'Rua da Praia', cep: '90020000' },
    ...{ idCondicaoPagamento: 3, idTransportador: 1, ...dados },
  })
  return Cliente.carregar(await semConexao(() => Cliente.gravar(cliente, Sessao.perfil as PerfilLogado)))
}

/** The closing message, or "Falhou: " and the text of the failure. */
export async function sincroniza(pedidosEnviar?: PedidoEnviar[]): Promise<string> {
  const dialogos = respondeDialogos()
  try {
    await Sincronizador.sincronizar(pedidosEnviar)
    return dialogos.textos().join()
  } catch (erro) {
    return `Falhou: ${textoDaFalha(erro)}`
  } finally {
    dialogos.desfaz()
  }
}
