/** Web pages in the in-app browser. */
import { Log } from '@/modulos/log/Log'
import { aplicativos } from '@/plataforma/aplicativos'

export const Browser = {
  open(url: string): void {
    aplicativos
      .abrePagina(url)
      .catch((erro) => Log.error({ mensagem: `Falha ao abrir ${url} no navegador interno`, erro }))
  },
}
