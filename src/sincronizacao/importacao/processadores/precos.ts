/** Prices agreed with single customers. A price whose customer isn't here would become another customer's. */

import type { Conexao } from '@/dados/db/Conexao'
import { ListasPrecoAdicionaisTipo } from '@/dados/model/precos'
import type { Processador, RegistroBaixado } from '../Processador'
import { soClientesLocais, trocaIdsCliente } from './idsCliente'

/** For every entity whose rows are of no use without their customer. */
export const AjustaCodigoClienteImport: Processador = {
  antesGravar: soClientesLocais,
  getFiltroExcluir: soClientesLocais,
}

export const ListasPrecoAdicionaisImport: Processador = {
  antesGravar: trocaIdsEntidade,
  getFiltroExcluir: trocaIdsEntidade,
}

async function trocaIdsEntidade(registros: RegistroBaixado[], conexao: Conexao): Promise<RegistroBaixado[]> {
  const deClientes = registros.filter(({ tipo }) => tipo === ListasPrecoAdicionaisTipo.CLIENTE)
  await trocaIdsCliente(deClientes, conexao, 'idEntidade')
  return registros.filter(({ idEntidade }) => idEntidade)
}
