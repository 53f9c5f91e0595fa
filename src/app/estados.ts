/** The table of all screens, joined from those of the features. */
import type { NomeEstado } from '@/base/navegacao/navegacao'
import type { EstadoTela } from '@/componentes/TabelaEstados'
import { estadosAtividade } from '@/telas/atividade/estados'
import { estadosCliente } from '@/telas/cliente/estados'
import { estadosHome } from '@/telas/home/estados'
import { estadosInformacoes } from '@/telas/informacoes/estados'
import { estadosListaPreco } from '@/telas/lista-preco/estados'
import { estadosLogin } from '@/telas/login/estados'
import { estadosNotaFiscal } from '@/telas/nota-fiscal/estados'
import { estadosPedido } from '@/telas/pedido/estados'
import { estadosProduto } from '@/telas/produto/estados'
import { estadosRelatorio } from '@/telas/relatorio/estados'
import { estadosTelemarketing } from '@/telas/telemarketing/estados'
import { estadosTitulosAbertos } from '@/telas/titulos-abertos/estados'

export const estados: Record<NomeEstado, EstadoTela> = {
  ...estadosAtividade,
  ...estadosCliente,
  ...estadosHome,
  ...estadosInformacoes,
  ...estadosListaPreco,
  ...estadosLogin,
  ...estadosNotaFiscal,
  ...estadosPedido,
  ...estadosProduto,
  ...estadosRelatorio,
  ...estadosTelemarketing,
  ...estadosTitulosAbertos,
}
