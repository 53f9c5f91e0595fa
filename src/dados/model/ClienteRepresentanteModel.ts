import { Sessao } from '@/base/sessao/Sessao'
import { RegistroNaoEncontrado } from '@/dados/db/AbstractModel'
import { BaseDados } from '@/dados/db/BaseDados'
import { BaseDadosEntidade } from '@/dados/db/BaseDadosEntidade'
import type { Conexao } from '@/dados/db/Conexao'
import { ModelFactory } from '@/dados/db/ModelFactory'
import type { ClienteModel } from './ClienteModel'
import type { ClienteRepresentante } from './clientes'
import { ModeloDe } from './ModeloDe'
import { PedidoPosicao } from './pedidos'
import { PerfilTipoUsuario } from './perfis'

/** The link between a customer and a representative: the customer leaves the phone with the last link that concerns it. */
export class ClienteRepresentanteModel extends ModeloDe<ClienteRepresentante>() {
  override async depoisExcluir(conexao?: Conexao): Promise<void> {
    const { idCliente } = this
    if (!idCliente || (await this.isClienteAtendido(conexao))) return
    const cliente = ModelFactory.create('Cliente', undefined, conexao)
    try {
      await cliente.carregar({ idCliente }, conexao)
    } catch (erro) {
      if (erro instanceof RegistroNaoEncontrado) return
      throw erro
    }
    if (await possuiPendencias(cliente, conexao)) return
    await cliente.excluir(conexao)
  }

  /** Whether the profile's own representative, or one that he supervises, still serves the customer. */
  private async isClienteAtendido(conexao?: Conexao): Promise<boolean> {
    const vinculos = await BaseDados.buscar('ClienteRepresentante', { idCliente: this.idCliente }, conexao)
    // A supervisor only receives links of his own team.
    if (!vinculos.length || Sessao.perfil?.tipoUsuario === PerfilTipoUsuario.SUPERVISOR) return vinculos.length > 0
    const tabela = 'RepresentantesSupervisionados'
    const isPossuiTabela = BaseDadosEntidade.isPossuiEntidade(tabela, conexao ?? BaseDados.getConexao())
    const supervisionados = isPossuiTabela ? await BaseDados.buscar(tabela, undefined, conexao) : []
    const daqui = new Set(supervisionados.map(({ idRepresentante }) => idRepresentante))
    return vinculos.some(({ idRepresentante: id }) => id === Sessao.perfil?.idRepresentante || daqui.has(id))
  }
}

/** An order or a change that still waits to be sent needs its customer. */
async function possuiPendencias({ idCliente, clienteSincronizado }: ClienteModel, conexao?: Conexao): Promise<boolean> {
  if (clienteSincronizado === false) return true
  const { PENDENTE, AGUARDANDO_REENVIO } = PedidoPosicao
  const pendentes = [PENDENTE, AGUARDANDO_REENVIO].map((posicao) =>
    BaseDados.isPossuiRegistro('Pedido', { idCliente, posicao }, conexao),
  )
  return (await Promise.all(pendentes)).includes(true)
}
