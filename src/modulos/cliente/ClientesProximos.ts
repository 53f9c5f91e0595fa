/** Where customers are, and which of them lie around a position. */
import { Mapa } from '@/base/aparelho/Mapa'
import { leNumero } from '@/base/utils/Parse'
import { BaseDados } from '@/dados/db/BaseDados'
import type { Cliente } from '@/dados/model/clientes'
import type { Coordenada } from '@/plataforma/posicao'

export const ClientesProximos = {
  /** Inactive ones too. */
  buscar: (): Promise<Cliente[]> => BaseDados.buscar('Cliente'),
}

/** One that lies exactly on the circle counts. */
export function clientesNoRaio(clientes: readonly Cliente[], centro: Coordenada, raioKm: number): Cliente[] {
  return clientes.filter((cliente) => {
    const local = posicaoCliente(cliente)
    return (
      local && Mapa.calculaDistanciaKm(centro.latitude, centro.longitude, local.latitude, local.longitude) <= raioKm
    )
  })
}

/** Two finite numbers, else none: the back office writes 0 for a position that it doesn't know. */
export function posicaoCliente(cliente: Partial<Cliente>): Coordenada | undefined {
  const [latitude, longitude] = [leNumero(cliente.latitude), leNumero(cliente.longitude)]
  return [latitude, longitude].every((grau) => grau && Number.isFinite(grau)) ? { latitude, longitude } : undefined
}
