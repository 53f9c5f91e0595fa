/**
 * Remembers what the company may have of a customer whose change waits on the phone, so that a download can tell what the
 * representative has changed from what the office has. That is the customer as he last came from the company, and every
 * version that went out since and got no answer.
 *
 * A note counts only while its customer waits to be sent.
 */
import { BaseDados } from '@/dados/db/BaseDados'
import type { Conexao } from '@/dados/db/Conexao'
import { ModelFactory } from '@/dados/db/ModelFactory'
import type { ClienteModel } from '@/dados/model/ClienteModel'
import { camposAlteraveis } from '@/dados/model/clientes'
import type { Versao } from './mesclaCliente'

export const AlteracaoCliente = {
  /** In the first version the contacts have the company's numbers. No value for a change that is older than the table. */
  async busca(idCliente: number, conexao?: Conexao): Promise<Versao[] | undefined> {
    const sql = 'SELECT versoes FROM AlteracaoCliente WHERE idCliente = ?'
    const [nota] = await BaseDados.execute<{ versoes: string }>(sql, [idCliente], conexao)
    return nota && JSON.parse(nota.versoes)
  },

  /** Call before a change is stored. Further changes are told from the same version, until the customer has been sent. */
  async comeca(idCliente: number, conexao: Conexao): Promise<void> {
    const cliente = ModelFactory.create('Cliente', undefined, conexao)
    await cliente.carregar({ idCliente }, conexao)
    if (cliente.clienteSincronizado !== false) await AlteracaoCliente.grava(idCliente, [cliente], conexao)
  },

  /** Call before a stored customer is sent. What the company has of a new one can only come from here. */
  async anotaEnvio(cliente: ClienteModel): Promise<void> {
    const { idCliente, idBlv } = cliente
    if (!idCliente) return
    const versoes = idBlv ? await AlteracaoCliente.busca(idCliente) : []
    if (versoes) await AlteracaoCliente.grava(idCliente, [...versoes, cliente])
  },

  /** Leaves out a version that is there already: the same one may go out at every run. */
  async grava(idCliente: number, versoes: Versao[], conexao?: Conexao): Promise<void> {
    const textos = new Set(versoes.map((versao) => JSON.stringify(retrata(versao))))
    const valores = [idCliente, `[${[...textos].join()}]`]
    await BaseDados.execute('INSERT OR REPLACE INTO AlteracaoCliente VALUES (?, ?)', valores, conexao)
  },
}

function retrata(versao: Versao): Versao {
  const campos = camposAlteraveis.map((campo) => [campo, versao[campo]])
  return { ...Object.fromEntries(campos), contatos: versao.contatos }
}
