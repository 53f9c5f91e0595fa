/** Pictures of the screen: kept beside the log, so that they travel with its e-mail, and shared at once. */
import { Arquivo } from '@/modulos/arquivos/Arquivo'
import { Diretorio } from '@/modulos/arquivos/Diretorio'
import { Data } from '@/modulos/utils/Data'
import { aparelho } from '@/plataforma/aparelho'
import type { RegistroArquivo } from '@/plataforma/arquivos'
import { pagina } from '@/plataforma/pagina'
import { Compartilhamento } from './Compartilhamento'

const PREFIXO = 'Screenshot_'
const isScreenshot = (nome: string) => nome.startsWith(PREFIXO)

export const Screenshot = {
  async captura(): Promise<void> {
    if (!aparelho.noTelefone) return
    const diretorio = Diretorio.buscaDiretorioLog()
    const nome = PREFIXO + Data.carimbo()
    const foto = await pagina.fotografa()
    const destino = `${await diretorio}${nome}${Arquivo.extraiExtensaoArquivo(foto)}`
    await Arquivo.move(foto, destino)
    await Compartilhamento.Todos(null, 'Screenshot', destino)
  },

  async getScreenshot(): Promise<RegistroArquivo[]> {
    const registros = await Arquivo.listDir(await Diretorio.buscaDiretorioLog())
    return registros.filter(({ name }) => isScreenshot(name))
  },

  /** Removes the older ones at once. */
  setQuantidadeHistoricoScreenshot(quantidade: number): void {
    if (aparelho.noTelefone) void Arquivo.apagaAntigos(Diretorio.buscaDiretorioLog(), quantidade, isScreenshot)
  },
}
