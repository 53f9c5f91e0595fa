/**
 * The screens under way: a history of named states, of which the newest is seen.
 *
 * A screen left forwards is kept as it was; one left backwards is gone. The table of states comes from the app, which
 * alone knows the pages.
 */
import { edicao } from '@/base/utils/edicao'
import { criaObservavel } from '@/base/utils/Observavel'

export type Parametros = Record<string, unknown>

/** The parameters of each state, by its name; every `telas/<feature>/estados.ts` adds its own. */
// biome-ignore lint/suspicious/noEmptyInterface: filled from the floors above
export interface Estados {}
export type NomeEstado = keyof Estados
export type SemParametros = { [nome: string]: undefined }

/** The states that can be opened with these parameters. */
export type EstadoCom<P> = { [N in NomeEstado]: P extends Estados[N] ? N : never }[NomeEstado]

/** What a screen does with the record that it shows. */
export type Acao = 'incluir' | 'alterar' | 'consultar'

type Argumentos<N extends NomeEstado> =
  Partial<Estados[N]> extends Estados[N]
    ? [parametros?: Estados[N], opcoes?: Opcoes]
    : [parametros: Estados[N], opcoes?: Opcoes]

export interface Estado<P = object> {
  /** Name of the layouts that the screen's list rows and forms use. */
  entidade?: string
  /** Values of parameters that a caller leaves out. A frame lists all of its own here, with or without a value. */
  parametros?: Partial<P>
  /** The state's own answer to the phone's back button; without one it goes one step back. */
  voltar?: () => void
  /** The frame whose shared things the screen uses: an order under edit, a customer under edit. */
  moldura?: NomeEstado
  /** The bottom of a history (login, home screen): entering it forgets what lay before, and it is kept meanwhile. */
  raiz?: boolean
}

export interface Tela {
  readonly id: number
  readonly estado: NomeEstado
  readonly parametros: Parametros
  readonly moldura?: Moldura
  /** False once its page was dropped; it is built anew when the user returns to it. */
  readonly mantida: boolean
  /** Grows at each entry, also at a forced one into the same screen. */
  readonly entrada: number
}

/** What the screens of one frame share; it lives as long as one of them is in the history. */
export interface Moldura {
  readonly id: number
  readonly estado: NomeEstado
  readonly parametros: Parametros
}

export type Direcao = 'frente' | 'volta' | 'nenhuma'

export interface Historia {
  /** Oldest first; the last one is seen. */
  readonly telas: readonly Tela[]
  /** A root screen that is kept outside the history in force. */
  readonly guardada?: Tela
  readonly direcao: Direcao
}

export interface Opcoes {
  /** The screen opened has nothing before it, and no transition is shown. */
  novaHistoria?: boolean
  /** Enter the state again even when it is the one shown. */
  recarrega?: boolean
  /** Return to the newest view of the state where the history has one. */
  volta?: boolean
}

const estados = new Map<string, Estado>()
const historia = criaObservavel<Historia>({ telas: [], direcao: 'nenhuma' })
const respostas = new Map<number, () => void>()
let contador = 0
let proximaDirecao: Direcao | undefined
let transicoes = true

export const navegacao = {
  registra(tabela: Record<string, Estado>): void {
    for (const [nome, estado] of Object.entries(tabela)) estados.set(nome, estado)
  },

  get historia(): Historia {
    return historia.valor
  },

  get atual(): Tela | undefined {
    return historia.valor.telas.at(-1)
  },

  /** Layout name of the screen shown; empty when its state declares none. */
  get entidade(): string {
    const atual = navegacao.atual
    return (atual && estados.get(atual.estado)?.entidade) ?? ''
  },

  acompanha: historia.acompanha,

  /** The result tells whether the screen shown now is in front. It is true again after the user has returned to it. */
  vigiaTela(): () => boolean {
    const id = navegacao.atual?.id
    return () => navegacao.atual?.id === id
  },

  /**
   * The result tells whether the user has stayed on the screen shown now: a return to it, or a `recarrega`, doesn't
   * count. For a tap that navigates after a wait, which must not take him away once he has done something else.
   */
  vigiaPermanencia(): () => boolean {
    const tela = navegacao.atual
    return () => navegacao.atual === tela
  },

  vai<N extends NomeEstado>(nome: N, ...argumentos: Argumentos<N>): void {
    edicao.conclui()
    const [parametros, opcoes = {}] = argumentos as [Parametros?, Opcoes?]
    const estado = estados.get(nome)
    if (!estado) throw new Error(`Unknown screen state: ${nome}`)
    const { telas, guardada } = historia.valor
    const completos = { ...estado.parametros, ...parametros }
    const mesma = (tela: Tela | undefined) => tela?.estado === nome && iguais(tela.parametros, completos)
    const raizAnterior = guardada ?? telas.find((tela) => estados.get(tela.estado)?.raiz)

    if (mesma(telas.at(-1)) && !opcoes.novaHistoria) {
      if (opcoes.recarrega) define([...telas.slice(0, -1), entra(telas.at(-1) as Tela)], 'nenhuma', guardada)
      return
    }
    if (estado.raiz || opcoes.novaHistoria) {
      const mantida = estado.raiz && mesma(raizAnterior) ? raizAnterior : undefined
      const direcao = opcoes.novaHistoria || telas.length === 0 ? 'nenhuma' : mantida ? 'volta' : 'frente'
      define(
        [mantida ? entra(mantida) : cria(nome, completos, estado)],
        direcao,
        estado.raiz ? undefined : raizAnterior,
      )
      return
    }
    const anteriores = telas.slice(0, -1)
    const igualAntes = mesma(anteriores.at(-1)) ? anteriores.length - 1 : -1
    const volta = opcoes.volta ? anteriores.findLastIndex((tela) => tela.estado === nome) : igualAntes
    if (volta >= 0) {
      navegacao.volta(anteriores.length - volta)
      return
    }
    define([...telas, cria(nome, completos, estado)], 'frente', guardada)
  },

  /** Goes back; with nothing before the screen shown, nothing happens. */
  volta(passos = 1): void {
    edicao.conclui()
    const { telas, guardada } = historia.valor
    const destino = telas.length - 1 - passos
    if (passos < 1 || destino < 0) return
    define([...telas.slice(0, destino), entra(telas[destino] as Tela)], 'volta', guardada)
  },

  /** Drops the pages of all screens but the one shown; their places in the history stay. */
  limpaMantidas(): void {
    const { telas } = historia.valor
    define([...telas.slice(0, -1).map((tela) => ({ ...tela, mantida: false })), ...telas.slice(-1)], 'nenhuma')
  },

  /** The screen shown has nothing before it any more; a root screen is kept meanwhile. */
  limpaHistoria(): void {
    const { telas, guardada } = historia.valor
    const raiz = telas.slice(0, -1).find((tela) => estados.get(tela.estado)?.raiz)
    if (telas.length > 1) define(telas.slice(-1), 'nenhuma', guardada ?? raiz)
  },

  /** Whether changes of screen are animated at all. */
  usaTransicoes(sim: boolean): void {
    transicoes = sim
  },

  /** Shows the next change of screen as a step backwards. */
  proximaVoltando(): void {
    proximaDirecao = 'volta'
  },

  /** The phone's back button, once dialogs, overlay and menu have let it pass. */
  botaoVoltar(): void {
    edicao.conclui()
    const atual = navegacao.atual
    const voltar = atual && (respostas.get(atual.id) ?? estados.get(atual.estado)?.voltar)
    if (voltar) voltar()
    else navegacao.volta()
  },

  /** A screen's own answer to the back button, where it depends on what the screen holds; the result ends it. */
  respondeVoltar({ id }: Tela, voltar: () => void): () => void {
    respostas.set(id, voltar)
    return () => void respostas.delete(id)
  },
}

function define(telas: readonly Tela[], direcao: Direcao, guardada?: Tela): void {
  historia.define({ telas, direcao: transicoes ? (proximaDirecao ?? direcao) : 'nenhuma', guardada })
  proximaDirecao = undefined
}

function cria(estado: NomeEstado, parametros: Parametros, { moldura }: Estado): Tela {
  return {
    id: ++contador,
    estado,
    parametros,
    moldura: moldura ? buscaMoldura(moldura, parametros) : undefined,
    mantida: true,
    entrada: 1,
  }
}

/** A dropped screen comes back under a new id, so that its page is built anew. */
function entra(tela: Tela): Tela {
  return tela.mantida ? { ...tela, entrada: tela.entrada + 1 } : { ...tela, id: ++contador, mantida: true, entrada: 1 }
}

/** The frame under way, unless the caller names parameters of the frame: then another record is meant. */
function buscaMoldura(estado: NomeEstado, parametros: Parametros): Moldura {
  const proprios = Object.keys(estados.get(estado)?.parametros ?? {}).filter((nome) => nome in parametros)
  const aberta = historia.valor.telas.findLast((tela) => tela.mantida && tela.moldura?.estado === estado)?.moldura
  if (aberta && proprios.length === 0) return aberta
  return { id: ++contador, estado, parametros: { ...estados.get(estado)?.parametros, ...parametros } }
}

function iguais(a: Parametros, b: Parametros): boolean {
  return Object.keys({ ...a, ...b }).every((nome) => Object.is(a[nome], b[nome]))
}
