import type { Barcode } from '@capacitor-mlkit/barcode-scanning'
import type { Leitor } from '../leitor'
import { sistema } from '../sistema'
import { type CodigoVisto, criaVistaCamera } from './vistaCamera'

const SEM_PERMISSAO = 'O acesso à câmera foi negado. Permita-o nas configurações do aparelho.'
/** A reading that takes more milliseconds may be asking the user something: he gets his page back. */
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
  const vista = criaVistaCamera()
  let tratamento: Promise<void> | undefined
  let encerrado = false

  function aoVer(vistos: Barcode[]) {
    vista.registra(vistos.flatMap(localiza), performance.now())
    const codigo = tratamento ? undefined : vista.toma(performance.now())
    if (codigo) tratamento = entrega(codigo)
  }

  async function entrega(codigo: string) {
    mira.mostraCodigo(codigo)
    const demora = setTimeout(mira.esconde, TRATAMENTO_RAPIDO)
    await trata(codigo, termina).catch(falha)
    clearTimeout(demora)
    if (!encerrado) mira.mostra()
    vista.retoma(codigo, performance.now())
    tratamento = undefined
  }

  const ouvintes = await Promise.all([
    BarcodeScanner.addListener('barcodesScanned', ({ barcodes }) => aoVer(barcodes)),
    BarcodeScanner.addListener('scanError', ({ message }) => {
      if (vista.desiste(performance.now())) falha(new Error(message))
    }),
  ])
  mira.mostra()
  try {
    await Promise.all([BarcodeScanner.startScan().catch(traduzRecusa), fim])
  } finally {
    encerrado = true
    for (const ouvinte of ouvintes) void ouvinte.remove()
    mira.esconde()
    // A code read just before the user left still counts.
    await Promise.all([BarcodeScanner.stopScan(), tratamento])
  }
}

/** The plugin gives the corners in the screen's own pixels. */
function localiza({ rawValue, displayValue, cornerPoints }: Barcode): CodigoVisto[] {
  const codigo = rawValue ?? displayValue
  if (!codigo) return []
  if (!cornerPoints?.length) return [{ codigo, distancia: Number.MAX_VALUE }]
  const desvio = (eixo: 0 | 1, tela: number) =>
    cornerPoints.reduce((soma, canto) => soma + canto[eixo], 0) / cornerPoints.length - (tela * devicePixelRatio) / 2
  return [{ codigo, distancia: Math.hypot(desvio(0, innerWidth), desvio(1, innerHeight)) }]
}

/** The plugin tells a refused permission by its English text alone. */
function traduzRecusa(erro: Error): never {
  throw /denied/i.test(erro.message) ? new Error(SEM_PERMISSAO) : erro
}

const ESTILO = `
  html, body { background: transparent !important }
  body > :not(.mira) { opacity: 0 !important; pointer-events: none !important }
  .mira { position: fixed; inset: 0; z-index: 99999; display: flex; flex-direction: column; align-items: center;
    justify-content: space-between; padding: calc(48px + var(--ion-safe-area-top, 0px)) 16px calc(48px + var(--ion-safe-area-bottom, 0px));
    color: #fff; font: 18px/1.4 Roboto, sans-serif }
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
