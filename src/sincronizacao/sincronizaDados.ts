import { Log } from '@/base/log/Log'
import type { PerfilLogado } from '@/base/sessao/Sessao'
import { leData } from '@/base/utils/Data'
import { BaseDados } from '@/dados/db/BaseDados'
import type { Conexao } from '@/dados/db/Conexao'
import { EntidadeStatus } from '@/dados/db/EntidadeStatus'
import { emTransacao } from '@/dados/db/emTransacao'
import { Configuracoes } from '@/empresa/configuracoes/Configuracoes'
import { ConfiguracoesPerfil } from '@/empresa/configuracoes/ConfiguracoesPerfil'
import { ConfiguradorCarregador } from '@/empresa/configurador/ConfiguradorCarregador'
import { WebServiceBelvani } from '@/empresa/integracao/WebServiceBelvani'
import { Perfil } from '@/empresa/perfil/Perfil'
import { PrimeiroAcessoVersao } from '@/empresa/perfil/PrimeiroAcessoVersao'
import { UsuarioAmbiente } from '@/empresa/perfil/UsuarioAmbiente'
import { faixasGuardadas } from '@/modulos/lista-preco/precos/faixasGuardadas'
import { Pedido } from '@/modulos/pedido/Pedido'
import { Exportacao, type PedidoEnviar, type ResultadoEnvio } from './exportacao/Exportacao'
import { EntidadesSincronizacao } from './importacao/EntidadesSincronizacao'
import { type Importacao, Importador } from './importacao/Importador'
import { ImportadorImagens } from './importacao/ImportadorImagens'
import { PedidoUpdateImport } from './importacao/PedidoUpdateImport'
import { excluiVinculosRemovidos } from './importacao/processadores/vinculos'
import { exigeLista, respostaIncompleta } from './importacao/recebeRegistros'
import { SupervisorRepresentante } from './importacao/SupervisorRepresentante'
import { sincronizaSaldoFlex } from './saldoFlex'

/**
 * Exchanges data with the server, on a base that has its structure already. The download holds whole or not at all, and
 * every record that the server has taken stays sent. Only a run that reaches its end moves the date on: after a failure
 * the next one asks for the same changes again.
 *
 * Yields what was refused of the phone's own data, as texts for the user.
 */
export async function sincronizaDados(perfil: PerfilLogado, pedidosEnviar?: PedidoEnviar[]): Promise<string[]> {
  const importador = await montaImportador(perfil)
  await UsuarioAmbiente.gravar(perfil).catch(Log.error)
  PrimeiroAcessoVersao.sincroniza(perfil)
  await ImportadorImagens.processaLogo(perfil)

  // The ranges of prices are forgotten after a failure too: those that were read meanwhile have been taken back.
  await emTransacao((conexao) => baixa(importador, perfil, conexao)).finally(faixasGuardadas.esquece)
  Configuracoes.clearConfiguracao()
  await Promise.all([ConfiguradorCarregador.carrega(), ConfiguracoesPerfil.carregar()]).catch(Log.error)

  const resultado = await envia(perfil, pedidosEnviar)
  await encerra(perfil)
  return Exportacao.conclui(resultado)
}

/** What the server wants downloaded, and the tables whose structure changed here. */
async function montaImportador(perfil: PerfilLogado): Promise<Importacao> {
  if (!perfil.dataUltimaSincronizacao) await marcaRestos()
  const catalogo = EntidadesSincronizacao.createListEntidades()
  const { data } = await WebServiceBelvani.buscaEntidadesSincronizacao(perfil, catalogo.toArray())
  const importador = Importador.create(perfil)
  const doServidor = exigeLista<string>(data)
  const modificadas = await EntidadesSincronizacao.buscaTabelasModificadas()
  // Customers come before all that names them: a title or a price of one who isn't here yet would be dropped for good.
  const primeiras = modificadas.includes('Cliente') && !doServidor.includes('Cliente') ? ['Cliente'] : []
  const nomes = new Set([...primeiras, ...doServidor, ...modificadas])
  for (const nome of nomes) importador.add(catalogo.find(nome))
  // Only a phone without any order gets its own back.
  if (!(await Pedido.isPossuiPedidosBase())) {
    for (const entrada of EntidadesSincronizacao.getEntidadesPedidos()) importador.add(entrada)
  }
  return importador
}

/**
 * Without a date the server names no deletions. What an earlier profile of the same login has left here gives way to what
 * comes, except for the customers, to whom the phone's orders belong.
 */
async function marcaRestos(): Promise<void> {
  const sql = "UPDATE Entidade SET Status = ? WHERE Status = ? AND Nome NOT IN ('Cliente', 'ClienteRepresentante')"
  await BaseDados.execute(sql, [EntidadeStatus.EXECUTA_TOTAL, EntidadeStatus.PROCESSADO])
}

async function baixa(importador: Importacao, perfil: PerfilLogado, conexao: Conexao): Promise<void> {
  Configuracoes.setConexao(conexao)
  try {
    // Orders that this very run downloads come with their positions.
    const possuiaPedidos = await Pedido.isPossuiPedidosBase()
    await importador.processa(conexao)
    if (perfil.dataUltimaSincronizacao || possuiaPedidos) await PedidoUpdateImport.update(perfil, conexao)
    await SupervisorRepresentante.executaSincronizacaoRepresentantesFilhos(conexao, perfil)
    if (!perfil.dataUltimaSincronizacao) await SupervisorRepresentante.excluiAnteriores(conexao, perfil)
    await excluiVinculosRemovidos(conexao)
  } finally {
    Configuracoes.removeConexao()
  }
  await marcaProcessadas(conexao)
}

/** No entity has to be downloaded in full any more. */
async function marcaProcessadas(conexao: Conexao): Promise<void> {
  const { PROCESSADO, MODIFICADO, EXECUTA_TOTAL } = EntidadeStatus
  const sql = 'UPDATE Entidade SET Status = ? WHERE Status IN (?, ?)'
  await BaseDados.execute(sql, [PROCESSADO, MODIFICADO, EXECUTA_TOTAL], conexao)
}

/** Customers before orders, which need their ids. Where the flexible balance blocks, orders wait for the new one. */
async function envia(perfil: PerfilLogado, pedidosEnviar?: PedidoEnviar[]): Promise<ResultadoEnvio> {
  const deClientes = await Exportacao.executaExportacaoClientes(perfil)
  const isSaldoAntes = await Configuracoes.isUtilizaSaldoFlexBloqueio()
  if (isSaldoAntes) await sincronizaSaldoFlex(perfil)
  const dePedidos = await Exportacao.executaExportacaoPedidos(perfil, pedidosEnviar)
  if (!isSaldoAntes) await sincronizaSaldoFlex(perfil)
  return { ...dePedidos, inconsistencias: [...deClientes, ...dePedidos.inconsistencias] }
}

/** Keeps the date from which the next run asks for changes, as the server writes it. */
async function encerra(perfil: PerfilLogado): Promise<void> {
  const { dataUltimaSincronizacao } = (await WebServiceBelvani.executaFinalizacaoSincronizacao(perfil)).data ?? {}
  if (!leData(dataUltimaSincronizacao)) throw respostaIncompleta()
  perfil.dataUltimaSincronizacao = dataUltimaSincronizacao
  await Perfil.regravar(perfil).catch(Log.error)
}
