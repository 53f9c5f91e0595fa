import { Network } from '@/base/aparelho/Network'
import { navegacao } from '@/base/navegacao/navegacao'
import { type Atividade, AtividadeStatus } from '@/dados/model/atividades'

/** Opens a visit: for change while it is pending and the server can be told, otherwise to be read. */
export function manutencaoAtividade({ idAtividade, status }: Atividade): void {
  const action = status === AtividadeStatus.PENDENTE && Network.isOnline() ? 'alterar' : 'consultar'
  navegacao.vai('home-menu-lateral.atividade-manutencao', { action, idAtividade })
}
