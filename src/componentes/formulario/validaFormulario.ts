/** What a form says of the first field that isn't right. */
import { leCasas, leDigitado } from '@/base/filtros/numberDecimal'

/** A field as it stands in the page, with the limits that it declares. */
export interface CampoLido {
  titulo: string
  /** "number", "email", or any other kind. */
  tipo: string
  texto: string
  required: boolean
  /** The user can't change it: it is only asked to be filled. */
  fixo: boolean
  /** It holds something that it can't read, and keeps that to itself: half a date. */
  ilegivel?: boolean
  /** The decimals by which a number field reads a point. */
  casas?: number
  /** This and `max` only where the user typed another text than the record's value. */
  min?: string
  max?: string
  minlength?: string
  maxlength?: string
}

export type Controle = HTMLInputElement | HTMLSelectElement | HTMLTextAreaElement | HTMLOutputElement

export function leControle(controle: Controle): CampoLido & { controle: Controle } {
  const atributo = (nome: string) => controle.getAttribute(nome) ?? undefined
  const limite = (nome: 'min' | 'max') => (controle.dataset.doRegistro ? undefined : atributo(nome))
  const ilegivel = controle.validity.badInput
  return {
    controle,
    titulo: controle.dataset.titulo || atributo('placeholder') || controle.name,
    tipo: controle.dataset.tipo ?? controle.type,
    texto: ilegivel && controle.type === 'number' ? '?' : controle.value,
    required: controle.hasAttribute('required'),
    fixo: controle.matches('output, :disabled, [readonly]'),
    ilegivel,
    casas: leCasas(controle.dataset.casas),
    min: limite('min'),
    max: limite('max'),
    minlength: atributo('minlength'),
    maxlength: atributo('maxlength'),
  }
}

const EMAIL = /^[\w.!#$%&'*+/=?^`{|}~-]+@[a-z\d](?:[a-z\d-]{0,61}[a-z\d])?(?:\.[a-z\d](?:[a-z\d-]{0,61}[a-z\d])?)*$/i
const numero = ({ texto, casas }: CampoLido) => Number(leDigitado(texto, casas))
const isNumero = ({ tipo, texto }: CampoLido) => tipo === 'number' && texto !== ''

interface Regra {
  falha(campo: CampoLido): boolean
  mensagem(campo: CampoLido): string
}

const PREENCHIDO: Regra = {
  falha: ({ required, texto }) => required && !texto.trim(),
  mensagem: ({ titulo }) => `Campo "${titulo}" não informado`,
}

/** In the order in which they are told. */
const REGRAS: Regra[] = [
  PREENCHIDO,
  {
    falha: (campo) => isNumero(campo) && !!campo.min && numero(campo) < Number(campo.min),
    mensagem: ({ titulo, min }) => `Campo "${titulo}" possui valor inferior ao mínimo ${min}`,
  },
  {
    falha: (campo) => isNumero(campo) && !!campo.max && numero(campo) > Number(campo.max),
    mensagem: ({ titulo, max }) => `Campo "${titulo}" possui valor superior ao máximo ${max}`,
  },
  {
    falha: ({ texto, minlength }) => !!texto && !!minlength && texto.length < Number(minlength),
    mensagem: ({ titulo, minlength }) => `Campo "${titulo}" possui tamanho inferior ao mínimo ${minlength}`,
  },
  {
    falha: ({ texto, maxlength }) => !!maxlength && texto.length > Number(maxlength),
    mensagem: ({ titulo, maxlength }) => `Campo "${titulo}" possui tamanho superior ao máximo permitido ${maxlength}`,
  },
  {
    falha: ({ tipo, texto }) => tipo === 'email' && !!texto && !EMAIL.test(texto.trim()),
    mensagem: ({ titulo }) => `Campo "${titulo}" não é um E-mail válido`,
  },
  {
    falha: (campo) => isNumero(campo) && Number.isNaN(numero(campo)),
    mensagem: ({ titulo }) => `Para o campo "${titulo}" somente é permitido valores numéricos`,
  },
  { falha: ({ ilegivel }) => !!ilegivel, mensagem: () => 'Existe um erro na validação do formulário' },
]

/** The first field with the first kind of fault that there is. */
export function buscaErro<T extends CampoLido>(campos: T[]): { campo: T; mensagem: string } | undefined {
  for (const regra of REGRAS) {
    const campo = campos.find((lido) => (!lido.fixo || regra === PREENCHIDO) && regra.falha(lido))
    if (campo) return { campo, mensagem: regra.mensagem(campo) }
  }
  return undefined
}
