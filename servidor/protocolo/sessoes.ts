/** Who is logged in, known by a token or by a cookie. */
import { randomUUID } from 'node:crypto'
import type { Context } from 'hono'
import { deleteCookie, getCookie, setCookie } from 'hono/cookie'
import type { Usuario } from '../empresa'
import { CODIGO, Recusa } from './recusa'

export const CABECALHO_TOKEN = 'vorn-token'

interface Sessao {
  usuario: Usuario
  cookie: string
}

export type Sessoes = ReturnType<typeof criaSessoes>

export function criaSessoes(usuarios: Usuario[], nomeCookie: string) {
  /** By token. */
  const abertas = new Map<string, Sessao>()

  /** Tokens of the sessions that a request names, by its header first: the two may come from different logins. */
  function tokens(c: Context): string[] {
    const token = c.req.header(CABECALHO_TOKEN)
    const cookie = getCookie(c, nomeCookie)
    return [
      ...(token && abertas.has(token) ? [token] : []),
      ...[...abertas].filter(([, sessao]) => sessao.cookie === cookie).map(([token]) => token),
    ]
  }

  return {
    /** Checks the login form, sets the cookie and returns the token. */
    async entra(c: Context, caminhoCookie: string): Promise<string> {
      const { usuario: nome, senha } = await leFormulario(c)
      const usuario = usuarios.find((usuario) => usuario.usuario === nome)
      if (!usuario || !senha || leBase64(senha) !== usuario.senha) {
        throw new Recusa(401, CODIGO.ACESSO, 'Usuário ou senha inválidos!')
      }
      const token = randomUUID()
      const cookie = randomUUID()
      abertas.set(token, { usuario, cookie })
      setCookie(c, nomeCookie, cookie, { path: caminhoCookie, httpOnly: true, sameSite: 'Lax' })
      return token
    },
    exige(c: Context): Usuario {
      const sessao = abertas.get(tokens(c)[0])
      if (!sessao) throw new Recusa(401, CODIGO.ACESSO, 'Sessão expirada!')
      return sessao.usuario
    },
    sai(c: Context, caminhoCookie: string) {
      for (const token of tokens(c)) abertas.delete(token)
      deleteCookie(c, nomeCookie, { path: caminhoCookie })
    },
    expira() {
      abertas.clear()
    },
  }
}

/** Fields of a form-encoded body; anything else is refused. */
export async function leFormulario(c: Context): Promise<Record<string, string | undefined>> {
  if (!c.req.header('content-type')?.startsWith('application/x-www-form-urlencoded')) {
    throw new Recusa(400, CODIGO.DADOS_INVALIDOS, 'Formulário esperado!')
  }
  return Object.fromEntries(new URLSearchParams(await c.req.text()))
}

/** Credentials travel as the Base64 of one byte a character. */
export const leBase64 = (texto: string) => Buffer.from(texto, 'base64').toString('latin1')
