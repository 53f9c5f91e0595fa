/** Writes small PDF files: lines of text in columns on A4 pages, in the readers' own fonts. */

export interface Celula {
  texto: string
  /** Points from the left edge; of the text's right end when `direita` is set. */
  x: number
  direita?: boolean
}

export interface Linha {
  celulas: Celula[]
  tamanho?: number
  negrito?: boolean
}

const LARGURA = 595
const ALTURA = 842
const MARGEM = 50

export function criaPdf(titulo: string, linhas: Linha[]): Uint8Array {
  const paginas = divideEmPaginas(linhas)
  // Objects 1 to 4 are fixed; each page takes two more, itself and its content.
  const objetos = [
    '<< /Type /Catalog /Pages 2 0 R >>',
    `<< /Type /Pages /Count ${paginas.length} /Kids [${paginas.map((_, i) => `${5 + i * 2} 0 R`).join(' ')}] >>`,
    '<< /Type /Font /Subtype /Type1 /BaseFont /Helvetica /Encoding /WinAnsiEncoding >>',
    '<< /Type /Font /Subtype /Type1 /BaseFont /Helvetica-Bold /Encoding /WinAnsiEncoding >>',
  ]
  for (const [i, conteudo] of paginas.entries()) {
    objetos.push(
      `<< /Type /Page /Parent 2 0 R /MediaBox [0 0 ${LARGURA} ${ALTURA}] /Contents ${6 + i * 2} 0 R ` +
        '/Resources << /Font << /F1 3 0 R /F2 4 0 R >> >> >>',
      `<< /Length ${conteudo.length} >>\nstream\n${conteudo}\nendstream`,
    )
  }
  objetos.push(`<< /Title (${escapa(titulo)}) >>`)

  let arquivo = '%PDF-1.4\n'
  const posicoes = objetos.map((objeto, i) => {
    const posicao = arquivo.length
    arquivo += `${i + 1} 0 obj\n${objeto}\nendobj\n`
    return posicao
  })
  const tabela = arquivo.length
  arquivo += `xref\n0 ${objetos.length + 1}\n0000000000 65535 f \n`
  for (const posicao of posicoes) arquivo += `${String(posicao).padStart(10, '0')} 00000 n \n`
  arquivo += `trailer\n<< /Size ${objetos.length + 1} /Root 1 0 R /Info ${objetos.length} 0 R >>\n`
  arquivo += `startxref\n${tabela}\n%%EOF\n`
  return Uint8Array.from(Buffer.from(arquivo, 'latin1'))
}

/** One content stream a page. */
function divideEmPaginas(linhas: Linha[]): string[] {
  const paginas = ['']
  let y = ALTURA - MARGEM
  for (const { celulas, tamanho = 10, negrito } of linhas) {
    y -= tamanho * 1.5
    if (y < MARGEM) {
      paginas.push('')
      y = ALTURA - MARGEM - tamanho * 1.5
    }
    for (const { texto, x, direita } of celulas) {
      const inicio = direita ? x - larguraNumero(texto) * tamanho : x
      paginas[paginas.length - 1] +=
        `BT /F${negrito ? 2 : 1} ${tamanho} Tf ${inicio.toFixed(2)} ${y.toFixed(2)} Td (${escapa(texto)}) Tj ET\n`
    }
  }
  return paginas
}

/** Width in ems: exact for numbers, close enough for the headings above them. */
function larguraNumero(texto: string): number {
  let largura = 0
  for (const letra of texto) largura += /[.,\sitl]/.test(letra) ? 0.278 : 0.556
  return largura
}

function escapa(texto: string): string {
  return texto
    .replace(/[–—]/g, '-')
    .replace(/\u00a0/g, ' ')
    .replace(/[^\x20-\xff]/g, '?')
    .replace(/[\\()]/g, '\\$&')
}
