import { Falha } from '@/base/utils/Falha'
import { preferencias } from '@/plataforma/preferencias'
import { BaseDadosEntidade } from './BaseDadosEntidade'
import { Conexao } from './Conexao'
import { ConexaoConfiguracao } from './ConexaoConfiguracao'
import type { Entidade } from './Entidade'

import type { Registro } from './Entidades'

interface Tabela {
  /** The next key that is given out. */
  cont: number
  dados: Record<string, Registro>
}
type Base = Record<string, Tabela>

const bases = new Map<string, Base>()

/**
 * The records in the local key-value storage, for the access mode that goes without SQLite. Rows are the very objects
 * that were stored. There are no transactions, no filters and no statements.
 */
export const BaseDadosLocalStorage = {
  async deleteDB(): Promise<void> {
    bases.set(nomeBase(), {})
    persiste()
  },

  async createTable(info: Entidade): Promise<void> {
    const base = abre()
    if (base[info.nome]) throw new Falha(`Entidade já existente! ${info.nome}`)
    base[info.nome] = { cont: 1, dados: {} }
    persiste()
  },

  gravar,
  regravar: gravar,
  gravarOuRegravar: gravar,

  async excluir(entidade: string, valores: object): Promise<void> {
    const info = descritor(entidade)
    delete tabela(info).dados[info.formataPk(valores)]
    persiste()
  },

  async excluirAll(): Promise<void> {},

  async buscar<T = Registro>(entidade: string, chave: object = {}): Promise<T[]> {
    const info = descritor(entidade)
    const datas = info.colunas.filter((coluna) => coluna.isTipoDate())
    return Object.values(tabela(info).dados).filter((linha) => {
      const achada = Object.entries(chave).every(([nome, valor]) => isIgual(linha[nome], valor))
      for (const { variavel } of datas) linha[variavel] = new Date(linha[variavel] as string)
      return achada
    }) as T[]
  },

  async buscarPrimeiro<T = Registro>(entidade: string, chave?: object): Promise<T | undefined> {
    return (await BaseDadosLocalStorage.buscar<T>(entidade, chave))[0]
  },

  isPossuiRegistro(): Promise<boolean> {
    throw new Falha("Função 'isPossuiRegistro' não implementada para base de dados localStorage!")
  },

  async flushBash(): Promise<void> {},
}

async function gravar(entidade: string, valores: object): Promise<void> {
  const info = descritor(entidade)
  const destino = tabela(info)
  const registro = valores as Registro
  const chave = info.pk[0]?.variavel
  if (!chave) throw new Falha(`Entidade sem chave! ${entidade}`)
  registro[chave] ||= destino.cont++
  destino.dados[info.formataPk(registro)] = registro
  persiste()
}

/** A number matches whatever text or fraction begins with it. */
function isIgual(valor: unknown, procurado: unknown): boolean {
  return valor === (Number.isInteger(valor) ? Number.parseInt(String(procurado), 10) : procurado)
}

function descritor(entidade: string): Entidade {
  return BaseDadosEntidade.get(entidade, new Conexao(nomeBase()))
}

function tabela(info: Entidade): Tabela {
  const achada = abre()[info.nome]
  if (!achada) throw new Falha(`Entidade inexistente! ${info.nome}`)
  return achada
}

function abre(): Base {
  const nome = nomeBase()
  const base = bases.get(nome) ?? (JSON.parse(preferencias.busca(nome) ?? '{}') as Base)
  bases.set(nome, base)
  return base
}

function persiste(): void {
  preferencias.grava(nomeBase(), JSON.stringify(abre()))
}

function nomeBase(): string {
  const nome = ConexaoConfiguracao.getNomeConexao()
  if (!nome) throw new Falha('Não foi definido conexão')
  return nome
}
