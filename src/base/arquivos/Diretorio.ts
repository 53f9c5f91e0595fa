/**
 * The directories of the app's files, one set for each company context.
 *
 * Every operation works for the context in force when it is called, or for the one that it is given.
 */
import { arquivos } from '@/plataforma/arquivos'
import { segmentoSeguro } from './segmentoSeguro'

type Subdiretorio = 'img' | 'log' | 'pdf'

let contextoAtual = ''
const conhecidos = new Map<string, Promise<string>>()

export const Diretorio = {
  defineContexto(contexto: string): void {
    contextoAtual = contexto
  },

  /** Before any context is defined, the directory above them all. */
  buscaDiretorioPerfil(contexto = contextoAtual): string {
    return contexto ? `${arquivos.raiz()}${segmentoSeguro(contexto)}/` : arquivos.raiz()
  },

  montaDiretorioImagem(contexto?: string): string {
    return `${Diretorio.buscaDiretorioPerfil(contexto)}img/`
  },

  buscaDiretorioImagem(contexto?: string): Promise<string> {
    return buscaDiretorio('img', contexto)
  },

  buscaDiretorioLog(contexto?: string): Promise<string> {
    return buscaDiretorio('log', contexto)
  },

  buscaDiretorioPdf(contexto?: string): Promise<string> {
    return buscaDiretorio('pdf', contexto)
  },
}

/** Made when missing, remembered once it is there. It never fails: a missing directory fails whoever writes to it. */
function buscaDiretorio(subdiretorio: Subdiretorio, contexto?: string): Promise<string> {
  const local = `${Diretorio.buscaDiretorioPerfil(contexto)}${subdiretorio}/`
  let busca = conhecidos.get(local)
  if (!busca) {
    busca = arquivos.criaDiretorio(local).then(
      () => local,
      () => {
        conhecidos.delete(local)
        return local
      },
    )
    conhecidos.set(local, busca)
  }
  return busca
}
