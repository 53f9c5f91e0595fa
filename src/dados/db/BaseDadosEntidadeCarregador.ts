import { Log } from '@/base/log/Log'
import { aguardaTodos } from '@/base/utils/aguardaTodos'
import { BaseDados } from './BaseDados'
import { BaseDadosControleVersao } from './BaseDadosControleVersao'
import { BaseDadosEntidade } from './BaseDadosEntidade'
import type { Conexao } from './Conexao'
import type { DefinicaoEntidade } from './Definicao'
import { EntidadeStatus } from './EntidadeStatus'

const VERSAO = 'v2'

/**
 * Emptied and downloaded in full at every synchronisation. An entity with child entities, or to whose rows others
 * point, doesn't belong here.
 */
const entidadesSempreForcaTotal = ['RelatorioMobile']

/**
 * The dictionary of a database file: the entities built into the app, and those of the server, which the file keeps in
 * its table `Entidade` with what the next import has to do for each.
 */
export const BaseDadosEntidadeCarregador = {
  /** The entities that every database file has; a new list each time. */
  getEntidadeDefault(): DefinicaoEntidade[] {
    return [
      {
        nome: 'Configuracoes',
        colunas: [
          { nome: 'Chave', tipo: 'VARCHAR(60)', pk: true },
          { nome: 'Valor', tipo: 'VARCHAR(600)' },
        ],
      },
      {
        nome: 'Entidade',
        colunas: [
          ...colunasEntidade(),
          { nome: 'Status', tipo: 'INT' },
          { nome: 'Data_Ultima_Alteracao', tipo: 'DATE' },
        ],
      },
      { nome: 'ConfiguradorMobileListagem', colunas: colunasLayout() },
      { nome: 'ConfiguradorMobileFormulario', colunas: colunasLayout() },
      {
        nome: 'Imagem',
        colunas: [
          { nome: 'Entidade', tipo: 'VARCHAR(120)', pk: true },
          { nome: 'Chave', tipo: 'VARCHAR(120)', pk: true },
          { nome: 'Nome', tipo: 'VARCHAR(120)', pk: true },
          { nome: 'Nome_Mobile', tipo: 'VARCHAR(120)' },
        ],
      },
    ]
  },

  /** Makes the current file's stored dictionary known. Never fails: a new file has none yet. */
  async carrega(): Promise<void> {
    const conexao = BaseDados.getConexao()
    const [configuracoes] = BaseDadosEntidadeCarregador.getEntidadeDefault()
    BaseDadosEntidade.add(configuracoes as DefinicaoEntidade, conexao)
    // Without the columns that were added later: an old file must be readable too.
    BaseDadosEntidade.add({ nome: 'Entidade', colunas: colunasEntidade() }, conexao)
    try {
      if (!(await BaseDadosControleVersao.isPossuiTabela('Entidade'))) return
      for (const { dado } of await BaseDados.buscar('Entidade')) {
        BaseDadosEntidade.add(JSON.parse(dado), conexao)
      }
    } catch (erro) {
      Log.error(erro)
    }
  },

  /**
   * Makes the list the file's dictionary and marks what is new or changed for a full download. What the company has given
   * up is forgotten, or the next start of the app would use its old rows again.
   */
  async gravar(entidades: DefinicaoEntidade[], conexao?: Conexao): Promise<void> {
    const alvo = conexao ?? BaseDados.getConexao()
    BaseDadosEntidade.clear(alvo)
    for (const entidade of entidades) BaseDadosEntidade.add(entidade, alvo)

    const linhas = await BaseDados.buscar('Entidade', undefined, conexao)
    const gravadas = new Map(linhas.map(({ nome, dado }) => [nome, dado]))
    const novas = new Map(entidades.map((entidade) => [entidade.nome, JSON.stringify(entidade)]))
    const gravacoes = [...novas].flatMap(([nome, dado]) => {
      const forcaTotal = entidadesSempreForcaTotal.includes(nome)
      if (isMesmaDefinicao(gravadas.get(nome), dado) && !forcaTotal) return []
      const status = forcaTotal ? EntidadeStatus.EXECUTA_TOTAL : EntidadeStatus.MODIFICADO
      return [BaseDados.gravarOuRegravar('Entidade', { nome, versao: VERSAO, dado, status }, conexao)]
    })
    const retiradas = linhas.filter(({ nome }) => !novas.has(nome))
    const exclusoes = retiradas.map(({ nome, versao }) => BaseDados.excluir('Entidade', { nome, versao }, conexao))
    await aguardaTodos<unknown>([...gravacoes, ...exclusoes, BaseDados.flushBash(conexao)])
  },
}

/** Whatever the order of their members: iOS hands them over in a random one. */
function isMesmaDefinicao(gravada: string | undefined, nova: string): boolean {
  if (!gravada || gravada === nova) return gravada === nova
  try {
    return comChavesEmOrdem(gravada) === comChavesEmOrdem(nova)
  } catch {
    // A damaged row is written anew.
    return false
  }
}

function comChavesEmOrdem(json: string): string {
  return JSON.stringify(JSON.parse(json), (_, valor) =>
    valor && typeof valor === 'object' && !Array.isArray(valor)
      ? Object.fromEntries(Object.entries(valor).sort(([a], [b]) => (a < b ? -1 : 1)))
      : valor,
  )
}

function colunasEntidade() {
  return [
    { nome: 'Nome', tipo: 'VARCHAR(100)', pk: true },
    { nome: 'Versao', tipo: 'VARCHAR(2)', pk: true },
    { nome: 'Dado', tipo: 'VARCHAR(60000)' },
  ]
}

function colunasLayout() {
  return [
    { nome: 'Nome', tipo: 'VARCHAR(120)', pk: true },
    { nome: 'Dado', tipo: 'VARCHAR(60000)' },
  ]
}
