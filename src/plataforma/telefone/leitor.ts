import type { Leitor } from '../leitor'
import { sistema } from '../sistema'

/** A code counts again only after it was out of the camera's sight for this long, in milliseconds. */
const FORA_DE_VISTA = 1_000
/** A reading that takes longer than this may be asking the user something: he gets his page back. */
const TRATAMENTO_RAPIDO = 150

export const leitorTelefone: Leitor = {
  async le(instrucao = '') {
    let lido: string | undefined
    await comCamera(instrucao, async (codigo, termina) => {
      lido = codigo
      termina()
    })
    return lido
  },
  leVarios: (instrucao, aoLer) => comCamera(instrucao, aoLer),
}

/** The plugin draws the camera behind the page, which turns transparent meanwhile. */
async function comCamera(instrucao: string, trata: (codigo: string, termina: () => void) => Promise<void>) {
  const { BarcodeScanner } = await import('@capacitor-mlkit/barcode-scanning')
  let termina = () => {}
  let falha = (_erro: unknown) => {}
  const fim = new Promise<void>((resolve, reject) => {
    termina = resolve
    falha = reject
  })
  const mira = criaMira(instrucao, termina)
  const ultimo = { codigo: '', visto: 0 }
  let ocupado = false
  let encerrado = false

  async function aoVer(codigo: string) {
    if (ocupado) return
    const repetido = codigo === ultimo.codigo && performance.now() - ultimo.visto < FORA_DE_VISTA
    Object.assign(ultimo, { codigo, visto: performance.now() })
    if (repetido) return
    ocupado = true
    mira.mostraCodigo(codigo)
    const demora = setTimeout(mira.esconde, TRATAMENTO_RAPIDO)
    try {
      await trata(codigo, termina)
    } catch (erro) {
      falha(erro)
    }
    clearTimeout(demora)
    if (!encerrado) mira.mostra()
    ultimo.visto = performance.now()
    ocupado = false
  }

  const ouvintes = await Promise.all([
    BarcodeScanner.addListener('barcodesScanned', ({ barcodes: [primeiro] }) => {
      if (primeiro) void aoVer(primeiro.rawValue ?? primeiro.displayValue)
    }),
    BarcodeScanner.addListener('scanError', ({ message }) => falha(new Error(message))),
  ])
  mira.mostra()
  try {
    await Promise.all([BarcodeScanner.startScan(), fim])
  } finally {
    encerrado = true
    for (const ouvinte of ouvintes) void ouvinte.remove()
    mira.esconde()
    await BarcodeScanner.stopScan()
  }
}

const ESTILO = `
  html, body { background: transparent !important }
  body > :not(.mira) { opacity: 0 !important; pointer-events: none !important }
  .mira { position: fixed; inset: 0; z-index: 99999; display: flex; flex-direction: column; align-items: center;
    justify-content: space-between; padding: 48px 16px; color: #fff; font: 18px/1.4 Roboto, sans-serif }
  .mira p { margin: 0; padding: 12px 16px; border-radius: 8px; background: #000a; text-align: center; white-space: pre-line }
  .mira div { width: 80%; height: 30%; border: 3px solid #fff; border-radius: 12px }
  .mira button { min-width: 160px; min-height: 56px; border: 0; border-radius: 8px; font: inherit; font-weight: 500 }
`

/** What the user sees above the camera: what to do, where to aim, the last code read, the way out. */
function criaMira(instrucao: string, sai: () => void) {
  const mira = document.createElement('div')
  mira.className = 'mira'
  const parte = (tag: string) => mira.appendChild(document.createElement(tag))
  const [estilo, texto, , botao] = [parte('style'), parte('p'), parte('div'), parte('button')]
  estilo.textContent = ESTILO
  texto.textContent = instrucao
  texto.hidden = !instrucao
  botao.textContent = 'Voltar'
  botao.onclick = sai
  let soltaVoltar = () => {}
  return {
    mostra() {
      if (mira.isConnected) return
      document.body.append(mira)
      soltaVoltar = sistema.aoVoltar(sai)
    },
    esconde() {
      mira.remove()
      soltaVoltar()
    },
    mostraCodigo(codigo: string) {
      texto.hidden = false
      texto.textContent = `${instrucao}\n${codigo}`.trim()
    },
  }
}
