/** What was arranged with customers: visits, routes and telemarketing contacts. */

import { BaseDados } from '@/dados/db/BaseDados'
import { BaseDadosEntidade } from '@/dados/db/BaseDadosEntidade'
import { Configuracoes } from '@/empresa/configuracoes/Configuracoes'
import type { Processador, RegistroBaixado } from '../Processador'
import { trocaIdsCliente } from './idsCliente'
import { mantemRecentes } from './retencao'

export const AtividadeImport: Processador = {
  async antesGravar(registros, conexao) {
    for (const registro of registros) registro.idAtividadeBlv ||= registro.idAtividade
    return trocaIdsCliente(registros, conexao)
  },
}

export const RotaImport: Processador = {
  entidadesFilhas: ['RotaItem'],
  chaveFilhas: ['idRota'],

  async antesGravar(registros, conexao) {
    await trocaIdsCliente(
      registros.flatMap(({ RotaItem }) => RotaItem ?? []),
      conexao,
    )
    return registros
  },
}

export const ContatoTelemarketingImport: Processador = {
  entidadesFilhas: ['ContatoTelemarketingObservacaoNovo'],
  chaveFilhas: ['idContato'],

  antesGravar(registros, conexao) {
    for (const registro of registros) {
      registro.ContatoTelemarketingObservacaoNovo = registro.ContatoTelemarketingObservacaoNovo?.slice(0, 1).filter(
        ({ observacao }: RegistroBaixado) => observacao,
      )
    }
    return trocaIdsCliente(registros, conexao)
  },

  async depoisGravar(conexao) {
    const quantidade = await Configuracoes.getQuantidadeContatosTelemarketing()
    await mantemRecentes('ContatoTelemarketingNovo', 'Data_Hora', quantidade, conexao)
    if (!BaseDadosEntidade.isPossuiEntidade('ContatoTelemarketingObservacaoNovo', conexao)) return
    await BaseDados.execute(
      'DELETE FROM ContatoTelemarketingObservacaoNovo WHERE id_Contato NOT IN ' +
        '(SELECT id_Contato FROM ContatoTelemarketingNovo)',
      [],
      conexao,
    )
  },
}
