/** The types that an entity's name stands for: a misspelt entity or column doesn't compile. */

/** A row of an entity that the code knows nothing about, by the names of its properties. */
export type Registro = Record<string, unknown>

/** Record types by entity name; `dados/model/registros.ts` fills it. */
// biome-ignore lint/suspicious/noEmptyInterface: filled from the floor above
export interface Entidades {}

declare const marca: unique symbol
export type NomeDoServidor = string & { readonly [marca]: true }

export type NomeEntidade = keyof Entidades | NomeDoServidor

export type RegistroDe<N extends NomeEntidade> = N extends keyof Entidades ? Entidades[N] : Registro

/** Some of an entity's properties: the values of a write, or a key whose values the rows must equal. */
export type DadosDe<N extends NomeEntidade> = N extends keyof Entidades ? Partial<Entidades[N]> : object

/** The way in for a name that the server's dictionary, a layout or a download supplies: nothing of it is checked. */
export const doServidor = (nome: string) => nome as NomeDoServidor
