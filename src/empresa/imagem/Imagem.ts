/**
 * The pictures of products and combinations and the companies' logos: rows of the table `Imagem` and, on a phone, files
 * in the company's image directory.
 */

import { Diretorio } from '@/base/arquivos/Diretorio'
import { Download } from '@/base/arquivos/Download'
import { segmentoSeguro } from '@/base/arquivos/segmentoSeguro'
import { Log } from '@/base/log/Log'
import { BaseDados } from '@/dados/db/BaseDados'
import { BaseDadosFiltro, FiltroCondicao } from '@/dados/db/BaseDadosFiltro'
import type { Conexao } from '@/dados/db/Conexao'
import { ConexaoGenerica } from '@/dados/db/ConexaoConfiguracaoMobile'
import { LOGO_PADRAO } from '@/dados/model/PerfilModel'
import type { Imagem as RegistroImagem } from '@/dados/model/produtos'
import { getUrlAcessoBelvani, type PerfilServidor } from '@/empresa/integracao/enderecos'
import { aparelho } from '@/plataforma/aparelho'
import { arquivos } from '@/plataforma/arquivos'

type EntidadeImagem = 'PRODUTO' | 'COMBINACAO' | 'LOGO'

export interface LocalImagem {
  /** For sharing. */
  img: string
  /** For the page. */
  path: string
}

export const SEM_FOTO = 'img/semfoto.png'

export const Imagem = {
  /**
   * Fetches a picture and registers it, in this order: a row always has its file. On a plain handle the rows of
   * pictures that come together are stored together.
   */
  async importa(url: string, entidade: string, pk: string, conexao?: Conexao): Promise<void> {
    const imagem = montaRegistro(entidade.toUpperCase(), pk, url)
    if (aparelho.noTelefone) await Download.imagem(url, imagem)
    await BaseDados.gravarOuRegravar('Imagem', imagem, conexao)
  },

  /** By which a picture is registered, from its address on the server. */
  buscaNome: (url: string): string => url.slice(url.lastIndexOf('/') + 1),

  async deleta(imagem: RegistroImagem, conn?: Conexao): Promise<void> {
    const diretorio = Diretorio.montaDiretorioImagem()
    await BaseDados.excluir('Imagem', imagem, conn)
    if (aparelho.noTelefone && imagem.nomeMobile) {
      await arquivos.remove(diretorio + segmentoSeguro(imagem.nomeMobile))
    }
  },

  /** A company need not have a logo: a failure is logged and leaves the logo that was there. */
  async importaLogo(perfil: PerfilServidor): Promise<void> {
    const chave = chaveLogo(perfil)
    const nome = `${chave}.PNG`
    const conexao = BaseDados.criaConexao(ConexaoGenerica)
    try {
      const url = getUrlAcessoBelvani(perfil, 'configuracoes/logotipo/url')
      const imagem = { entidade: 'LOGO', chave, nome, nomeMobile: aparelho.noTelefone ? nome : url }
      if (aparelho.noTelefone) await Download.imagem(url, imagem, perfil.contexto)
      await BaseDados.gravarOuRegravar('Imagem', imagem, conexao)
    } catch (erro) {
      Log.error(erro)
    } finally {
      await BaseDados.close(conexao)
    }
  },

  /** All pictures of a record, or the substitute alone. Never fails. */
  buscaImagens(entidade: EntidadeImagem, chave: string | number, conn?: Conexao): Promise<LocalImagem[]> {
    return busca(entidade, String(chave), conn)
  },
  buscaImagensProduto(idProduto: string | number): Promise<LocalImagem[]> {
    return busca('PRODUTO', String(idProduto))
  },
  /** By the ids of product and combination joined by "_". */
  buscaImagensCombinacao(chave: string): Promise<LocalImagem[]> {
    return busca('COMBINACAO', chave)
  },
  async buscaPrimeiraImagem(entidade: EntidadeImagem, chave: string | number): Promise<LocalImagem> {
    return primeira(await busca(entidade, String(chave)))
  },
  buscaPrimeiraImagemProduto(idProduto: string | number): Promise<LocalImagem> {
    return Imagem.buscaPrimeiraImagem('PRODUTO', idProduto)
  },
  buscaPrimeiraImagemCombinacao(chave: string): Promise<LocalImagem> {
    return Imagem.buscaPrimeiraImagem('COMBINACAO', chave)
  },

  /** For any number of records, in one statement; the result gives each one's, or the substitute. Never fails. */
  async buscaPrimeirasImagens(entidade: EntidadeImagem, chaves: readonly (string | number)[]) {
    const primeiras = new Map<string, LocalImagem>()
    try {
      const filtro = BaseDadosFiltro.create()
        .addFiltro('Entidade', FiltroCondicao.IGUAL, entidade)
        .addFiltroEm('Chave', chaves.map(String))
      const registros = await BaseDados.buscar('Imagem', filtro)
      const diretorio = await buscaDiretorio()
      for (const { chave, nomeMobile = '' } of registros) {
        if (!primeiras.has(chave)) primeiras.set(chave, montaLocal(diretorio, nomeMobile))
      }
    } catch (erro) {
      Log.error(erro)
    }
    return (chave: string | number): LocalImagem => primeiras.get(String(chave)) ?? substituta(entidade)
  },

  async buscaLogo(perfil: PerfilServidor & { isTipoDemonstracao(): boolean }, conn?: Conexao): Promise<LocalImagem> {
    if (perfil.isTipoDemonstracao()) return substituta('LOGO')
    return primeira(await busca('LOGO', chaveLogo(perfil), conn, perfil.contexto))
  },
}

async function busca(entidade: EntidadeImagem, chave: string, conn?: Conexao, contexto?: string) {
  try {
    const [diretorio, registros] = await Promise.all([
      buscaDiretorio(contexto),
      BaseDados.buscar('Imagem', { entidade, chave }, conn),
    ])
    // The carousel can't hold the same picture twice.
    const nomes = new Set(registros.map(({ nomeMobile = '' }) => nomeMobile))
    if (nomes.size) return [...nomes].map((nome) => montaLocal(diretorio, nome))
  } catch (erro) {
    Log.error(erro)
  }
  return [substituta(entidade)]
}

function buscaDiretorio(contexto?: string) {
  return aparelho.noTelefone ? Diretorio.buscaDiretorioImagem(contexto) : ''
}

function montaLocal(diretorio: string, nome: string): LocalImagem {
  const img = diretorio + (aparelho.noTelefone ? segmentoSeguro(nome) : nome)
  return { img, path: arquivos.enderecoPagina(img) }
}

function montaRegistro(entidade: string, chave: string, url: string) {
  const nome = Imagem.buscaNome(url)
  return { entidade, chave, nome, nomeMobile: aparelho.noTelefone ? `${entidade}_${chave}_${nome}` : url }
}

function substituta(entidade: EntidadeImagem): LocalImagem {
  const img = entidade === 'LOGO' ? LOGO_PADRAO : SEM_FOTO
  return { img, path: img }
}

function primeira(locais: LocalImagem[]): LocalImagem {
  return locais[0] as LocalImagem
}

function chaveLogo({ contexto = '' }: PerfilServidor): string {
  return contexto.toUpperCase()
}
