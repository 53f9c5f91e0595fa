import type { Conexao } from '@/modulos/db/Conexao'
import type { PerfilLogado } from '@/modulos/sessao/Sessao'
import type { Entrada, Processador } from './Processador'

/**
 * Brings the company's data into the profile's database, one entity after another.
 *
 * ```ts
 * const importador = Importador.create(perfil)
 * for (const nome of nomes) importador.add(catalogo.find(nome))
 * importador.addKnd('Pedido', 'Pedidos', PedidoImport)
 * await importador.processa(conexao)
 * ```
 */
export const Importador = {
  create(perfil: PerfilLogado, montaMensagemLoading: (entrada: Entrada) => string = mensagemPadrao): Importacao {
    return new Importacao(perfil, montaMensagemLoading)
  },
}

export class Importacao {
  private readonly entradas: Entrada[] = []

  constructor(
    readonly perfil: PerfilLogado,
    readonly montaMensagemLoading: (entrada: Entrada) => string,
  ) {}

  /** Nothing given, nothing added. */
  add(entrada?: Entrada): void {
    if (entrada) this.entradas.push(entrada)
  }

  addKnd(entidade: string, entidadeExibicao: string, importador?: Processador): void {
    this.add({ entidade, entidadeExibicao, importador })
  }

  /**
   * Writes on the caller's transaction handle and ends at the first failure; commit, rollback and messages are the
   * caller's.
   */
  async processa(_conexao: Conexao): Promise<void> {
    throw new Error('A importação ainda não está pronta.')
  }
}

function mensagemPadrao({ entidadeExibicao }: Entrada): string {
  return `Sincronizando...<br/><br/>${entidadeExibicao}`
}
