/** Pictures of the screen: kept beside the log, so that they travel with its e-mail. */
import { Arquivo } from '@/base/arquivos/Arquivo'
import { Diretorio } from '@/base/arquivos/Diretorio'
import { Data } from '@/base/utils/Data'
import { aparelho } from '@/plataforma/aparelho'
import type { RegistroArquivo } from '@/plataforma/arquivos'
import { pagina } from '@/plataforma/pagina'

const PREFIXO = 'Screenshot_'
const isScreenshot = (nome: string) => nome.startsWith(PREFIXO)

export const Screenshot = {
  /** Gives the picture's file; outside a phone none is taken. */
  async captura(): Promise<string | undefined> {
    if (!aparelho.noTelefone) return undefined
    const diretorio = Diretorio.buscaDiretorioLog()
    const nome = PREFIXO + Data.carimbo()
    const foto = await pagina.fotografa()
    const destino = `${await diretorio}${nome}${Arquivo.extraiExtensaoArquivo(foto)}`
    await Arquivo.move(foto, destino)
    return destino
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
