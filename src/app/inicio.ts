/** The start-up sequence. The login screen shows at once; database and services come behind it. */
import { Log } from '@/base/log/Log'
import { navegacao } from '@/base/navegacao/navegacao'
import { AppCarregado } from '@/base/sessao/AppCarregado'
import { encerraPerfil } from '@/empresa/perfil/encerraPerfil'
import { sistema } from '@/plataforma/sistema'
import { teclado } from '@/plataforma/teclado'
import { estados } from './estados'
import { respondeVoltar } from './voltar'

/** Below this many pixels on either side the screen stays upright; tablets turn freely. */
const LADO_MINIMO = 400

export async function inicia(): Promise<void> {
  const telefone = telefoneEmUso()
  if (telefone) {
    const { instalaTelefone } = await import('@/plataforma/telefone')
    for (const falha of await instalaTelefone(telefone)) Log.error(falha)
    sistema.clareiaBarraStatus()
    const { largura, altura } = sistema.tamanhoTela()
    if (Math.min(largura, altura) < LADO_MINIMO) sistema.travaRetrato()
  }
  navegacao.registra(estados)
  sistema.aoVoltar(respondeVoltar)
  teclado.acompanha((aberto) => document.body.classList.toggle('keyboard-open', aberto))
  mantemCampoEmVista()
  encerraPerfil()

  await quadroPintado()
  await prepara()
}

/**
 * The keyboard takes its room from the page, and may take that of the field that called it. When it closes, the field
 * keeps the focus, but the user may have scrolled far away from it.
 */
function mantemCampoEmVista(): void {
  let altura = 0
  new ResizeObserver(() => {
    if (document.body.clientHeight < altura) mostraCampoEmEdicao()
    altura = document.body.clientHeight
  }).observe(document.body)
}

function mostraCampoEmEdicao(): void {
  const campo = document.activeElement
  if (campo?.matches('input, textarea')) (campo.closest('.vorn-campo') ?? campo).scrollIntoView({ block: 'nearest' })
}

/** Whatever becomes of the database, the login screen gets its turn. */
async function prepara(): Promise<void> {
  try {
    const { preparaServicos } = await import('./preparaServicos')
    await preparaServicos()
    AppCarregado.avisa()
  } catch (erro) {
    Log.error(erro)
    AppCarregado.avisa(prepara)
  }
}

/** The login screen can be touched before the database takes the processor. */
function quadroPintado(): Promise<unknown> {
  const ocioso = globalThis.requestIdleCallback ?? ((pronto: () => void) => setTimeout(pronto, 100))
  return new Promise((resolve) => requestAnimationFrame(() => ocioso(resolve, { timeout: 1000 })))
}

/** The native shell announces itself to the page before any code runs. */
function telefoneEmUso(): 'android' | 'ios' | undefined {
  const casca = (globalThis as { Capacitor?: { getPlatform(): string } }).Capacitor
  const plataforma = casca?.getPlatform()
  return plataforma === 'android' || plataforma === 'ios' ? plataforma : undefined
}
