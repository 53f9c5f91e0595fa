import { Arquivo } from '@/base/arquivos/Arquivo'
import { Diretorio } from '@/base/arquivos/Diretorio'

/** Image files get their extension in lower case, as their rows in table `Imagem` do. */
export const ControleVersaoMobile34 = {
  async revisao(): Promise<void> {
    const imagens = await Arquivo.listDir(await Diretorio.buscaDiretorioImagem())
    // One after another: thousands at once choke a phone's storage.
    for (const { file, name } of imagens) {
      const novo = ControleVersaoMobile34.converteExtensaoMinusculo(name)
      if (novo !== name) await Arquivo.rename(file, novo)
    }
  },

  /** All from the first dot on; a name without one is changed whole. Only A to Z, like SQLite's LOWER. */
  converteExtensaoMinusculo(nome: string): string {
    const ponto = Math.max(nome.indexOf('.'), 0)
    return nome.slice(0, ponto) + nome.slice(ponto).replace(/[A-Z]+/g, (letras) => letras.toLowerCase())
  },

  /** The same name in SQL. */
  sqlExtensaoMinuscula(coluna: string): string {
    const ponto = `MAX(INSTR(${coluna}, '.'), 1)`
    return `SUBSTR(${coluna}, 1, ${ponto} - 1) || LOWER(SUBSTR(${coluna}, ${ponto}))`
  },
}
