/** One customer on the map, with the representative's own position. */
import { Falha } from '@/base/utils/Falha'
import { Cliente } from '@/modulos/cliente/Cliente'
import { posicaoCliente } from '@/modulos/cliente/ClientesProximos'
import { buscaPosicaoAtual, criaMapaClientes } from './criaMapaClientes'

export function ClienteMapaController(idCliente: number) {
  const { estado, legenda, monta, exibe } = criaMapaClientes()
  return {
    estado,
    legenda,
    entra: () =>
      exibe(async () => {
        const cliente = await Cliente.carregar(idCliente)
        const local = posicaoCliente(cliente)
        // Thrown inside the work given to exibe, this becomes the reason shown in place of a map.
        // It comes before the phone is asked for its position, which would be of no use here.
        if (!local) throw new Falha('Este cliente não possui localização cadastrada.')
        return monta(local, await buscaPosicaoAtual(), [cliente])
      }),
  }
}
