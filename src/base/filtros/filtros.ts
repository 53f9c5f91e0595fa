/**
 * The display filters by name: screens call them, and the company's layouts name them after "|".
 *
 * They never fail: what they can't read comes back as it is or as an empty text.
 */

import { filter, limitTo, orderBy } from './deListas'
import { Formatador } from './Formatador'
import { currency, date, number } from './gerais'

export const filtros = {
  number,
  currency,
  date,
  limitTo,
  filter,
  orderBy,
  uppercase: (valor: unknown) => (typeof valor === 'string' ? valor.toUpperCase() : valor),
  lowercase: (valor: unknown) => (typeof valor === 'string' ? valor.toLowerCase() : valor),

  money: (valor: unknown, casas?: number | null) => currency(valor, 'R$', casas ?? 2),
  valorUnitario: (valor: unknown, casas?: number | null) => currency(valor, 'R$', casas || 2),
  quantidade: (valor: unknown, casas?: number | null) => number(valor, casas ?? 3),
  porcentagem: (valor: unknown, casas?: number | null) => (valor === null ? '' : `${number(valor, casas)} %`),

  data: <T>(valor: T) => date(valor),
  dataHora: <T>(valor: T) => date(valor, 'dd/MM/yyyy HH:mm:ss'),

  cep: <T>(valor: T) => documento(valor, 8, /^(.{5})/, '$1-'),
  cpf,
  cnpj,
  telefone: <T>(valor: T) =>
    valor === 0 ? '' : documento(valor, 10, String(valor).length > 10 ? /^(..)(.{5})/ : /^(..)(.{4})/, '($1) $2-'),

  /** Of the record itself, or of its customer when it bears no document. */
  cnpjCpf(registro: unknown): string {
    const proprio = registro as Record<string, unknown> | undefined
    const dono = proprio?.cnpjCpf ? proprio : (proprio?.cliente as Record<string, unknown> | undefined)
    if (!dono?.tipoInscricao || !dono.cnpjCpf) return ''
    return String(dono.tipoInscricao === 'F' ? cpf(dono.cnpjCpf) : cnpj(dono.cnpjCpf))
  },

  endereco<T>(registro: T): T | string {
    if (!registro) return registro
    const { logradouro, numero, complemento, bairro } = registro as Record<string, unknown>
    const rua = logradouro ? `${logradouro}, ` : ''
    const casa = numero ? `${numero}${complemento ? `/${complemento}` : ''}, ` : ''
    return `${rua}${casa}${bairro || ''}`
  },

  /** Rows read from the database hold a boolean, customers under edit the number 1. */
  produtorRural(registro: unknown): string {
    const valor = (registro as Record<string, unknown> | undefined)?.produtorRural
    return valor === 1 || valor === true ? 'Sim' : 'Não'
  },

  situacaoApuracao: <T>(codigo: T) => traduz(SITUACOES_APURACAO, codigo),
  tipoTituloAberto: <T>(codigo: T) => traduz(TIPOS_TITULO_ABERTO, codigo),
  tipoTransacao: <T>(codigo: T) => traduz(TIPOS_TRANSACAO, codigo),

  /** Keeps an empty list row as high as the others. */
  emptyNbsp: (valor: unknown) => (valor === undefined || valor === null || valor === '' ? '&nbsp;' : valor),

  tipoCfop: <T>(lista: T[], valor?: unknown) => comCampo(lista, 'tipoCfop', valor),
  tipoPedido: <T>(lista: T[], valor?: unknown) => comCampo(lista, 'tipo', valor),

  /** The entries of which any field contains the text typed. */
  combinacao<T extends object>(lista: T[], texto?: string): T[] {
    if (!texto || !lista) return lista
    const procurado = texto.toLowerCase()
    return lista.filter((item) =>
      Object.values(item).some(
        (valor) =>
          valor !== 0 && ['string', 'number'].includes(typeof valor) && String(valor).toLowerCase().includes(procurado),
      ),
    )
  },
}

const SITUACOES_APURACAO = new Map<unknown, string>([
  [1, 'Prévia'],
  [2, 'Oficial'],
  [3, 'Adiantamento'],
])
const TIPOS_TITULO_ABERTO = new Map<unknown, string>([
  ['O', 'Oficial'],
  ['P', 'Previsão'],
  ['D', 'Devolução'],
  ['A', 'Adiantamento'],
  ['U', 'Outros'],
])
const TIPOS_TRANSACAO = new Map<unknown, string>([
  [1, 'Venda'],
  [2, 'Troca'],
  [3, 'Bonificação'],
  [4, 'Consignação'],
  [5, 'Comodato'],
  [6, 'Feira'],
])

function traduz<T>(textos: Map<unknown, string>, codigo: T): T | string {
  return textos.get(codigo) ?? codigo
}

function cpf<T>(valor: T): T | string {
  return documento(valor, 11, /^(...)(...)(...)/, '$1.$2.$3-')
}

function cnpj<T>(valor: T): T | string {
  return documento(valor, 14, /^(..)(...)(...)(.{4})/, '$1.$2.$3/$4-')
}

/** Restores the zeros that a document lost as a number, then sets its marks. */
function documento<T>(valor: T, tamanho: number, partes: RegExp, marcado: string): T | string {
  return valor ? Formatador.setCharFrente('0', String(valor), tamanho).replace(partes, marcado) : valor
}

function comCampo<T>(lista: T[], campo: string, valor: unknown): T[] {
  return valor === undefined || valor === null ? lista : filter(lista, { [campo]: valor })
}
