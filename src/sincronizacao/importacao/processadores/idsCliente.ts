import type { Conexao } from '@/dados/db/Conexao'
import { CodigoClienteBlv } from '@/empresa/integracao/CodigoClienteBlv'
import type { RegistroBaixado } from '../Processador'

/** Gives the records, which name customers as the server does, the customers' ids on this phone; undefined for unknown ones. */
export async function trocaIdsCliente(
  registros: RegistroBaixado[],
  conexao: Conexao,
  campo = 'idCliente',
): Promise<RegistroBaixado[]> {
  const idsBlv = registros.map((registro) => registro[campo])
  const locais = await CodigoClienteBlv.buscar(idsBlv, conexao)
  registros.forEach((registro, i) => {
    registro[campo] = locais.get(idsBlv[i])
  })
  return registros
}

/** The same, without the records of customers that the phone doesn't have. */
export async function soClientesLocais(registros: RegistroBaixado[], conexao: Conexao): Promise<RegistroBaixado[]> {
  return (await trocaIdsCliente(registros, conexao)).filter(({ idCliente }) => idCliente)
}
