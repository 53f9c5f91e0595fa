/** What the company's server remembers while it runs, besides the company's data. */
import type { Empresa, Registro, Usuario } from '../empresa'
import { criaSessoes, type Sessoes } from './sessoes'

export interface Casa {
  empresa: Empresa
  /** Everything generated counts as changed at this moment, so a phone that synchronised earlier gets it again. */
  inicio: Date
  /** Copies: a new password, or another representative, belongs to this company alone. */
  usuarios: Usuario[]
  servico: Sessoes
  paginas: Sessoes
  /** The device that registered last, by user name; empty or absent while the login has none. */
  dispositivos: Map<string, string>
  /** Users who must set a new password before they go on. */
  senhaVencida: Set<string>
  versao: string
  versaoMinima: string
  /** When a user's run of data or pictures began: its end answers with this date. */
  inicioDados: Map<string, Date>
  inicioImagens: Map<string, Date>
  /** The end of a run of data answers with its own date instead. */
  dataNoFim: boolean
}

export function criaCasa(empresa: Empresa, dataNoFim = false): Casa {
  const usuarios = empresa.usuarios.map((usuario) => ({ ...usuario }))
  return {
    empresa,
    // In whole seconds, as the dates of the phones.
    inicio: new Date(Math.floor(Date.now() / 1000) * 1000),
    usuarios,
    servico: criaSessoes(usuarios, 'servico'),
    paginas: criaSessoes(usuarios, 'paginas'),
    dispositivos: new Map(),
    senhaVencida: new Set(),
    versao: '1.0.0',
    versaoMinima: '1.0.0',
    inicioDados: new Map(),
    inicioImagens: new Map(),
    dataNoFim,
  }
}

/**
 * The next number of an entity. Phones keep the numbers that the server gave before its last start, so new ones begin
 * at the time of this start.
 */
export function novoNumero({ empresa, inicio }: Casa, entidade: string): number {
  return Math.max(empresa.proximoId(entidade), Math.floor((inicio.getTime() - Date.UTC(2026, 0)) / 1000))
}

export const CLIENTE_EXISTE = 'Já existe um cliente cadastrado com este CNPJ/CPF!'

/** The customer with that CNPJ or CPF, however it is punctuated and with or without its leading zeros. */
export function clienteComDocumento({ empresa }: Casa, documento: unknown): Registro | undefined {
  const limpo = (valor: unknown) =>
    String(valor ?? '')
      .replace(/\W/g, '')
      .replace(/^0+/, '')
  const procurado = limpo(documento)
  return procurado ? empresa.linhas('Cliente').find(({ cnpjCpf }) => limpo(cnpjCpf) === procurado) : undefined
}
