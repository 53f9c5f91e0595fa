/**
 * The state that a list screen's header buttons, search bar, sort panel and rows share. It runs without a page.
 *
 * A screen with 20,000 rows draws twenty: rows are plain records, made reactive only when they are drawn.
 */
import { type InjectionKey, shallowReactive, shallowRef, watch } from 'vue'
import { Log } from '@/base/log/Log'
import { navegacao } from '@/base/navegacao/navegacao'
import { type Ordem, ordenaLinhas } from '@/base/utils/ordenaLinhas'
import { ConfiguradorGrid } from '@/empresa/configurador/ConfiguradorGrid'
import type { Nivel } from '@/empresa/configurador/layouts'
import { filtraLinhas } from './pesquisa/filtraLinhas'

export interface OpcoesLista<T> {
  /** Reads the rows; with `primeiras`, at first no more than the limit given. */
  busca?: (limite?: number) => Promise<T[] | null | undefined>
  /** For lists that may be very long: so many rows are shown while the others are still being read. */
  primeiras?: number
  /** Listing layout of the rows, when it isn't the screen's own. */
  entidade?: string
  /** Level of a drill-down. */
  agrupador?: Nivel
}

/** The page's part: what the state can ask of the scrolled content once there is one. */
export interface Rolagem {
  /** What scrolls up and down, for those who follow it. */
  area?: HTMLElement
  posicao(): number
  inicio(): void
  fim(): void
  /** Brings a row to the middle of the screen. */
  centraliza(indice: number): void
  /** Puts back the row that was swiped aside. */
  fechaAcoes(): void
}

export interface Lista<T extends object = object> {
  readonly entidade: string
  readonly agrupador: Nivel
  /** As they were read, or as the user has sorted the list; undefined until the first answer. */
  linhas: readonly T[] | null | undefined
  /** The rows that the search text lets through. */
  readonly visiveis: readonly T[]
  pesquisa: string
  exibePesquisa: boolean
  exibeOrdem: boolean
  readonly ordens: readonly Ordem[]
  /** The user has changed `ordens`: from then on they hold for all rows that the list is given. */
  readonly isOrdenada: boolean
  rolagem?: Rolagem

  /** Reads the rows. Of two reads under way only the newer one counts. Rejects when the read failed. */
  carrega(): Promise<void>
  /** Shows or hides the search bar; one that was scrolled out of sight is brought back instead. */
  alternaPesquisa(): void
  alternaOrdem(): void
  /** Reverses the direction of a sort key. */
  inverteOrdem(indice: number): void
  moveOrdem(de: number, para: number): void
}

/** Gives the row texts the layout of the list that they stand in. */
export const CHAVE_LISTA: InjectionKey<Pick<Lista, 'entidade' | 'agrupador'>> = Symbol('lista')

export function criaLista<T extends object>(opcoes: OpcoesLista<T> = {}): Lista<T> {
  const { entidade = navegacao.entidade, agrupador } = opcoes
  let leituras = 0
  const listadas = shallowRef<Lista<T>['linhas']>()

  const lista = shallowReactive({
    entidade,
    agrupador,
    get linhas() {
      return listadas.value
    },
    set linhas(linhas) {
      listadas.value = linhas && this.isOrdenada ? ordenaLinhas(linhas, this.ordens) : linhas
    },
    visiveis: [] as readonly T[],
    pesquisa: '',
    exibePesquisa: false,
    exibeOrdem: false,
    ordens: buscaOrdens(entidade, agrupador),
    isOrdenada: false,
    rolagem: undefined as Rolagem | undefined,

    async carrega() {
      const leitura = ++leituras
      const le = async (limite?: number) => {
        const linhas = await opcoes.busca?.(limite)
        if (leitura === leituras) lista.linhas = linhas
        return linhas?.length ?? 0
      }
      const anteriores = lista.linhas
      try {
        // The first rows of the query are not the first ones of the user's order.
        const primeiras = lista.isOrdenada ? undefined : opcoes.primeiras
        const faltam = !primeiras || anteriores !== undefined || (await le(primeiras)) >= primeiras
        if (faltam && leitura === leituras) await le()
      } catch (erro) {
        Log.error(erro)
        if (leitura !== leituras) return
        // The first rows alone would pass for the whole list.
        lista.linhas = anteriores ?? []
        throw erro
      }
    },

    alternaPesquisa() {
      const foraDeVista = (lista.rolagem?.posicao() ?? 0) > 0
      lista.exibePesquisa = foraDeVista || !lista.exibePesquisa
      if (lista.exibePesquisa) lista.rolagem?.inicio()
    },
    alternaOrdem() {
      lista.exibeOrdem = !lista.exibeOrdem
      if (lista.exibeOrdem) lista.rolagem?.inicio()
    },
    inverteOrdem(indice: number) {
      ordena(lista.ordens.map((ordem, i) => (i === indice ? { ...ordem, reverse: !ordem.reverse } : ordem)))
    },
    moveOrdem(de: number, para: number) {
      // A mere touch of a handle ends as a move too.
      if (de === para) return
      const ordens = [...lista.ordens]
      ordens.splice(para, 0, ...ordens.splice(de, 1))
      ordena(ordens)
    },
  })

  function ordena(ordens: Ordem[]) {
    lista.ordens = ordens
    lista.isOrdenada = true
    lista.linhas = listadas.value
  }

  let pesquisas = 0
  watch(
    [() => lista.linhas, () => lista.pesquisa],
    async ([linhas, texto]) => {
      const pesquisa = ++pesquisas
      const atual = () => pesquisa === pesquisas
      const achadas = linhas && texto ? await filtraLinhas(linhas, texto, atual) : linhas
      if (atual()) lista.visiveis = achadas ?? []
    },
    { flush: 'sync' },
  )
  return lista
}

/** One for each expression of the rows, all ascending. */
function buscaOrdens(entidade: string, agrupador: Nivel): readonly Ordem[] {
  if (!entidade) return []
  try {
    const expressoes = ConfiguradorGrid.get(entidade).getExpressoes(agrupador)
    return expressoes.map(({ nome, campos }) => ({ nome, campos, reverse: false }))
  } catch (erro) {
    Log.error(erro)
    return []
  }
}
