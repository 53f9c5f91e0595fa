/** Fetches a PDF that the company's server produces and keeps it in the profile's directory. */
import { Network } from '@/base/aparelho/Network'
import { Arquivo } from '@/base/arquivos/Arquivo'
import { Diretorio } from '@/base/arquivos/Diretorio'
import { Download, exigePdf, INICIO_PDF } from '@/base/arquivos/Download'
import { segmentoSeguro } from '@/base/arquivos/segmentoSeguro'
import { Data } from '@/base/utils/Data'
import { Falha, SemInternet } from '@/base/utils/Falha'
import { Texto } from '@/base/utils/Texto'
import { aparelho } from '@/plataforma/aparelho'
import { arquivos } from '@/plataforma/arquivos'
import { paraBase64Latin1 } from './integracao/credencial'
import { getUrlAcessoBelvani, type PerfilServidor } from './integracao/enderecos'
import { WebServiceBelvani } from './integracao/WebServiceBelvani'

/** Both operations give the file's location. Outside a phone nothing is kept. */
export const PdfServidor = {
  /** From a page of the web order-entry system, as "PDF_<nome>_<stamp>.pdf". */
  async download(
    perfil: PerfilServidor,
    caminho: string,
    nome: string,
    cabecalhos?: Record<string, string>,
  ): Promise<string> {
    if (!Network.isOnline()) throw new SemInternet()
    const headers = { token: paraBase64Latin1(perfil.contexto), ...cabecalhos }
    return Download.pdf(getUrlAcessoBelvani(perfil, caminho), nome, { headers })
  },

  /** Has the web service render an order that is still on the phone. A desktop browser gets it as a download. */
  async preview(perfil: PerfilServidor, caminho: string, corpo: { idPedido?: number }): Promise<string> {
    if (!Network.isOnline()) throw new SemInternet()
    const { data, cabecalhos } = await WebServiceBelvani.post(perfil, caminho, corpo)
    const inicio = cabecalhos.recurso ? Arquivo.extraiNomeArquivo(cabecalhos.recurso) : `PDF_preview_${corpo.idPedido}`
    const nome = segmentoSeguro(`${inicio}_${Data.carimbo()}.pdf`)
    const conteudo = decodifica(data)
    exigePdf(new Uint8Array(await conteudo.slice(0, INICIO_PDF).arrayBuffer()))
    try {
      if (!aparelho.noTelefone) {
        arquivos.entrega(nome, conteudo)
        return nome
      }
      const local = (await Diretorio.buscaDiretorioPdf()) + nome
      await arquivos.escreve(local, conteudo)
      return local
    } catch (erro) {
      throw new Falha('Não foi possível gravar o arquivo PDF.', erro)
    }
  },
}

/** Empty for an answer that is no Base64, such as a page. */
function decodifica(base64: string): Blob {
  try {
    return Texto.base64paraBlob(base64, 'application/pdf')
  } catch {
    return new Blob()
  }
}
