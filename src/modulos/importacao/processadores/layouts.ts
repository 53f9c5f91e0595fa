import type { Processador } from '../Processador'

/** The company's list and form layouts are kept as the server writes them. One that it no longer sends stays. */
export const ConfiguradorMobileImport: Processador = {
  naoExecutaExclusao: true,
  antesGravar: (layouts) => layouts.map((layout) => ({ nome: layout.nome, dado: JSON.stringify(layout) })),
}
