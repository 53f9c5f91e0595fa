/** Lists, moves and renames the app's files, removes the old ones, and takes file names apart. */
import { arquivos, type RegistroArquivo } from '@/plataforma/arquivos'

export const Arquivo = {
  /** In ascending order of name. */
  async listDir(path: string): Promise<RegistroArquivo[]> {
    const registros = await arquivos.lista(path)
    return registros.sort((a, b) => (a.name < b.name ? -1 : a.name > b.name ? 1 : 0))
  },

  /** Gives the name of the file at its destination. */
  async move(origem: string, destino: string): Promise<string> {
    await arquivos.move(origem, destino)
    return separa(destino).nome
  },

  /** Goes through another name: a storage that ignores case would take "a.JPG" and "a.jpg" for the same file. */
  async rename(origem: string, destino: string): Promise<void> {
    const { diretorio, nome } = separa(origem)
    const [inicio, extensao] = nome.split('.')
    const passagem = `${diretorio}${inicio}_old${extensao === undefined ? '' : `.${extensao}`}`
    await arquivos.move(origem, passagem)
    try {
      await arquivos.move(passagem, diretorio + destino)
    } catch (erro) {
      await arquivos.move(passagem, origem).catch(() => {})
      throw erro
    }
  },

  extraiNomeArquivo(nomeArquivo: string): string {
    return nomeArquivo.replace(/\.[^.]*$/, '')
  },

  /** With its dot; empty when the name has none. */
  extraiExtensaoArquivo(nomeArquivo: string): string {
    return /\.[^.]*$/.exec(nomeArquivo)?.[0] ?? ''
  },

  /** Of the files that qualify keeps the newest by name; all of them when no quantity is set. Never fails. */
  async apagaAntigos(
    diretorio: Promise<string>,
    quantidade: number | undefined,
    pertence: (nome: string) => boolean,
  ): Promise<void> {
    if (!quantidade) return
    try {
      const registros = (await Arquivo.listDir(await diretorio)).filter(({ name }) => pertence(name))
      const antigos = registros.reverse().slice(quantidade)
      await Promise.allSettled(antigos.map(({ file }) => arquivos.remove(file)))
    } catch (erro) {
      console.error(erro)
    }
  },
}

function separa(local: string): { diretorio: string; nome: string } {
  const [, diretorio = '', nome = ''] = /^(.*\/)?([^/]*)\/*$/.exec(local) ?? []
  return { diretorio, nome }
}
