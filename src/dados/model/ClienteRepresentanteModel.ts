import { BaseDados } from '@/dados/db/BaseDados'
import type { ClienteRepresentante } from './clientes'
import { ModeloDe } from './ModeloDe'
import { isAtendido, saidaClientes } from './saidaClientes'

/** The link between a customer and a representative: the customer leaves the phone with the last link that concerns it. */
export class ClienteRepresentanteModel extends ModeloDe<ClienteRepresentante>() {
  override async depoisExcluir(conexao = BaseDados.getConexao()): Promise<void> {
    const { idCliente } = this
    if (idCliente && !(await isAtendido(idCliente, conexao))) await saidaClientes.retira([idCliente], false, conexao)
  }
}
