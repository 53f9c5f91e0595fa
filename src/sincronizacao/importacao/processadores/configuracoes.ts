import { Configuracoes } from '@/empresa/configuracoes/Configuracoes'
import type { Processador } from '../Processador'
import { MarcaRepresentanteImport } from './produtos'

export const ConfiguracoesImport: Processador = {
  ...MarcaRepresentanteImport,
  /** What was read before holds no longer, and the entities that follow ask again. */
  depoisGravar: async () => Configuracoes.clearConfiguracao(),
}

/** The company's list and form layouts are kept as the server writes them. One that it no longer sends stays. */
export const ConfiguradorMobileImport: Processador = {
  naoExecutaExclusao: true,
  antesGravar: (layouts) => layouts.map((layout) => ({ nome: layout.nome, dado: JSON.stringify(layout) })),
}
