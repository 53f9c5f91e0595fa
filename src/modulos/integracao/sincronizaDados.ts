/*
 * Rejects each call with an error before looking at the profile or the orders.
 */
import type { PedidoEnviar } from '@/modulos/exportacao/Exportacao'
import type { PerfilLogado } from '@/modulos/sessao/Sessao'

export async function sincronizaDados(_perfil: PerfilLogado, _pedidosEnviar?: PedidoEnviar[]): Promise<string[]> {
  throw new Error('A importação ainda não está pronta.')
}
