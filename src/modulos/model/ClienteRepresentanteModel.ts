import { RegistroNaoEncontrado } from '@/modulos/db/AbstractModel'
import { BaseDados } from '@/modulos/db/BaseDados'
import type { Conexao } from '@/modulos/db/Conexao'
import { ModelFactory } from '@/modulos/db/ModelFactory'
import { Sessao } from '@/modulos/sessao/Sessao'
import { ModeloDe } from './ModeloDe'
import type { ClienteRepresentante, RepresentantesSupervisionados } from './registros'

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
    await cliente.excluir(conexao)
  }

  /** Whether the profile's own representative, or one that he supervises, still serves the customer. */
  private async isClienteAtendido(conexao?: Conexao): Promise<boolean> {
    const vinculos = await BaseDados.buscar<ClienteRepresentante>(
      'ClienteRepresentante',
      { idCliente: this.idCliente },
      conexao,
    )
    if (!vinculos.length) return false
    const supervisionados = await BaseDados.buscar<RepresentantesSupervisionados>(
      'RepresentantesSupervisionados',
      undefined,
      conexao,
    )
    const daqui = new Set(supervisionados.map(({ idRepresentante }) => idRepresentante))
    return vinculos.some(({ idRepresentante: id }) => id === Sessao.perfil?.idRepresentante || daqui.has(id))
  }
}
