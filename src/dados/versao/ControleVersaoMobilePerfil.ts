import { Log } from '@/base/log/Log'
import { aguardaTodos } from '@/base/utils/aguardaTodos'
import { CONFIG } from '@/config'
import { BaseDados } from '@/dados/db/BaseDados'
import { BaseDadosControleVersao } from '@/dados/db/BaseDadosControleVersao'
import { BaseDadosEntidade } from '@/dados/db/BaseDadosEntidade'
import { BaseDadosEntidadeCarregador } from '@/dados/db/BaseDadosEntidadeCarregador'
import type { Conexao } from '@/dados/db/Conexao'
import { EntidadeStatus } from '@/dados/db/EntidadeStatus'
import { doServidor } from '@/dados/db/Entidades'
import { emTransacao } from '@/dados/db/emTransacao'
import { TipoFrete, tipoPedidoDisponiveis } from '@/dados/model/pedidos'
import type { Controle, DadosEntidades } from './Controle'
import { ControleVersaoMobile34 } from './ControleVersaoMobile34'
import { criaTabelasLocais } from './tabelasLocais'

/** Rebuilds the ERP's tables; below it the user is asked first. */
const REVISAO_COLUNA_SIGLA = 41

/** Tables that the app fills itself: they are never downloaded. */
const TABELAS_FIXAS: Record<string, readonly object[]> = {
  TipoFrete: [
    { idTipoFrete: TipoFrete.PAGO, descricao: 'Pago' },
    { idTipoFrete: TipoFrete.A_PAGAR, descricao: 'A pagar' },
  ],
  TipoTransacao: [
    { idTipoTransacao: 1, descricao: 'Venda' },
    { idTipoTransacao: 2, descricao: 'Troca' },
    { idTipoTransacao: 3, descricao: 'Bonificação' },
    { idTipoTransacao: 4, descricao: 'Consignação' },
    { idTipoTransacao: 5, descricao: 'Comodato' },
    { idTipoTransacao: 6, descricao: 'Feira' },
  ],
  TipoPedido: tipoPedidoDisponiveis,
  SituacaoTributariaIcms: [
    { idSituacaoTributariaIcms: 1, descricao: 'Tributado' },
    { idSituacaoTributariaIcms: 2, descricao: 'Isento' },
    { idSituacaoTributariaIcms: 3, descricao: 'Não tributado' },
    { idSituacaoTributariaIcms: 4, descricao: 'Outros' },
    { idSituacaoTributariaIcms: 5, descricao: 'Tributado integralmente sem ST' },
    { idSituacaoTributariaIcms: 6, descricao: 'Tributado com redução da base de cálculo' },
    { idSituacaoTributariaIcms: 7, descricao: 'Tributado com Redução da base de cálculo p/subst.tributária' },
    { idSituacaoTributariaIcms: 8, descricao: 'Diferido' },
  ],
  SituacaoTributariaIpi: [
    { idSituacaoTributariaIpi: 1, descricao: 'Tributado' },
    { idSituacaoTributariaIpi: 2, descricao: 'Não tributado' },
  ],
}

/** They hold nothing but the server's data, which the next import brings again. */
const TABELAS_ERP = [
  'TitulosAbertos',
  'NotaFiscal',
  'PedidoDravik',
  'ItemNotaFiscal',
  'ItemPedidoDravik',
  'PrecoVenda',
  'ViewPedidosDiretos',
  'ViewInformacaoPedidoDravik',
  'ViewVinculacaoPedidoBlv',
]

/** A profile's database: its tables come from the server's dictionary at every synchronisation. */
export const ControleVersaoMobilePerfil: Controle = {
  getEntidades() {
    return {
      revisao: CONFIG.numeroControleVersao,
      entidades: BaseDadosEntidadeCarregador.getEntidadeDefault(),
    }
  },

  prepara: criaTabelasLocais,

  getRevisaoColunaSigla: () => REVISAO_COLUNA_SIGLA,

  cargaInicial: () => gravaFixas(TABELAS_FIXAS),

  getRevisoes() {
    return [
      { numero: 4, executa: () => BaseDados.execute('UPDATE Pedido SET id_Vendedor_Interno = id_Vendedor') },
      // 13 made the table of the list layouts: every run makes it before any revision.
      { numero: 15, executa: () => BaseDados.execute('DROP TABLE IF EXISTS ProdutoImagem') },
      { numero: 22, executa: baixaRepresentantesClientes },
      { numero: 23, executa: () => gravaFixas({ TipoTransacao: linhas('TipoTransacao', 5) }) },
      { numero: 26, executa: () => gravaFixas({ SituacaoTributariaIcms: linhas('SituacaoTributariaIcms', 6, 7) }) },
      { numero: 29, executa: () => gravaFixas({ SituacaoTributariaIcms: linhas('SituacaoTributariaIcms', 8) }) },
      { numero: 35, executa: nomesImagensMinusculos },
      { numero: REVISAO_COLUNA_SIGLA, executa: recriaTabelasErp },
      {
        numero: 42,
        // Orders of this kind are rare: no synchronisation is refused for the want of its name.
        executa: () => gravaFixas({ TipoTransacao: linhas('TipoTransacao', 6) }).catch(Log.error),
      },
    ]
  },
}

/** Rows that are there already are replaced. */
async function gravaFixas(tabelas: Record<string, readonly object[]>): Promise<void> {
  await emTransacao(async (conexao) => {
    const gravacoes = Object.entries(tabelas).flatMap(([entidade, dados]) =>
      dados.map((linha) => BaseDados.gravarOuRegravar(doServidor(entidade), linha, conexao)),
    )
    await aguardaTodos([...gravacoes, BaseDados.flushBash(conexao)])
  })
}

function linhas(tabela: string, ...chaves: number[]): object[] {
  return (TABELAS_FIXAS[tabela] ?? []).filter((linha) => chaves.includes(Object.values(linha)[0]))
}

async function baixaRepresentantesClientes(): Promise<void> {
  // Not those that this very run has marked: a new table would never be filled.
  await BaseDados.execute('UPDATE Entidade SET Status = 1 WHERE Status IS NULL')
  await BaseDados.execute("UPDATE Entidade SET Status = 2 WHERE Nome = 'ClienteRepresentante'")
}

async function nomesImagensMinusculos(): Promise<void> {
  await emTransacao(async (conexao) => {
    const executa = (sql: string) => BaseDados.execute(sql, [], conexao)
    // An older version went through this table and, when it was stopped, left the only copy of the rows there.
    if (await BaseDadosControleVersao.isPossuiTabela('Imagemtmp', conexao)) {
      await executa('INSERT OR IGNORE INTO Imagem SELECT * FROM Imagemtmp')
      await executa('DROP TABLE Imagemtmp')
    }
    const nomeMobile = ControleVersaoMobile34.sqlExtensaoMinuscula('Nome_Mobile')
    await executa(`UPDATE OR REPLACE Imagem SET Nome = LOWER(Nome), Nome_Mobile = ${nomeMobile}`)
  })
  await ControleVersaoMobile34.revisao()
}

async function recriaTabelasErp({ entidades }: DadosEntidades): Promise<void> {
  let tabela = ''
  try {
    await emTransacao(async (conexao) => {
      for (tabela of TABELAS_ERP) {
        Log.log(`[ControleVersao] Recriando entidade '${tabela}'...`)
        await recriaComCargaTotal(tabela, entidades, conexao)
        Log.log(`[ControleVersao] Entidade '${tabela}' criada com sucesso.`)
      }
    })
  } catch (erro) {
    Log.error(`[ControleVersao] FALHA NA RECRIAÇÃO DA ENTIDADE '${tabela}'!`)
    throw erro
  }
}

async function recriaComCargaTotal(
  nome: string,
  entidades: DadosEntidades['entidades'],
  conexao: Conexao,
): Promise<void> {
  const definicao = entidades.find((entidade) => entidade.nome === nome)
  if (!definicao) throw new Error(`Entidade não encontrada no dicionário: ${nome}`)
  await BaseDadosControleVersao.recreateTable(BaseDadosEntidade.create(definicao), conexao)
  if (!(await BaseDados.isPossuiRegistro('Entidade', { nome }, conexao))) {
    throw new Error(`Entidade não encontrada na base de dados: ${nome}`)
  }
  const marca = 'UPDATE Entidade SET Status = ? WHERE Nome = ?'
  await BaseDados.execute(marca, [EntidadeStatus.EXECUTA_TOTAL, nome], conexao)
}
