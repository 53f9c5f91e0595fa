/** What the routes of the web service share: the logged user, and the parameters of a download. */
import type { Context, Hono } from 'hono'
import type { Usuario } from '../empresa'
import type { Casa } from './casa'
import { leCarimbo } from './datas'
import { CODIGO, Recusa } from './recusa'
import type { Recebido } from './registro'

export type Ambiente = { Variables: { usuario: Usuario } }
export type Rotas = Hono<Ambiente>

export interface Consulta {
  idRepresentante: number
  /** Absent for a full load. */
  desde?: Date
}

/** The representative and the date of a download; a user sees himself and those he supervises. */
export function leConsulta(c: Context<Ambiente>, casa: Casa): Consulta {
  const usuario = c.get('usuario')
  const idRepresentante = Number(c.req.query('idRepresentante'))
  if (idRepresentante !== usuario.idRepresentante && !supervisiona(casa, usuario, idRepresentante)) {
    throw new Recusa(403, CODIGO.ACESSO, 'Representante não permitido para este usuário!')
  }
  const carimbo = c.req.query('dataUltimaAlteracao')
  const desde = carimbo === undefined ? undefined : leCarimbo(carimbo)
  if (carimbo !== undefined && !desde) throw new Recusa(400, CODIGO.DADOS_INVALIDOS, `Data inválida: ${carimbo}!`)
  // What the company held when it opened is new to a phone that synchronised before.
  return { idRepresentante, desde: desde && desde >= casa.inicio ? desde : undefined }
}

/** A JSON object; anything else is refused. */
export async function leCorpo(c: Context): Promise<Recebido> {
  const corpo: unknown = await c.req.json().catch(() => undefined)
  if (corpo && typeof corpo === 'object' && !Array.isArray(corpo)) return corpo as Recebido
  throw new Recusa(400, CODIGO.DADOS_INVALIDOS, 'Dados inválidos!')
}

function supervisiona({ empresa }: Casa, usuario: Usuario, idRepresentante: number): boolean {
  return (
    usuario.supervisionados.includes(idRepresentante) ||
    empresa.busca('Representante', { idRepresentante })?.idSupervisor === usuario.idRepresentante
  )
}
