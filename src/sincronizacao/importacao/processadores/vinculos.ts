/** Which representatives serve a customer: he stays while one of this phone does. */

import { BaseDados } from '@/dados/db/BaseDados'
import { BaseDadosEntidade } from '@/dados/db/BaseDadosEntidade'
import type { Conexao } from '@/dados/db/Conexao'
import { saidaClientes } from '@/modulos/cliente/saidaClientes'
import { excluiRegistros } from '../excluiRegistros'
import type { Processador, RegistroBaixado } from '../Processador'
import { soClientesLocais } from './idsCliente'

/** Links that the server has removed, by the handle of the run. */
const vinculosRemovidos = new WeakMap<Conexao, RegistroBaixado[]>()

export const ClienteRepresentanteImport: Processador = {
  antesGravar: soClientesLocais,

  /** Not yet: the customer may have gone to another representative of this phone, whose links come later. */
  async getFiltroExcluir(chaves, conexao) {
    const anteriores = vinculosRemovidos.get(conexao) ?? []
    vinculosRemovidos.set(conexao, [...anteriores, ...(await soClientesLocais(chaves, conexao))])
    return []
  },
}

/** After the last import of a run. With the last link that concerns the phone the customer goes too, and his titles. */
export async function excluiVinculosRemovidos(conexao: Conexao): Promise<void> {
  const removidos = vinculosRemovidos.get(conexao) ?? []
  await excluiRegistros('ClienteRepresentante', {}, removidos, conexao)
  const idsCliente = removidos.map(({ idCliente }) => idCliente)
  await saidaClientes.retiraSemAtendimento(idsCliente, conexao)
  if (!BaseDadosEntidade.isPossuiEntidade('TitulosAbertos', conexao)) return
  await BaseDados.execute(
    'DELETE FROM TitulosAbertos WHERE ifnull(id_Cliente, 0) NOT IN (SELECT id_Cliente FROM Cliente)',
    [],
    conexao,
  )
}
