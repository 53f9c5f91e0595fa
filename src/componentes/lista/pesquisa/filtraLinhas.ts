import { filtros } from '@/base/filtros/filtros'
import { cedeAVez } from '@/base/utils/fatias'
import { Texto } from '@/base/utils/Texto'

/** How long the search may hold the page up in one go, in milliseconds: half a frame. */
const FATIA = 8

/**
 * The rows in which some value contains the text, whatever the case: data, nested records and the texts that the row
 * shows. Long lists are searched in slices, between which the page answers the user.
 *
 * Gives nothing when `atual` says that nobody waits for the answer any more.
 */
export async function filtraLinhas<T extends object>(
  linhas: readonly T[],
  texto: string,
  atual: () => boolean = () => true,
): Promise<T[] | undefined> {
  // Keyboards put a blank behind a word that they complete.
  const procurado = texto.trim().toLowerCase()
  const achadas: T[] = []
  let limite = performance.now() + FATIA
  for (const [indice, linha] of linhas.entries()) {
    if (contem(linha, procurado)) achadas.push(linha)
    if (indice % 32 !== 31 || performance.now() < limite) continue
    await cedeAVez()
    if (!atual()) return undefined
    limite = performance.now() + FATIA
  }
  return achadas
}

/** `procurado` is in small letters. */
function contem(registro: object, procurado: string, acima: object[] = []): boolean {
  // The row's texts are read through its prototype: they count like its own fields.
  for (const campo in registro) {
    const valor = (registro as Record<string, unknown>)[campo]
    if (campo === 'cnpjCpf' && procurado[0] === '0' && digitosDocumento(registro).includes(procurado)) return true
    if (typeof valor === 'string') {
      if (textoVisivel(valor).toLowerCase().includes(procurado)) return true
    } else if (typeof valor === 'number') {
      if (campo !== 'expressao_numero' && String(valor).includes(procurado)) return true
    } else if (typeof valor === 'object' && valor && valor !== registro && !acima.includes(valor)) {
      if (contem(valor, procurado, [...acima, registro])) return true
    }
  }
  return false
}

/** With the leading zeros that the document lost when it was stored as a number. */
function digitosDocumento(cliente: object): string {
  // Not every list reads the kind of document; the longer one has the zeros of both.
  const { tipoInscricao = 'J', cnpjCpf } = cliente as Record<string, unknown>
  return filtros.cnpjCpf({ tipoInscricao, cnpjCpf }).replace(/\W/g, '')
}

/** Nobody searches for markup, nor types the blank that keeps a sum of money together. */
function textoVisivel(valor: string): string {
  const texto = valor.includes('<') ? (Texto.removeTagsHtml(valor) as string) : valor
  return texto.includes('\u00a0') ? texto.replaceAll('\u00a0', ' ') : texto
}
