/** Reads the visits, and what a supervisor's screens need to know of his representatives and their users. */
import { addDays, addMonths, startOfMonth } from 'date-fns'
import { Log } from '@/base/log/Log'
import { Sessao } from '@/base/sessao/Sessao'
import { Falha } from '@/base/utils/Falha'
import { BaseDados } from '@/dados/db/BaseDados'
import { BaseDadosFiltro, type Filtro, FiltroCondicao } from '@/dados/db/BaseDadosFiltro'
import type { Atividade as RegistroAtividade } from '@/dados/model/atividades'
import type { Cliente, Representante, Usuario } from '@/dados/model/clientes'
import { PerfilTipoUsuario } from '@/dados/model/perfis'
import type { Opcao } from '@/empresa/configurador/opcoes/VornComboBox'
import { VisaoDinamica } from '@/empresa/configurador/VisaoDinamica'
import { acrescenta, VisaoDinamicaDados } from '@/empresa/configurador/VisaoDinamicaDados'
import { type AtividadeEmEdicao, criaAtividade } from './AtividadeEmEdicao'

/** A stored visit as the list and the calendar show it. */
export interface AtividadeListada extends RegistroAtividade {
  dataPrevistaInicial: Date
  dataPrevistaFinal: Date
  /** Absent when the customer isn't on the phone. */
  cliente?: Cliente
  descricaoUsuario: string
}

export interface UsuarioRepresentante extends Usuario {
  representante?: Representante
}

export interface ClientesRepresentante {
  clientes: Cliente[]
  representante?: Representante
  usuario?: Usuario
}

export const Atividade = {
  /** The stored visit with its customer; without an id, a new pending one. */
  async carregar(idAtividade?: number): Promise<AtividadeEmEdicao> {
    if (!idAtividade) return criaAtividade()
    const guardada = await BaseDados.buscarPrimeiro('Atividade', { idAtividade })
    if (!guardada) throw new Falha('Atividade não encontrada!')
    return criaAtividade(guardada, await BaseDados.buscarPrimeiro('Cliente', { idCliente: guardada.idCliente }))
  },

  /** The days are compared with the stored UTC date: a late evening's visit counts for the day after. */
  buscaPeriodo(primeiroDia: Date, ultimoDia: Date, idRepresentante?: number): Promise<AtividadeListada[]> {
    const filtro = BaseDadosFiltro.create()
      .addFiltro('Data_Prevista_Inicial', FiltroCondicao.MAIOR, primeiroDia)
      .addFiltro('Data_Prevista_Final', FiltroCondicao.MENOR, addDays(ultimoDia, 1))
    return Atividade.busca(filtro, idRepresentante)
  },

  /** The visits that begin and end within a month of the phone's own clock. */
  buscaMes(mes: Date, idRepresentante?: number): Promise<AtividadeListada[]> {
    const inicio = startOfMonth(mes)
    const fim = addMonths(inicio, 1).toISOString()
    const filtro = BaseDadosFiltro.create()
      .addFiltro('Data_Prevista_Inicial', FiltroCondicao.MAIOR_IGUAL, inicio.toISOString())
      .addFiltro('Data_Prevista_Inicial', FiltroCondicao.MENOR, fim)
      .addFiltro('Data_Prevista_Final', FiltroCondicao.MENOR_IGUAL, fim)
    return Atividade.busca(filtro, idRepresentante)
  },

  /** `periodo` names both planned dates, so every visit found has them. */
  async busca(periodo: Filtro, idRepresentante?: number): Promise<AtividadeListada[]> {
    const usuarios = await Atividade.carregaUsuariosRepresentantes()
    const filtro = periodo.clonar()
    if (idRepresentante) {
      // Some companies name a representative's user by his number.
      const logins = usuarios.filter((dele) => dele.idRepresentante === idRepresentante).map(({ usuario }) => usuario)
      filtro.addFiltroEm('Usuario', [String(idRepresentante), ...logins])
    }
    const atividades = await BaseDados.buscar('Atividade', filtro)
    const clientes = await Atividade.buscaClientes(atividades).catch(Log.error)
    return atividades.map((atividade) => ({
      ...(atividade as AtividadeListada),
      cliente: clientes?.get(atividade.idCliente),
      descricaoUsuario: Atividade.montaDescricaoAtividade(atividade, usuarios),
    }))
  },

  /** The customers that the records name, by their ids, in one read. */
  async buscaClientes(registros: readonly { idCliente?: number }[]): Promise<Map<number | undefined, Cliente>> {
    const ids = new Set(registros.flatMap(({ idCliente }) => idCliente ?? []))
    const clientes = await BaseDados.buscar('Cliente', BaseDadosFiltro.create().addFiltroEm('id_Cliente', ids))
    return new Map(clientes.map((cliente) => [cliente.idCliente, cliente]))
  },

  /** Every customer, with no more than is shown or searched by: whole records by the thousand take seconds. */
  async buscaClientesEscolha(): Promise<Cliente[]> {
    const dados = VisaoDinamicaDados.monta('AtividadeClienteBrowser')
    for (const campo of ['razaoSocial', 'fantasia', 'cnpjCpf', 'idBlv']) {
      acrescenta(dados.colunas, dados.tabela.getColunaNomeVariavel(campo))
    }
    return VisaoDinamica.buscarVisao<Cliente>(dados)
  },

  /** "Todos", and for a supervisor each active representative who has a user. Never fails. */
  async buscaRepresentantesUsuariosAtivos(): Promise<Opcao[]> {
    const opcoes: Opcao[] = [{ valor: 'Todos' }]
    if (!Sessao.perfil?.isSupervisor()) return opcoes
    const ativos = BaseDados.execute<Opcao>(
      `SELECT id_Representante AS chave, Descricao AS valor FROM Representante
       WHERE Situacao = 'A' AND id_Representante IN (SELECT id_Representante FROM Usuario) ORDER BY Descricao`,
    )
    return [...opcoes, ...(await ouNenhum(ativos))]
  },

  /** A representative's customers and his first user. Never fails: there are no customers then. */
  async getClientesRepresentante(idRepresentante?: number): Promise<ClientesRepresentante> {
    if (!idRepresentante) return { clientes: [] }
    try {
      const [representante, usuario, vinculos] = await Promise.all([
        BaseDados.buscarPrimeiro('Representante', { idRepresentante }),
        BaseDados.buscarPrimeiro('Usuario', { idRepresentante }),
        BaseDados.buscar('ClienteRepresentante', { idRepresentante }),
      ])
      if (!representante) return { clientes: [] }
      return { representante, usuario, clientes: [...(await Atividade.buscaClientes(vinculos)).values()] }
    } catch (erro) {
      Log.error(erro)
      return { clientes: [] }
    }
  },

  /** For a supervisor only. Never fails: what can't be read is missing. */
  async carregaUsuariosRepresentantes(): Promise<UsuarioRepresentante[]> {
    if (!Sessao.perfil?.isSupervisor()) return []
    const [usuarios, representantes] = await Promise.all([
      ouNenhum(BaseDados.buscar('Usuario')),
      ouNenhum(BaseDados.buscar('Representante')),
    ])
    const porId = new Map<unknown, Representante>(representantes.map((cada) => [cada.idRepresentante, cada]))
    return usuarios.map((usuario) => ({
      ...usuario,
      representante: usuario.tipo === PerfilTipoUsuario.SUPERVISOR ? undefined : porId.get(usuario.idRepresentante),
    }))
  },

  /** The login of a visit's user and, where he is known, the representative behind it. */
  montaDescricaoAtividade({ usuario = '' }: RegistroAtividade, usuarios: UsuarioRepresentante[]): string {
    const representante = usuarios.find((cada) => cada.usuario === usuario)?.representante
    return representante ? `${usuario} - ${representante.descricao}` : usuario
  },
}

function ouNenhum<T>(leitura: Promise<T[]>): Promise<T[]> {
  return leitura.catch((erro) => {
    Log.error(erro)
    return []
  })
}
