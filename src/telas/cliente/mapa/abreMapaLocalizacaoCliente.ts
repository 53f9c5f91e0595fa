import { Diagnostico } from '@/base/aparelho/Diagnostico'
import { Network } from '@/base/aparelho/Network'
import { Mensagem } from '@/base/mensagem/Mensagem'
import { navegacao } from '@/base/navegacao/navegacao'

/** Opens a customer's map, which needs the network and the phone's position. */
export async function abreMapaLocalizacaoCliente(idCliente: number): Promise<void> {
  if (!Network.isOnline()) return Mensagem.alertaSemInternet()
  if (await Diagnostico.isGpsLocationEnabled()) navegacao.vai('home-menu-lateral.cliente-mapa', { idCliente })
}
