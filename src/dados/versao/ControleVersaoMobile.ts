import { Log } from '@/base/log/Log'
import { Loading } from '@/base/mensagem/Loading'
import { Mensagem } from '@/base/mensagem/Mensagem'
import { Desistencia } from '@/base/utils/Falha'
// For its effect: the first rows are written through models.
import '@/dados/model/modelos'
import { Falha } from '@/base/utils/Falha'
import { BaseDados } from '@/dados/db/BaseDados'
import { BaseDadosControleVersao } from '@/dados/db/BaseDadosControleVersao'
import { BaseDadosEntidade } from '@/dados/db/BaseDadosEntidade'
import { BaseDadosEntidadeCarregador } from '@/dados/db/BaseDadosEntidadeCarregador'
import { ConexaoConfiguracaoMobile } from '@/dados/db/ConexaoConfiguracaoMobile'
import type { DefinicaoEntidade } from '@/dados/db/Definicao'
import { EntidadeStatus } from '@/dados/db/EntidadeStatus'
import { emTransacao } from '@/dados/db/emTransacao'
import type { Controle, DadosEntidades } from './Controle'
import { ControleVersaoMobileGenerica } from './ControleVersaoMobileGenerica'
import { ControleVersaoMobilePerfil } from './ControleVersaoMobilePerfil'
import { completaTabelas, criaIndices } from './tabelas'
import { validaDicionario } from './validaDicionario'

export const CHAVE_REVISAO = 'config.sistema.mobile.revisao'
const AVISO_AJUSTE =
  'Atenção! Será necessário executar um ajuste na base de dados, podendo levar alguns minutos para atualizar os dados.' +
  '<br/><br/> O ajuste é necessário para que seja possível executar a sincronização<br/><br/> Deseja continuar?'

/**
 * Brings the current database file up to date: missing tables and columns, the stored dictionary, the numbered revisions
 * above the stored one, and the new revision last of all.
 *
 * A run may be stopped anywhere; the next one takes what it finds and ends the same.
 */
export const ControleVersaoMobile = {
  /** For a profile's database with the server's answer of `dicionario/estrutura`. */
  async executa(dicionarioEstrutura?: { entidades: DefinicaoEntidade[] }): Promise<void> {
    try {
      const controle: Controle = ConexaoConfiguracaoMobile.isConexaoGenerica()
        ? ControleVersaoMobileGenerica
        : ControleVersaoMobilePerfil
      await controle.prepara?.()
      await BaseDadosEntidadeCarregador.carrega()
      const revisaoAnterior = await buscaRevisao()
      const dados = juntaDicionario(controle.getEntidades(), dicionarioEstrutura)
      dados.entidades = await atualizaDicionarioEntidades(dados.entidades)
      if (revisaoAnterior === 0) await controle.cargaInicial()
      else await executaControleManual(controle, dados, revisaoAnterior)
      await criaIndices(dados.entidades)
      await controle.conclui?.()
      await regravaRevisao(dados.revisao)
    } catch (erro) {
      Log.error(erro)
      throw erro
    }
  },
}

/**
 * 0 for a file without table or row: it has no schema yet. Any other failure to read it is a failure, and the cache of
 * the settings is not asked: it may belong to another file.
 */
async function buscaRevisao(): Promise<number> {
  if (!(await BaseDadosControleVersao.isPossuiTabela('Configuracoes'))) return 0
  const [linha] = await BaseDados.execute('SELECT Valor FROM Configuracoes WHERE Chave = ?', [CHAVE_REVISAO])
  return Number.parseInt(String(linha?.Valor), 10) || 0
}

async function regravaRevisao(revisao: number): Promise<void> {
  await BaseDados.gravarOuRegravar('Configuracoes', { chave: CHAVE_REVISAO, valor: String(revisao) })
}

function juntaDicionario(
  dados: DadosEntidades,
  dicionarioEstrutura?: { entidades: DefinicaoEntidade[] },
): DadosEntidades {
  if (!dicionarioEstrutura) return dados
  // Half an answer must not pass for a company without tables.
  if (!Array.isArray(dicionarioEstrutura.entidades)) throw new Falha('Dicionário de dados inválido!')
  validaDicionario(dicionarioEstrutura.entidades)
  return { ...dados, entidades: [...dados.entidades, ...dicionarioEstrutura.entidades.map(completaProduto)] }
}

/** The import notes in this column which products it made inactive for their brand; a dictionary may lack it. */
function completaProduto(entidade: DefinicaoEntidade): DefinicaoEntidade {
  const marca = { nome: 'id_Representante_Knd', tipo: 'INT' }
  if (entidade.nome !== 'Produto' || BaseDadosEntidade.create(entidade).isPossuiColuna(marca.nome)) return entidade
  return { ...entidade, colunas: [...(entidade.colunas ?? []), marca] }
}

/** Tables and dictionary change together, or the app goes on with the old ones. */
async function atualizaDicionarioEntidades(recebidas: DefinicaoEntidade[]): Promise<DefinicaoEntidade[]> {
  try {
    return await emTransacao(async (conexao) => {
      const { entidades, paraBaixar } = await completaTabelas(recebidas, conexao)
      await BaseDadosEntidadeCarregador.gravar(entidades, conexao)
      // The customers are never emptied: the phone's orders belong to them.
      const marca =
        "UPDATE Entidade SET Status = CASE Nome WHEN 'Cliente' THEN ? ELSE ? END " +
        'WHERE Nome IN (SELECT value FROM json_each(?))'
      const valores = [EntidadeStatus.MODIFICADO, EntidadeStatus.EXECUTA_TOTAL, JSON.stringify(paraBaixar)]
      if (paraBaixar.length) await BaseDados.execute(marca, valores, conexao)
      return entidades
    })
  } catch (erro) {
    BaseDadosEntidade.clear(BaseDados.getConexao())
    await BaseDadosEntidadeCarregador.carrega()
    throw erro
  }
}

async function executaControleManual(
  controle: Controle,
  dados: DadosEntidades,
  revisaoAnterior: number,
): Promise<void> {
  const revisoes = controle.getRevisoes().filter(({ numero }) => numero > revisaoAnterior && numero <= dados.revisao)
  if (!revisoes.length) return
  if (revisaoAnterior < (controle.getRevisaoColunaSigla?.() ?? 0)) await confirmaAjuste()
  for (const revisao of revisoes) {
    Log.log(`[ControleVersaoMobile] Executando revisão '${revisao.numero}'.`)
    await revisao.executa(dados)
  }
}

async function confirmaAjuste(): Promise<void> {
  Loading.pausaLoading()
  const confirmado = await Mensagem.confirmacao(AVISO_AJUSTE).finally(Loading.resumeLoading)
  if (!confirmado) throw new Desistencia('Controle de versão foi interrompido pelo usuário!')
}
