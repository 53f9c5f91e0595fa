/**
 * Types for the finders in chromium.mjs; both give undefined when nothing is found.
 */
export function chromium(): string | undefined
export function procuraPrograma(nomes: string[]): string | undefined
