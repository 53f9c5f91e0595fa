/**
 * The company as untidy as a real one: numbers as texts, members in any order, nothing of what is optional or doesn't
 * apply, column names in capitals, and layouts that write null for what they leave out and mark up their texts.
 */
import type { MiddlewareHandler } from 'hono'
import type { Dicionario } from '../empresa'
import { CODIGO, Recusa } from './recusa'

const ENTIDADE_OMITIDA = 'TitulosAbertos'
const COLUNAS_OMITIDAS: Record<string, string[]> = {
  Produto: ['id_Representante_Knd'],
  ItemPedido: ['id_Posicao_Bloqueio'],
}
/** Row texts as companies write them. */
const TEXTOS: Record<string, string> = {
  descricao: 'descricao.substring(0, 60)',
  razaoSocial: "'<strong>' + razaoSocial.substring(0, 40) + '</strong>'",
  'cliente.razaoSocial': "'<font color=\"#2f6496\">' + cliente.razaoSocial + '</font>'",
}
const AUSENTES = { agrupador: null, decimal: null, formula: null, maxlength: null, name: null, type: null }

/** Rewrites the accepted JSON answers of the web service below `prefixo`. */
export function desordem(prefixo: string): MiddlewareHandler {
  return async (c, next) => {
    const caminho = c.req.path.slice(prefixo.length + 1)
    if (caminho.startsWith(ENTIDADE_OMITIDA)) throw new Recusa(404, CODIGO.NAO_ENCONTRADO, 'Entidade não encontrada!')
    await next()
    if (!c.res.ok || !c.res.headers.get('content-type')?.includes('json')) return
    const texto = JSON.stringify(embaralha(desarruma(caminho, await c.res.json())))
    // Where no order has moved there is nothing to say.
    c.res = new Response(caminho === 'pedido' && texto === '[]' ? '' : texto, c.res)
  }
}

function desarruma(caminho: string, dados: unknown): unknown {
  if (caminho === 'dicionario/estrutura') {
    const texto = JSON.stringify(semOpcionais(dados as Dicionario))
    return JSON.parse(texto.replace(/"\w+_\w+"/g, (coluna) => coluna.toUpperCase()))
  }
  if (caminho === 'entidades/sincronizar') return (dados as string[]).filter((nome) => nome !== ENTIDADE_OMITIDA)
  const deEntidade = /^[A-Z]/.test(caminho)
  return JSON.parse(JSON.stringify(dados), (nome, valor) => {
    if (caminho.startsWith('ConfiguradorMobile')) return desarrumaLayout(nome, valor)
    if (caminho.startsWith('tributacao') && valor === 0) return undefined
    if (caminho === 'ListaPrecoProduto' && nome === 'dataValidade') return valor ?? '9999-12-31T23:59:59'
    if (typeof valor === 'boolean' && deEntidade) return String(Number(valor))
    return typeof valor === 'number' ? String(valor) : valor
  })
}

/** Layouts are no rows: their numbers stay. */
function desarrumaLayout(nome: string, valor: Record<string, string> | string | null): unknown {
  if (typeof valor === 'string') return nome === 'expressao' ? (TEXTOS[valor] ?? valor) : valor
  // A field that only shows something needs no name.
  if (valor?.name === 'fantasia') return { ...AUSENTES, titulo: valor.titulo, formula: valor.name }
  return valor?.expressao || valor?.titulo ? { ...AUSENTES, ...valor } : valor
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
