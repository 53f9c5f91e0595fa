/** The people who sell: representatives, their supervisors and the salespeople in the office. */
import type { Registro, Usuario } from '../tipos'
import { celular } from './documentos'
import { MARCAS } from './mostruario'
import { semAcentos } from './nomes'
import { LISTA } from './precos'

interface Representante {
  id: number
  nome: string
  usuario?: string
  /** 1 representative, 2 sub-representative, 3 salesperson in the office */
  tipo: 1 | 2 | 3
  supervisor?: number
  inativo?: boolean
  /** What he has saved of his flexible balance, and how far it may go below zero; 0 for no limit. */
  saldo?: number
  limite?: number
  /** States in which he sells. */
  estados: string[]
}

/** The first one carries the demonstration: his portfolio grows with the company. */
export const REPRESENTANTES: Representante[] = [
  { id: 1, nome: 'Ana Beatriz Moraes', usuario: 'ana', tipo: 1, supervisor: 10, limite: 500, estados: ['RS', 'SC'] },
  { id: 2, nome: 'Bruno Cavalli', usuario: 'bruno', tipo: 1, supervisor: 10, limite: 0, estados: ['PR'] },
  { id: 3, nome: 'Carla Nunes', usuario: 'carla', tipo: 1, supervisor: 10, saldo: -1500, estados: ['SP'] },
  // His name takes the credentials past plain ASCII, and puts a slash into an address.
  { id: 4, nome: 'João Fontana', usuario: 'joão', tipo: 1, supervisor: 10, estados: ['RJ', 'ES'] },
  { id: 5, nome: 'Fábio Siqueira', usuario: 'fabio', tipo: 1, estados: ['MG'] },
  { id: 6, nome: 'Gisele Rocha', usuario: 'gisele', tipo: 2, supervisor: 5, estados: ['BA', 'SE', 'AL'] },
  { id: 7, nome: 'Heitor Lima', usuario: 'heitor', tipo: 2, supervisor: 5, estados: ['PE', 'CE', 'PB', 'RN'] },
  { id: 8, nome: 'Ivone Castro', tipo: 1, supervisor: 10, inativo: true, estados: [] },
  { id: 10, nome: 'Rui Valério Prates', usuario: 'rui', tipo: 1, estados: [] },
  { id: 11, nome: 'Juliana Becker', tipo: 3, estados: [] },
  { id: 12, nome: 'Marcos Klein', tipo: 3, estados: [] },
]

const SUPERVISOR = 10
/** Those who have customers. */
export const VENDEDORES = REPRESENTANTES.filter(({ estados }) => estados.length)

const LISTAS_VENDIDAS = [
  LISTA.PADRAO,
  LISTA.ATACADO,
  LISTA.PONTA_DE_ESTOQUE,
  LISTA.COMODATO,
  LISTA.VENCIDA,
  LISTA.NORTE,
  LISTA.INATIVA,
  LISTA.ULTIMO_DIA,
]
/** Sells from the lists that the company grants besides. */
export const SO_LISTAS_ADICIONAIS = 3
/** Isn't bound to any list. */
export const SEM_LISTA = 4
const SEM_LISTAS = [SO_LISTAS_ADICIONAIS, SEM_LISTA]

export const USUARIOS: Usuario[] = REPRESENTANTES.flatMap(({ id, nome, usuario }) =>
  usuario
    ? {
        usuario,
        senha: 'campo123',
        nome,
        tipo: id === SUPERVISOR ? 2 : 1,
        idRepresentante: id,
        supervisionados: VENDEDORES.filter(({ supervisor }) => supervisor === id).map((outro) => outro.id),
      }
    : [],
)

export const EQUIPE = {
  Representante: REPRESENTANTES.map(({ id, nome, usuario, tipo, supervisor, inativo, limite = 1500 }) => ({
    idRepresentante: id,
    descricao: nome,
    email: `${semAcentos(usuario ?? 'vendas')}@serraazul.exemplo`,
    telefone: celular(51, id),
    situacao: inativo ? 'I' : 'A',
    tipoRepresentante: tipo,
    idSupervisor: supervisor ?? null,
    limiteDebitoFlexivel: limite,
    percentualComissao: tipo === 1 ? 6 : 4,
  })),
  Usuario: USUARIOS.map(({ usuario, nome, tipo, idRepresentante }) => ({
    usuario,
    nome,
    tipo,
    // A supervisor has no customers of his own, so he isn't offered as one of the representatives.
    idRepresentante: tipo === 2 ? null : idRepresentante,
  })),
  ControleFlex: VENDEDORES.map(({ id, saldo = 192.4 }) => ({
    idRepresentante: id,
    saldoMobile: 0,
    saldoBlv: 45.5,
    saldoDravik: saldo,
  })),
  MarcaRepresentante: VENDEDORES.flatMap(({ id }) =>
    // Sub-representatives sell without the outdoor brand.
    MARCAS.map((_, posicao) => ({ idRepresentante: id, idMarca: posicao + 1 })).filter(
      ({ idMarca }) => id < 6 || idMarca !== 5,
    ),
  ),
  ListaPrecoRepresentante: VENDEDORES.filter(({ id }) => !SEM_LISTAS.includes(id)).flatMap(({ id }) =>
    LISTAS_VENDIDAS.map((idListaPrecoProduto) => ({ idRepresentante: id, idListaPrecoProduto })),
  ),
} satisfies Record<string, Registro[]>
