import type { PerfilLogado } from '@/base/sessao/Sessao'
import { BaseDados } from '@/dados/db/BaseDados'
import type { Conexao } from '@/dados/db/Conexao'
import { Configuracoes } from '@/empresa/configuracoes/Configuracoes'
import { Importador } from './importacao/Importador'

/** Fetches the representative's flexible balance as the server sees it, where the company uses one. */
export async function sincronizaSaldoFlex(perfil: PerfilLogado, conexao: Conexao): Promise<void> {
  if (perfil.isSupervisor() || !(await Configuracoes.isUtilizaSaldoFlex())) return
  const { idRepresentante } = perfil
  const anterior = await BaseDados.buscarPrimeiro('ControleFlex', { idRepresentante }, conexao)
  const importador = Importador.create(perfil)
  importador.addKnd('ControleFlex', 'Controle do saldo flex')
  await importador.processa(conexao)
  // The share of the orders that wait on this phone is the phone's own.
  const sql = 'UPDATE ControleFlex SET Saldo_Mobile = ? WHERE id_Representante = ?'
  await BaseDados.execute(sql, [anterior?.saldoMobile ?? 0, idRepresentante ?? null], conexao)
}
