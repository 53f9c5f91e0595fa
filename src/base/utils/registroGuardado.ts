/** JSON values among the device's preferences. */
import { preferencias } from '@/plataforma/preferencias'

/** Undefined when there is none, or none that can be read. */
export function leGuardado<T>(chave: string): T | undefined {
  try {
    return JSON.parse(preferencias.busca(chave) ?? 'null') ?? undefined
  } catch {
    return undefined
  }
}

export function guarda(chave: string, valor: unknown): void {
  preferencias.grava(chave, JSON.stringify(valor))
}

/** A record of options: what it lacks, or holds empty, is completed with the default and stored. */
export function leOpcoes<T extends object>(chave: string, padroes: T): T {
  const opcoes = { ...leGuardado<T>(chave) } as T
  for (const nome of Object.keys(padroes) as (keyof T)[]) opcoes[nome] ||= structuredClone(padroes[nome])
  guarda(chave, opcoes)
  return opcoes
}

export function guardaOpcao<T extends object, K extends keyof T>(
  chave: string,
  padroes: T,
  opcao: K,
  dado: T[K],
): void {
  guarda(chave, { ...(leGuardado<T>(chave) ?? padroes), [opcao]: dado })
}
