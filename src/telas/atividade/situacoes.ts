/** How the screens name and colour each status of a visit, in the order of their legend. */
import { AtividadeStatus } from '@/dados/model/atividades'

export const SITUACOES = new Map<number | undefined, { legenda: string; texto: string; cor: string }>([
  [AtividadeStatus.PENDENTE, { legenda: 'Pendente', texto: 'Pendente', cor: '#3b4652' }],
  [AtividadeStatus.NAO_REALIZADO, { legenda: 'Não Realizado', texto: 'Não realizado', cor: '#f0a202' }],
  [AtividadeStatus.REALIZADO, { legenda: 'Realizado', texto: 'Realizado', cor: '#1e9a4b' }],
  [AtividadeStatus.CANCELADO, { legenda: 'Cancelado', texto: 'Cancelado', cor: '#1f7ae0' }],
])
