import { Log } from '@/base/log/Log'
import { navegacao } from '@/base/navegacao/navegacao'
import { Configuracoes } from '@/empresa/configuracoes/Configuracoes'

/** Opens a customer's invoices: month by month where the company groups them, else as one list. */
export async function consultaNotaFiscal(idCliente: number): Promise<void> {
  const agrupadas = await Configuracoes.isExibeNotasFiscaisAgrupadas().catch(Log.error)
  navegacao.vai(`home-menu-lateral.nota-fiscal-${agrupadas ? 'estatistica' : 'listagem'}`, { idCliente })
}
