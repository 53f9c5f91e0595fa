import type { PerfilLogado } from '@/base/sessao/Sessao'
import { BaseDados } from '@/dados/db/BaseDados'
import { BaseDadosEntidade } from '@/dados/db/BaseDadosEntidade'
import { emTransacao } from '@/dados/db/emTransacao'
import { Configuracoes } from '@/empresa/configuracoes/Configuracoes'
import { ControleFlexPedidosPendentes } from '@/modulos/controle-flex/ControleFlexPedidosPendentes'
import { Importador } from './importacao/Importador'

/**
 * Fetches the server's share of the representative's flexible balance and recounts the phone's, where the company uses
 * one. Both or neither: an order that has just gone moves from one share to the other.
 */
export async function sincronizaSaldoFlex(perfil: PerfilLogado): Promise<void> {
  if (perfil.isSupervisor() || !(await Configuracoes.isUtilizaSaldoFlex())) return
  if (!BaseDadosEntidade.isPossuiEntidade('ControleFlex', BaseDados.getConexao())) return
  const importador = Importador.create(perfil)
  // A company may switch the balance on long after the row last changed.
  importador.addKnd('ControleFlex', 'Controle do saldo flex', { semData: true })
  await emTransacao(async (conexao) => {
    await importador.processa(conexao)
    await ControleFlexPedidosPendentes.grava(perfil.idRepresentante, conexao)
  })
}
