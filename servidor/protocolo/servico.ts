/** The app's web service: who may call it, and its routes. */
import { Hono } from 'hono'
import { acessoLivre, rotasAcesso } from './acesso'
import type { Casa } from './casa'
import { rotasConsultas } from './consultas'
import { rotasDados } from './dados'
import { rotasEnvios } from './envios'
import type { Erp } from './erp'
import { type Galeria, rotasImagens } from './imagens'
import { CODIGO, Recusa } from './recusa'
import type { LeRegistro } from './registro'
import type { Ambiente } from './rotas'
import { rotasTributacao } from './tributacao'

/** Headers that the app sends with everything but login and logout. */
const CABECALHOS = ['contexto', 'versao-app', 'plataforma', 'revisao-db']

/**
 * The order of registration matters, as Hono runs handlers in that order. `acessoLivre` comes
 * before the check below, so its routes answer without the headers or a session; whatever is
 * registered after it passes the check first.
 */
export function servico(casa: Casa, galeria: Galeria, erp: Erp, le: LeRegistro, caminhoCookie: string) {
  const rotas = new Hono<Ambiente>()

  acessoLivre(rotas, casa, caminhoCookie)

  rotas.use(async (c, next) => {
    for (const cabecalho of CABECALHOS) {
      if (c.req.header(cabecalho) === undefined) {
        throw new Recusa(400, CODIGO.DADOS_INVALIDOS, `Requisição sem o cabeçalho ${cabecalho}!`)
      }
    }
    // Refused before the session is looked at, so a wrong context gets a 400 even with a valid
    // token.
    if (c.req.header('contexto') !== casa.empresa.contexto) {
      throw new Recusa(400, CODIGO.DADOS_INVALIDOS, 'Contexto não encontrado!')
    }
    // `exige` throws a 401 without a session, so the routes below can rely on `c.get('usuario')`.
    c.set('usuario', casa.servico.exige(c))
    await next()
  })

  rotasAcesso(rotas, casa)
  rotasConsultas(rotas, casa)
  rotasEnvios(rotas, casa, le, erp)
  rotasTributacao(rotas, casa)
  rotasImagens(rotas, casa, galeria)
  rotasDados(rotas, casa, erp)
  return rotas
}
