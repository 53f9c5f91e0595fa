/** Customers: who a downloaded one is on the phone, where he may wait as new or changed. */

import { Sessao } from '@/base/sessao/Sessao'
import { aguardaTodos } from '@/base/utils/aguardaTodos'
import { BaseDados } from '@/dados/db/BaseDados'
import type { Conexao } from '@/dados/db/Conexao'
import { type Cliente, ClienteTipoInscricao } from '@/dados/model/clientes'
import { CodigoClienteBlv } from '@/empresa/integracao/CodigoClienteBlv'
import { saidaClientes } from '@/modulos/cliente/saidaClientes'
import type { Processador, RegistroBaixado } from '../Processador'
import { respostaIncompleta } from '../recebeRegistros'
import { buscaAlterados, dadosNaoEnviados, numeraContatos, procuraContatos } from './clientesAlterados'
import { soClientesLocais } from './idsCliente'

const FILHAS = ['ClienteContato', 'ClienteObservacao', 'ClienteLimiteCredito']

/** The child lists that have come in a run, as entity and server id of the customer, by the run's handle. */
const listasRecebidas = new WeakMap<Conexao, Set<string>>()

export const ClienteImport: Processador = {
  entidadesFilhas: FILHAS,
  chaveFilhas: ['idCliente'],

  async antesGravar(registros, conexao) {
    const recebidas = listasRecebidas.get(conexao) ?? new Set()
    listasRecebidas.set(conexao, recebidas)
    const idsBlv = registros.map(({ idCliente }) => idCliente)
    const deVolta = await saidaClientes.volta(idsBlv, conexao)
    const locais = await CodigoClienteBlv.buscar(idsBlv, conexao)
    const alterados = await buscaAlterados(conexao)
    const novos = new Map([...alterados.values()].filter(({ idBlv }) => !idBlv).map((novo) => [documento(novo), novo]))
    const prontos = registros.map(async (registro) => {
      // Without its id it would be a new customer at every run.
      if (!Number(registro.idCliente)) throw respostaIncompleta()
      for (const filha of FILHAS) if (registro[filha]) recebidas.add(`${filha} ${registro.idCliente}`)
      const conhecido = locais.get(registro.idCliente)
      const novo = retiraNovo(novos, registro)
      if (conhecido && novo) await une(novo, conhecido, conexao)
      const anterior = deVolta.get(Number(registro.idCliente))
      // Registered anew while he was away: he keeps what was typed now, and has his old orders too.
      if (!conhecido && novo && anterior) await passaPedidos(anterior, novo.idCliente, conexao)
      const idCliente = conhecido ?? novo?.idCliente ?? anterior
      // A new one may have been changed since his lost answer; one whom the office has registered replaces him.
      const alterado = alterados.get(isCadastroProprio(registro) ? idCliente : conhecido)
      const pronto = { ...comListas(registro), idBlv: registro.idCliente, idCliente, clienteSincronizado: !alterado }
      return alterado ? { ...pronto, ...(await dadosNaoEnviados(alterado, pronto, conexao)) } : pronto
    })
    return aguardaTodos(prontos)
  },

  async getFiltroExcluir(chaves, conexao, entidade) {
    // A list that has just come is whole, and the number of a deleted contact may be another one's by now.
    const recebidas = listasRecebidas.get(conexao)
    const validas = chaves.filter(({ idCliente }) => !recebidas?.has(`${entidade} ${idCliente}`))
    const locais = await soClientesLocais(validas, conexao)
    if (entidade === 'ClienteContato') return procuraContatos(locais, conexao)
    if (entidade !== 'Cliente') return locais
    const ids = locais.map(({ idCliente }) => idCliente)
    await saidaClientes.retira(ids, true, conexao)
    return []
  },
}

/** With its child rows as they are stored: an observation and a credit limit only where they say something. */
function comListas(registro: RegistroBaixado): RegistroBaixado {
  const { ClienteContato, ClienteObservacao, ClienteLimiteCredito } = registro
  return {
    ...registro,
    ClienteContato: ClienteContato && numeraContatos(ClienteContato),
    ClienteObservacao: ClienteObservacao?.slice(0, 1).filter(({ observacao }: RegistroBaixado) => observacao),
    ClienteLimiteCredito: ClienteLimiteCredito?.slice(0, 1).filter(({ idCliente }: RegistroBaixado) => idCliente),
  }
}

/**
 * Whoever waits here as new and has the record's document is this customer: the answer to his upload was lost, or the
 * office has registered him meanwhile. The server would refuse his document for good.
 */
function retiraNovo(novos: Map<string, Cliente>, registro: RegistroBaixado): Cliente | undefined {
  const novo = registro.cnpjCpf ? novos.get(documento(registro)) : undefined
  if (novo) novos.delete(documento(novo))
  return novo
}

/** The office has given the document to a customer who is here already: the new one leaves him his orders, and goes. */
async function une({ idCliente }: Cliente, conhecido: number, conexao: Conexao): Promise<void> {
  await passaPedidos(idCliente, conhecido, conexao)
  await saidaClientes.exclui([idCliente], conexao)
}

async function passaPedidos(de: number, para: number, conexao: Conexao): Promise<void> {
  await BaseDados.execute('UPDATE Pedido SET id_Cliente = ? WHERE id_Cliente = ?', [para, de], conexao)
}

function isCadastroProprio({ usuario }: RegistroBaixado): boolean {
  return Boolean(usuario) && usuario === Sessao.perfil?.usuario
}

/** The same however it is punctuated, and with or without its leading zeros. */
function documento({ tipoInscricao, cnpjCpf }: Partial<Cliente>): string {
  const numero = String(cnpjCpf).replace(/\W/g, '').replace(/^0+/, '').toUpperCase()
  // Not every company says which kind it is. Only a CNPJ that has lost three zeros can be taken for a CPF.
  return numero.length <= 11 && tipoInscricao === ClienteTipoInscricao.JURIDICA.key ? `CNPJ ${numero}` : numero
}
