import { BaseDadosFiltro, FiltroCondicao } from '@/dados/db/BaseDadosFiltro'
import { CHAVE_REVISAO } from '@/dados/versao/ControleVersaoMobile'
import { Configuracoes } from '@/empresa/configuracoes/Configuracoes'
import type { Processador } from '../Processador'
import { restringeMarcas } from './produtos'

export const ConfiguracoesImport: Processador = {
  aoConcluir: restringeMarcas,
  // The schema's revision is the phone's own.
  filtroEsvaziar: BaseDadosFiltro.create().addFiltro('Chave', FiltroCondicao.DIFERENTE, CHAVE_REVISAO),
  /** What was read before holds no longer, and the entities that follow ask again. */
  depoisGravar: async () => Configuracoes.clearConfiguracao(),
}

/** The company's list and form layouts are kept as the server writes them. One that it no longer sends stays. */
export const ConfiguradorMobileImport: Processador = {
  naoExecutaExclusao: true,
  antesGravar: (layouts) => layouts.map((layout) => ({ nome: layout.nome, dado: JSON.stringify(layout) })),
}
