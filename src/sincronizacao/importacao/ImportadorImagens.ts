/** Brings the pictures of products and combinations onto the phone, and the logo of its company. */
import { Network } from '@/base/aparelho/Network'
import { ImagemAusente } from '@/base/arquivos/Download'
import { Log } from '@/base/log/Log'
import { Loading } from '@/base/mensagem/Loading'
import type { PerfilLogado } from '@/base/sessao/Sessao'
import { aguardaTodos } from '@/base/utils/aguardaTodos'
import { BaseDados } from '@/dados/db/BaseDados'
import { BaseDadosEntidade } from '@/dados/db/BaseDadosEntidade'
import type { Conexao } from '@/dados/db/Conexao'
import type { Imagem as RegistroImagem } from '@/dados/model/produtos'
import { Configuracao, type EntidadeComImagens } from '@/empresa/configuracoes/Configuracao'
import { Imagem } from '@/empresa/imagem/Imagem'
import { WebServiceBelvani } from '@/empresa/integracao/WebServiceBelvani'
import { Perfil } from '@/empresa/perfil/Perfil'
import { exigeLista } from './recebeRegistros'

const ENTIDADES: Record<EntidadeComImagens, string> = { Produto: 'Produto', Combinacao: 'Combinação' }
/** Downloads under way at the same time. */
const GRUPO = 20

interface ImagemServidor {
  url: string
  chave: object
  sequenciaTabela: number | string
}

export const ImportadorImagens = {
  /**
   * Every picture is stored on its own: a run that fails keeps those that came, and the next one goes on after them.
   * The handle must have no transaction.
   */
  async processa(conexao: Conexao, perfil: PerfilLogado): Promise<void> {
    const retiradas: RegistroImagem[] = []
    for (const entidade of Object.keys(ENTIDADES) as EntidadeComImagens[]) {
      retiradas.push(...(await processaEntidade(entidade, conexao, perfil)))
    }
    await deletaImagens(conexao, perfil)
    await deletaRetiradas(retiradas, conexao, perfil)
  },

  /** When a profile is saved, and at the start of each synchronisation of its data: the overlay is the caller's. */
  async processaLogo(perfil: PerfilLogado): Promise<void> {
    if (!Network.isOnline() || perfil.isTipoDemonstracao()) return
    Loading.exibeLoading('Sincronizando...<br/><br/> Logotipo do Perfil')
    await Imagem.importaLogo(perfil)
  },

  /** The next run fetches every picture again. */
  async limpaSequenciaUltimaSincronizacaoImagens(perfil: PerfilLogado): Promise<void> {
    Configuracao.limpaSequenciasImagens(perfil)
    perfil.dataUltimaSincronizacaoImagem = undefined
    await Perfil.regravar(perfil).catch(Log.error)
  },
}

/** Yields the stored pictures that the company has withdrawn, as far as its answer tells. */
async function processaEntidade(
  entidade: EntidadeComImagens,
  conexao: Conexao,
  perfil: PerfilLogado,
): Promise<RegistroImagem[]> {
  const mensagem = `Sincronizando...<br/><br/> ${ENTIDADES[entidade]}`
  Loading.exibeLoading(mensagem)
  // An iPhone's backup brings the position back, but not the database.
  const sequencia =
    (await BaseDados.isPossuiRegistro('Imagem', { entidade: entidade.toUpperCase() }, conexao)) &&
    Configuracao.getSequenciaUltimaTentativaSincronizacaoImagens(perfil, entidade)
  const retomada = sequencia ? `&sequenciaUltimaTentativaSincronizacaoImagem=${sequencia}` : ''
  const imagens = await busca<ImagemServidor>(perfil, `imagem?tabela=${entidade}${retomada}`)

  const info = BaseDadosEntidade.get(entidade, conexao)
  for (let inicio = 0; inicio < imagens.length; inicio += GRUPO) {
    const grupo = imagens.slice(inicio, inicio + GRUPO)
    const importacoes = grupo.map(({ url, chave }, i) => {
      Loading.exibeLoading(`${mensagem}: ${inicio + i}/${imagens.length}`)
      return Imagem.importa(url, entidade, info.formataPk(chave), conexao).catch((erro) => {
        // It would stand before all later ones at every run.
        if (!(erro instanceof ImagemAusente)) throw erro
        Log.error(erro)
      })
    })
    const situacoes = await Promise.allSettled(importacoes)
    // Not past a picture that failed: the server sends only those after this point.
    const falha = situacoes.findIndex(({ status }) => status === 'rejected')
    const ultima = falha < 0 ? grupo.at(-1) : grupo[falha - 1]
    if (ultima) {
      Configuracao.setSequenciaUltimaTentativaSincronizacaoImagens(perfil, entidade, Number(ultima.sequenciaTabela))
    }
    await Promise.all(importacoes)
  }

  // Any other answer names only a part of the pictures, and one without any is more likely a fault of the server.
  if (!imagens.length || retomada || perfil.dataUltimaSincronizacaoImagem) return []
  const identifica = (chave: string, nome: string) => `${chave} ${nome}`
  const presentes = new Set(imagens.map(({ url, chave }) => identifica(info.formataPk(chave), Imagem.buscaNome(url))))
  const guardadas = await BaseDados.buscar('Imagem', { entidade: entidade.toUpperCase() }, conexao)
  return guardadas.filter(({ chave, nome }) => !presentes.has(identifica(chave, nome)))
}

/** The files lie in the company's folder: another profile of this phone may still show them. */
async function deletaRetiradas(retiradas: RegistroImagem[], conexao: Conexao, perfil: PerfilLogado): Promise<void> {
  if (!retiradas.length) return
  const isPastaComum = (await Perfil.buscaRegistros({ contexto: perfil.contexto })).length > 1
  await aguardaTodos(
    retiradas.map(async (imagem) => {
      if (isPastaComum) await BaseDados.excluir('Imagem', imagem, conexao)
      else await Imagem.deleta(imagem, conexao)
    }),
  )
}

async function deletaImagens(conexao: Conexao, perfil: PerfilLogado): Promise<void> {
  const excluidas = await busca<Partial<RegistroImagem>>(perfil, 'imagem/excluidos')
  const info = BaseDadosEntidade.get('Imagem', conexao)
  await aguardaTodos(
    excluidas.map(async (chave) => {
      // A key that names no column would find every picture.
      if (!Object.keys(chave).some((variavel) => info.getColunaNomeVariavel(variavel))) return
      const imagem = await BaseDados.buscarPrimeiro('Imagem', chave, conexao)
      if (imagem) await Imagem.deleta(imagem, conexao)
    }),
  )
}

async function busca<T>(perfil: PerfilLogado, caminho: string): Promise<T[]> {
  const { data } = await WebServiceBelvani.getDados(perfil, caminho, perfil.dataUltimaSincronizacaoImagem)
  return exigeLista<T>(data)
}
