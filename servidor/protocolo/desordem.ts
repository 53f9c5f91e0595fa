/** The company as untidy as a real one: numbers as texts, members in any order, nothing of what is optional. */
import type { MiddlewareHandler } from 'hono'
import type { Dicionario } from '../empresa'
import { CODIGO, Recusa } from './recusa'

const ENTIDADE_OMITIDA = 'TitulosAbertos'
const COLUNAS_OMITIDAS: Record<string, string[]> = {
  Produto: ['id_Representante_Knd'],
  ItemPedido: ['id_Posicao_Bloqueio'],
}

/** Rewrites the accepted JSON answers of the web service below `prefixo`. */
export function desordem(prefixo: string): MiddlewareHandler {
  return async (c, next) => {
    const caminho = c.req.path.slice(prefixo.length + 1)
    if (caminho.startsWith(ENTIDADE_OMITIDA)) throw new Recusa(404, CODIGO.NAO_ENCONTRADO, 'Entidade não encontrada!')
    await next()
    if (!c.res.ok || !c.res.headers.get('content-type')?.includes('json')) return
    c.res = new Response(JSON.stringify(embaralha(desarruma(caminho, await c.res.json()))), c.res)
  }
}

function desarruma(caminho: string, dados: unknown): unknown {
  if (caminho === 'dicionario/estrutura') return semOpcionais(dados as Dicionario)
  if (caminho === 'entidades/sincronizar') return (dados as string[]).filter((nome) => nome !== ENTIDADE_OMITIDA)
  // Layouts are no rows.
  if (caminho.startsWith('ConfiguradorMobile')) return dados
  const deEntidade = /^[A-Z]/.test(caminho)
  return JSON.parse(JSON.stringify(dados), (_, valor) => {
    if (typeof valor === 'boolean' && deEntidade) return String(Number(valor))
    return typeof valor === 'number' ? String(valor) : valor
  })
}

function semOpcionais({ entidades }: Dicionario) {
  return {
    entidades: entidades
      .filter(({ nome }) => nome !== ENTIDADE_OMITIDA)
      .map(({ nome, colunas, foreignKey }) => ({
        nome,
        colunas: colunas
          .filter((coluna) => !COLUNAS_OMITIDAS[nome]?.includes(coluna.nome))
          .map((coluna) => (coluna.tipo === 'BIGINT' ? { ...coluna, tipo: 'BIGINT UNSIGNED' } : coluna)),
        foreignKey: foreignKey.length ? foreignKey : null,
      })),
  }
}

/** A copy with the members of every object in another order at each call; lists keep theirs. */
export function embaralha(valor: unknown): unknown {
  if (Array.isArray(valor)) return valor.map(embaralha)
  if (!valor || typeof valor !== 'object') return valor
  const membros = Object.entries(valor).map(([nome, membro]) => ({ nome, membro, lugar: Math.random() }))
  return Object.fromEntries(
    membros.sort((a, b) => a.lugar - b.lugar).map(({ nome, membro }) => [nome, embaralha(membro)]),
  )
}
