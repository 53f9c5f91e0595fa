/** A finger on the page: it taps only what can be seen and hit, and says why where it can't. */
import { expect, vi } from 'vitest'
import type { Navegador } from './navegador'

/** The screen in front; those that are kept stand in the page too. */
export const TELA = '.tela:not([inert])'
export const DIALOGO = '.dialogo:not(.dialogo-leave-active)'

/** Long enough for a first synchronisation on a busy machine. */
const ESPERA = { timeout: 120_000, interval: 100 }

export function criaDedo(navegador: Navegador) {
  /** The text of the first element with this selector that holds `texto`, once there is one. */
  const le = (seletor: string, texto = '') =>
    vi.waitFor(async () => {
      const textos = await navegador.executa(
        (procurado) => [...document.querySelectorAll(procurado)].map(({ textContent }) => textContent),
        seletor,
      )
      const lido = textos.map((cada) => cada.replace(/\s+/g, ' ').trim()).find((cada) => cada.includes(texto))
      if (lido === undefined) throw new Error(`No ${seletor} "${texto}", only: ${textos.join(' | ')}`)
      return lido
    }, ESPERA)

  /** Taps the first element with this selector whose text or label holds `texto`. */
  async function toca(seletor: string, texto = '') {
    await navegador.executa(escolheAlvo, seletor, texto)
    await vi.waitFor(async () => {
      const mira = await navegador.executa(miraAlvo)
      if (mira === 'tocado') return
      if (typeof mira !== 'string') await navegador.clica(mira.x, mira.y)
      throw new Error(`${seletor} "${texto}" ${typeof mira === 'string' ? mira : "doesn't get the tap"}`)
    }, ESPERA)
  }

  return {
    le,
    toca,
    /** A button of the screen in front. */
    aperta: (nome: string) => toca(`${TELA} :is(button, ion-button)`, nome),
    async responde(botao: string, pergunta: string) {
      await le(DIALOGO, pergunta)
      await toca(`${DIALOGO} :is(button, ion-button)`, botao)
    },
    async preenche(titulo: string, texto: string) {
      const seletor = `${TELA} input[data-titulo="${titulo}"]`
      await toca(seletor)
      await navegador.tecla(texto)
      const digitado = (campo: string) => document.querySelector<HTMLInputElement>(campo)?.value.toLowerCase()
      await expect.poll(() => navegador.executa(digitado, seletor)).toBe(texto)
    },
  }
}

// What follows runs in the page.

declare const window: Window & { alvo?: { busca(): Element | undefined; tocado: boolean } }

/** Lets one tap through, and only on the target: the page may change between aiming and tapping. */
function escolheAlvo(seletor: string, texto: string) {
  if (!window.alvo) {
    for (const tipo of ['pointerdown', 'mousedown', 'pointerup', 'mouseup', 'click']) {
      const filtra = (evento: Event) => {
        const { alvo } = window
        if (!alvo || !evento.isTrusted) return
        if (!alvo.tocado && evento.composedPath().includes(alvo.busca() as Element)) {
          alvo.tocado = tipo === 'click'
          return
        }
        evento.preventDefault()
        evento.stopImmediatePropagation()
      }
      window.addEventListener(tipo, filtra, true)
    }
  }
  const rotulo = (elemento: Element) =>
    (elemento.shadowRoot?.querySelector('button') ?? elemento).getAttribute('aria-label') ?? ''
  const busca = () =>
    [...document.querySelectorAll(seletor)].find(
      (elemento) => elemento.getClientRects().length && `${rotulo(elemento)} ${elemento.textContent}`.includes(texto),
    )
  window.alvo = { busca, tocado: false }
}

/** The target's middle, or what is wrong with it. */
function miraAlvo(): string | { x: number; y: number } {
  if (window.alvo?.tocado) return 'tocado'
  const alvo = window.alvo?.busca()
  if (!alvo) return "isn't there"
  if (alvo.matches(':disabled, [disabled]')) return 'is disabled'
  if (document.querySelector('[class*="-enter-active"], [class*="-leave-active"]')) return 'is still moving'
  alvo.scrollIntoView({ block: 'nearest' })

  const { left, top, width, height } = alvo.getBoundingClientRect()
  const [x, y] = [Math.round(left + width / 2), Math.round(top + height / 2)]
  for (const altura of [y, y - height / 3, y + height / 3]) {
    const acima = document.elementFromPoint(x, altura)
    if (!alvo.contains(acima)) return `lies under ${acima?.outerHTML.slice(0, 120)}`
  }
  for (const icone of alvo.querySelectorAll('ion-icon')) {
    const largura = icone.shadowRoot?.querySelector('svg')?.getBoundingClientRect().width ?? 0
    const devida = Number.parseFloat(getComputedStyle(icone).fontSize)
    if (icone.getClientRects().length && largura < devida * 0.8)
      return `shows ${largura} of its icon's ${devida} pixels`
  }
  return { x, y }
}
