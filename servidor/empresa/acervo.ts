/** The company's rows while it runs: who may see them, and what changed or went since a moment. */
import { propriedade } from './dicionario'
import type { Dicionario, Empresa, Registro } from './tipos'

/** The representatives who receive a row; undefined for rows that everyone has. */
export type Donos = (registro: Registro) => readonly number[] | undefined

/**
 * What is kept for one entity. `chave` holds the property names of its key, and `linhas` is
 * replaced at each change, not altered in place.
 */
interface Tabela {
  chave: string[]
  linhas: Registro[]
  /** Place of each row by its key, made when first asked for. */
  indice?: Map<string, number>
  /**
   * Keyed by the row object itself, not by its key text, so a row that is replaced or deleted has
   * to be taken out by hand.
   */
  mudancas: Map<Registro, Date>
  /**
   * By key text. The owners are noted at the moment of deletion, because afterwards there is no
   * row left to ask.
   */
  exclusoes: Map<string, { chave: Registro; quando: Date; donos?: readonly number[] }>
  ultimoId?: number
}

type Acervo = Pick<Empresa, 'linhas' | 'alteradas' | 'excluidas' | 'grava' | 'exclui' | 'busca' | 'proximoId'>

export function criaAcervo(
  dicionario: Dicionario,
  linhas: Record<string, Registro[]>,
  donos: Record<string, Donos>,
  /** Everyone whose rows a representative receives, himself included. */
  equipeDe: (idRepresentante: number) => readonly number[],
): Acervo {
  const tabelas = new Map<string, Tabela>()

  // Made when an entity is first asked for; one without starting rows begins empty.
  function tabela(entidade: string): Tabela {
    let achada = tabelas.get(entidade)
    if (!achada) {
      achada = {
        chave: chaveDe(dicionario, entidade),
        linhas: linhas[entidade] ?? [],
        mudancas: new Map(),
        exclusoes: new Map(),
      }
      tabelas.set(entidade, achada)
    }
    return achada
  }

  // Keeps the rows with at least one owner in the representative's team. With a team of 3 and 7, a
  // row owned by 7 stays and one owned by 4 goes. Undefined owners mean everyone's row, which
  // stays; an empty list of owners means nobody's, which goes.
  function soDe(entidade: string, registros: readonly Registro[], idRepresentante: number): readonly Registro[] {
    const dono = donos[entidade]
    if (!dono) return registros
    const equipe = new Set(equipeDe(idRepresentante))
    return registros.filter((registro) => dono(registro)?.some((id) => equipe.has(id)) ?? true)
  }

  return {
    linhas(entidade, idRepresentante) {
      const todas = tabela(entidade).linhas
      return idRepresentante === undefined ? todas : soDe(entidade, todas, idRepresentante)
    },

    alteradas(entidade, idRepresentante, desde) {
      // A change made exactly at `desde` counts, so a phone may get a row twice but doesn't miss
      // one written at that very moment.
      const mudadas = [...tabela(entidade).mudancas].flatMap(([registro, quando]) =>
        quando >= desde ? [registro] : [],
      )
      return soDe(entidade, mudadas, idRepresentante)
    },

    excluidas(entidade, idRepresentante, desde) {
      const equipe = equipeDe(idRepresentante)
      // Gives back only the key properties of each deleted row. A deletion without noted owners
      // goes to every representative.
      return [...tabela(entidade).exclusoes.values()]
        .filter(({ quando, donos }) => quando >= desde && (donos?.some((id) => equipe.includes(id)) ?? true))
        .map(({ chave }) => chave)
    },

    // Every change makes a new list: a download under way goes on with the one it began with.
    grava(entidade, registro, quando) {
      const alvo = tabela(entidade)
      const texto = textoDaChave(alvo, registro)
      const lugar = indiceDe(alvo).get(texto)
      if (lugar === undefined) {
        // Must come before the list grows: with three rows the new one gets place 3, which is the
        // length only until the next line.
        indiceDe(alvo).set(texto, alvo.linhas.length)
        alvo.linhas = [...alvo.linhas, registro]
      } else {
        // The old object would otherwise stay among the changes, and a phone would get both
        // versions of the row.
        alvo.mudancas.delete(alvo.linhas[lugar])
        alvo.linhas = alvo.linhas.map((linha, i) => (i === lugar ? registro : linha))
      }
      alvo.mudancas.set(registro, quando)
      // A row written again under a deleted key is no longer reported as gone.
      alvo.exclusoes.delete(texto)
    },

    exclui(entidade, chave, quando) {
      const alvo = tabela(entidade)
      const texto = textoDaChave(alvo, chave)
      const lugar = indiceDe(alvo).get(texto)
      const registro = lugar === undefined ? undefined : alvo.linhas[lugar]
      // Noted even when no such row is held; its owners are then undefined, and the deletion is
      // reported to everyone.
      alvo.exclusoes.set(texto, {
        chave: Object.fromEntries(alvo.chave.map((nome) => [nome, chave[nome]])),
        quando,
        donos: registro && donos[entidade]?.(registro),
      })
      if (!registro) return
      alvo.mudancas.delete(registro)
      alvo.linhas = alvo.linhas.filter((_, i) => i !== lugar)
      // Rows behind the deleted one have moved up a place, so the index is dropped and made anew
      // at the next search.
      alvo.indice = undefined
    },

    busca(entidade, chave) {
      const alvo = tabela(entidade)
      const lugar = indiceDe(alvo).get(textoDaChave(alvo, chave))
      return lugar === undefined ? undefined : alvo.linhas[lugar]
    },

    // Counts on from the highest number in the first key property. Rows 1, 2 and 5 give 6, and a
    // second call gives 7 even if nothing was written under 6, because `ultimoId` remembers it. An
    // empty table starts at 1.
    proximoId(entidade) {
      const alvo = tabela(entidade)
      const [nome] = alvo.chave
      // Numbers of deleted rows never come back.
      alvo.ultimoId = alvo.linhas.reduce((maior, linha) => Math.max(maior, Number(linha[nome])), alvo.ultimoId ?? 0) + 1
      return alvo.ultimoId
    },
  }
}

function indiceDe(tabela: Tabela): Map<string, number> {
  // Built once from the current rows, then kept up to date by `grava`. Where two starting rows
  // share a key, the later one is found.
  tabela.indice ??= new Map(tabela.linhas.map((linha, lugar) => [textoDaChave(tabela, linha), lugar]))
  return tabela.indice
}

/**
 * Joins the key's values in the order of `chave`: route 4 with sequence 2 becomes `4|2`. As text,
 * the number 4 and the string 4 find the same row.
 */
const textoDaChave = ({ chave }: Tabela, registro: Registro) => chave.map((nome) => String(registro[nome])).join('|')

/** Key properties of entities that every phone has without the dictionary. */
export const CHAVES_EMBUTIDAS: Record<string, string[]> = {
  Configuracoes: ['chave'],
  ConfiguradorMobileListagem: ['nome'],
  ConfiguradorMobileFormulario: ['nome'],
}

/**
 * Built-in keys go before the dictionary's. Otherwise the columns marked pk serve, under their
 * property names: `id_Rota` and `Sequencia` give `idRota` and `sequencia`.
 */
function chaveDe({ entidades }: Dicionario, entidade: string): string[] {
  const colunas = entidades.find(({ nome }) => nome === entidade)?.colunas ?? []
  return CHAVES_EMBUTIDAS[entidade] ?? colunas.filter(({ pk }) => pk).map(({ nome }) => propriedade(nome))
}
