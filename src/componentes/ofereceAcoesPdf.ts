import { dialogos } from '@/base/mensagem/dialogos'
import { Loading } from '@/base/mensagem/Loading'
import { mostraFalha } from '@/base/mensagem/mostraFalha'
import AcoesPdf from './AcoesPdf.vue'

interface PdfOferecido {
  /** What the overlay says while the file is fetched. */
  espera: string
  /** Gives the file's location. */
  busca: () => Promise<string>
  /** Subject under which it is shared. */
  assunto: string
  /** With a list, even an empty one, it may be e-mailed too. */
  destinatarios?: (string | undefined)[]
}

/** Fetches a PDF under the overlay and lets the user view, e-mail or share it. A failure is shown here. */
export async function ofereceAcoesPdf({ espera, busca, ...propriedades }: PdfOferecido): Promise<void> {
  try {
    const arquivo = await Loading.durante(espera, busca)
    await dialogos.abre({ componente: AcoesPdf, propriedades: { arquivo, ...propriedades }, fechaFora: true })
  } catch (erro) {
    await mostraFalha(erro)
  }
}
