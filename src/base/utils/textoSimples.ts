/**
 * Reads a text in which only line breaks, paragraphs and the look of letters are markup; everything else stays text.
 *
 * Messages of the server, product names and scanned labels are outside text: they never become other elements of the
 * page, and of their attributes only an alignment and a colour count.
 */
export type No = string | { tag: 'br' } | { tag: string; alinhamento?: string; cor?: string; filhos: No[] }

/** Attributes are known by their "=": `<b and c>` is text. */
const MARCA = /<(\/?)(br|p|div|span|font|b|strong|i|em|u|small)(\s[^<>=]+=[^<>]*|\s*\/?)>/gi
const ALINHAMENTO = /text-align\s*:\s*(justify|left|center|right)/i
const COR = /[\s"';]color\s*[=:]\s*["']?(#?\w+(?:\([^)]*\))?)/i
const ENTIDADES: Record<string, string> = {
  '&nbsp;': '\u00a0',
  '&lt;': '<',
  '&gt;': '>',
  '&quot;': '"',
  '&amp;': '&',
}

/** Tags opened beyond this depth count for nothing: thousands of them would overflow the stack of whoever draws them. */
const PROFUNDIDADE = 16

/** Makes outside text safe to put between markup: nothing in it counts as markup. */
export function protegeTexto(texto: string): string {
  return texto.replaceAll('&', '&amp;').replaceAll('<', '&lt;')
}

export function leTextoSimples(texto: string): No[] {
  const raiz: No[] = []
  const abertos: { tag: string; filhos: No[] }[] = [{ tag: '', filhos: raiz }]
  const topo = () => (abertos.at(-1) as { filhos: No[] }).filhos
  const escreve = (trecho: string) => {
    if (trecho) topo().push(trecho.replace(/&(nbsp|lt|gt|quot|amp);/g, (entidade) => ENTIDADES[entidade] as string))
  }
  let lido = 0
  for (const marca of texto.matchAll(MARCA)) {
    escreve(texto.slice(lido, marca.index))
    lido = marca.index + marca[0].length
    const [, fecha, nome = '', atributos = ''] = marca
    const tag = nome.toLowerCase()
    if (tag === 'br') topo().push({ tag })
    else if (fecha) {
      const inicio = abertos.findLastIndex((aberto) => aberto.tag === tag)
      if (inicio > 0) abertos.length = inicio
    } else if (abertos.length <= PROFUNDIDADE) {
      const alinhamento = ALINHAMENTO.exec(atributos)?.[1]?.toLowerCase()
      const no = { tag, alinhamento, cor: COR.exec(atributos)?.[1], filhos: [] }
      topo().push(no)
      abertos.push(no)
    }
  }
  escreve(texto.slice(lido))
  return raiz
}

/** What a reader sees of the text, for places without markup: a shared message, a title. */
export function textoVisivel(texto: string): string {
  const junta = (nos: No[]): string =>
    nos.map((no) => (typeof no === 'string' ? no : 'filhos' in no ? junta(no.filhos) : '\n')).join('')
  return junta(leTextoSimples(texto))
}
