/**
 * The company's settings, which the server sends as rows of the table `Configuracoes`.
 *
 * Each setting has its accessors: `await Configuracoes.isUtilizaSaldoFlex()`. A screen asks for all that it needs at
 * once, which costs one read at most:
 * `const { isAceitaGrade, getTipoPedido } = await Configuracoes.busca('isAceitaGrade', 'getTipoPedido')`.
 */
import { BaseDados } from '@/dados/db/BaseDados'
import { BaseDadosControleVersao } from '@/dados/db/BaseDadosControleVersao'
import type { Conexao } from '@/dados/db/Conexao'
import { type Ajuste, type Leitura, responde, type Valor } from './ajuste'
import { calculadas, type Leitor } from './calculadas'
import { tabela } from './tabela'

type Tabela = typeof tabela
type Resposta<L, P> = L extends 'texto' ? string | P : L extends 'inteiro' | 'decimal' | 'numero' ? number : boolean
/** One group's accessors, as an argument: that is how TypeScript joins a union of records into one record. */
type AcessoresDe<G> = G extends { padrao: infer P; leituras: infer L }
  ? (acessores: { [N in keyof L]: () => Promise<Resposta<L[N], P>> }) => void
  : never
type Juntos<U> = [U] extends [(acessores: infer I) => void] ? I : never
type Acessores = Juntos<AcessoresDe<Tabela[keyof Tabela]>> & {
  [N in keyof typeof calculadas]: () => ReturnType<(typeof calculadas)[N]>
}
export type NomeConfiguracao = keyof Acessores

interface Linha {
  chave: string
  valor?: string
}
type Cache = Map<string, Valor>

let cache: Cache = new Map()
/** A connection on loan. What is read through it may still be rolled back, so it is kept apart and goes with it. */
let emprestimo: { conexao: Conexao; cache: Cache } | undefined

const operacoes = {
  /** Keys and values of every setting, by name. */
  constantes: Object.fromEntries(Object.entries(tabela).map(([nome, { constantes }]) => [nome, constantes])) as {
    [G in keyof Tabela]: Tabela[G]['constantes']
  },

  /** False before a profile's first synchronisation: its database has no settings yet, and every read would fail. */
  isPossuiTabela(): Promise<boolean> {
    return BaseDadosControleVersao.isPossuiTabela('Configuracoes')
  },

  /** The value of a key as stored, or `padrao` when it has no row. */
  getConfiguracao: ((chave, padrao) =>
    criaLeitor((conexao) => buscaLinhas({ chave }, conexao))(chave, padrao)) as Leitor,

  /** The answers of several accessors, by their names. */
  async busca<N extends NomeConfiguracao>(...nomes: N[]): Promise<{ [K in N]: Awaited<ReturnType<Acessores[K]>> }> {
    let linhas: Promise<Linha[]> | undefined
    const le = criaLeitor((conexao) => {
      linhas ??= buscaLinhas(undefined, conexao)
      return linhas
    })
    const respostas = await Promise.all(nomes.map(async (nome) => [nome, await leituras[nome](le)]))
    return Object.fromEntries(respostas)
  },

  /** Drops what was read; a read under way no longer fills the cache. */
  clearConfiguracao(): void {
    cache = new Map()
    if (emprestimo) emprestimo = { ...emprestimo, cache: new Map() }
  },

  /** Until `removeConexao`, every read runs on this connection and sees what its transaction has written. */
  setConexao(conexao: Conexao): void {
    emprestimo = { conexao, cache: new Map() }
  },

  removeConexao(): void {
    emprestimo = undefined
  },
}

const leituras = { ...calculadas } as Record<NomeConfiguracao, (le: Leitor) => Promise<unknown>>
for (const ajuste of Object.values(tabela)) {
  if (!('leituras' in ajuste)) continue
  const { constantes, padrao, leituras: proprias } = ajuste as Ajuste
  for (const [nome, leitura] of Object.entries<Leitura>(proprias)) {
    leituras[nome as NomeConfiguracao] = async (le) => responde(leitura, await le(constantes.CHAVE, padrao), constantes)
  }
}

const acessores = Object.fromEntries(
  Object.entries(leituras).map(([nome, leitura]) => [nome, () => leitura(operacoes.getConfiguracao)]),
) as unknown as Acessores

export const Configuracoes: typeof operacoes & Acessores = { ...operacoes, ...acessores }

/**
 * Only values that count as true are served from the cache. An absent or empty one is read again each time: the schema
 * revision, for one, is written past this store.
 */
function criaLeitor(busca: (conexao?: Conexao) => Promise<Linha[]>): Leitor {
  const geral = cache
  const { conexao, cache: destino } = emprestimo ?? { cache }
  return async <P extends Valor>(chave: string, padrao: P) => {
    const guardado = destino.get(chave) || geral.get(chave)
    if (guardado) return guardado as string
    const linha = (await busca(conexao)).find((lida) => lida.chave === chave)
    const valor = linha ? (linha.valor as string) : padrao
    destino.set(chave, valor)
    return valor
  }
}

function buscaLinhas(filtro: object | undefined, conexao?: Conexao): Promise<Linha[]> {
  return BaseDados.buscar('Configuracoes', filtro, conexao)
}
