/** Files in the phone's own viewer. */
import { Falha } from '@/base/utils/Falha'
import { aparelho } from '@/plataforma/aparelho'
import { arquivos } from '@/plataforma/arquivos'

export const File = {
  /** Outside a phone it succeeds without opening anything. */
  async openPDF(arquivo: string): Promise<void> {
    if (!aparelho.noTelefone) return
    await arquivos.abrePdf(arquivo).catch((erro) => {
      throw new Falha('Não foi possível visualizar o arquivo PDF', erro)
    })
  },
}
