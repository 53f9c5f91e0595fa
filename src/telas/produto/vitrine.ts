import { Log } from '@/base/log/Log'
import { type Estados, navegacao } from '@/base/navegacao/navegacao'
import { textoVisivel } from '@/base/utils/textoSimples'
import { Compartilhamento } from '@/empresa/Compartilhamento'
import type { LinhaProcessada } from '@/empresa/configurador/GridProcessadorExpressao'
import type { LocalImagem } from '@/empresa/imagem/Imagem'

type EstadoDetalhe = 'home-menu-lateral.produto-detalhe' | 'home-menu-lateral.produto-combinacao-detalhe'

/** A list row with its first picture, once it was read. */
export interface LinhaVitrine extends LinhaProcessada {
  /** For the page. */
  primeiraImagem?: string
  /** For sharing. */
  primeiraImagemShare?: string
}

/** What a customer gets to see of a row, on the screen or on his own phone: its texts and its pictures. */
export function criaVitrine<T extends LinhaVitrine>(
  assunto: string,
  /** The record whose pictures they are. */
  chave: (linha: T) => string,
  buscaImagens: (chave: string) => Promise<LocalImagem[]>,
) {
  const lidas = new Map<string, LocalImagem[]>()

  async function busca(linha: T): Promise<LocalImagem[]> {
    const imagens = await buscaImagens(chave(linha))
    lidas.set(chave(linha), imagens)
    return imagens
  }

  function mostra(linha: T, [primeira]: LocalImagem[]): void {
    linha.primeiraImagem = primeira?.path
    linha.primeiraImagemShare = primeira?.img
  }

  return {
    /** At once where the record was seen before: a list that is read again doesn't flicker. */
    async carregaImagem(linha: T): Promise<void> {
      mostra(linha, lidas.get(chave(linha)) ?? (await busca(linha)))
    },

    /** Nobody waits for it: whom the text goes to is chosen outside the app. */
    compartilha(linha: T): void {
      Compartilhamento.Todos(montaTexto(linha), assunto, linha.primeiraImagemShare).catch(Log.error)
    },

    async galeria(linha: T) {
      return { assunto, texto: montaTexto(linha), imagens: await busca(linha) }
    },

    /** The detail screen gets all pictures with it, where pictures are shown. */
    async abreDetalhe<N extends EstadoDetalhe>(
      linha: T,
      estado: N,
      chaves: Estados[N],
      exibeImagemProduto: boolean,
    ): Promise<void> {
      const permaneceu = navegacao.vigiaPermanencia()
      const imagens = exibeImagemProduto ? (await busca(linha)).map(({ path }) => path) : undefined
      // The user may have tapped twice, or gone elsewhere.
      if (permaneceu()) navegacao.vai<EstadoDetalhe>(estado, { ...chaves, exibeImagemProduto, imagens })
    },
  }
}

/** The row's texts, each followed by a blank. */
function montaTexto(linha: LinhaVitrine): string {
  let texto = ''
  for (let numero = 1; numero <= (linha.expressao_numero ?? 0); numero++) {
    const valor = linha[`expressao_${numero}`] ?? ''
    if (valor !== '' && valor !== 'null') texto += `${textoVisivel(String(valor))} `
  }
  return texto
}
