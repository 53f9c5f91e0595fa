/** What the customers bought and still owe. */

import { BaseDados } from '@/dados/db/BaseDados'
import { BaseDadosEntidade } from '@/dados/db/BaseDadosEntidade'
import { Configuracoes } from '@/empresa/configuracoes/Configuracoes'
import type { Processador } from '../Processador'
import { soClientesLocais, trocaIdsCliente } from './idsCliente'
import { mantemMeses, mantemRecentes } from './retencao'

export const NotaFiscalImport: Processador = {
  entidadesFilhas: ['ItemNotaFiscal'],
  chaveFilhas: ['serie', 'numero'],
  antesGravar: trocaIdsCliente,

  async depoisGravar(conexao) {
    if (await Configuracoes.isModoIntegracaoNfQuantidade()) {
      const quantidade = Number.parseInt(String(await Configuracoes.getQuantidadeIntegracaoNF()), 10)
      await mantemRecentes('NotaFiscal', 'Data_Hora_Emissao', quantidade, conexao)
    } else {
      await mantemMeses('NotaFiscal', 'Data_Emissao', await Configuracoes.getMesesIntegracaoNF(), conexao)
    }
    if (!BaseDadosEntidade.isPossuiEntidade('ItemNotaFiscal', conexao)) return
    await BaseDados.execute(
      'DELETE FROM ItemNotaFiscal WHERE NOT EXISTS (SELECT 1 FROM NotaFiscal ' +
        'WHERE NotaFiscal.Serie = ItemNotaFiscal.Serie AND NotaFiscal.Numero = ItemNotaFiscal.Numero)',
      [],
      conexao,
    )
  },
}

export const TitulosAbertosImport: Processador = {
  antesGravar: soClientesLocais,
  getFiltroExcluir: soClientesLocais,
}

export const PrecoVendaImport: Processador = {
  async depoisGravar(conexao) {
    await mantemMeses('PrecoVenda', 'Data_Emissao', await Configuracoes.getMesesIntegracaoPrecoVenda(), conexao)
  },
}
