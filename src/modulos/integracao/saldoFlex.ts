import { Configuracoes } from '@/modulos/configuracoes/Configuracoes'
import { BaseDados } from '@/modulos/db/BaseDados'
import type { Conexao } from '@/modulos/db/Conexao'
import { Importador } from '@/modulos/importacao/Importador'
import type { ControleFlex } from '@/modulos/model/registros'
import type { PerfilLogado } from '@/modulos/sessao/Sessao'

/** Fetches the representative's flexible balance as the server sees it, where the company uses one. */
export async function sincronizaSaldoFlex(perfil: PerfilLogado, conexao: Conexao): Promise<void> {
  if (perfil.isSupervisor() || !(await Configuracoes.isUtilizaSaldoFlex())) return
  const { idRepresentante } = perfil
  const anterior = await BaseDados.buscarPrimeiro<ControleFlex>('ControleFlex', { idRepresentante }, conexao)
  const importador = Importador.create(perfil)
  importador.addKnd('ControleFlex', 'Controle do saldo flex')
  await importador.processa(conexao)
  // The share of the orders that wait on this phone is the phone's own.
  const sql = 'UPDATE ControleFlex SET Saldo_Mobile = ? WHERE id_Representante = ?'
  await BaseDados.execute(sql, [anterior?.saldoMobile ?? 0, idRepresentante ?? null], conexao)
}
