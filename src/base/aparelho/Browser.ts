/** Web pages in the in-app browser. */
import { Log } from '@/base/log/Log'
import { Mensagem } from '@/base/mensagem/Mensagem'
import { aplicativos } from '@/plataforma/aplicativos'

export const Browser = {
  open(url: string): void {
    // Help, store and look-up pages are settings of the build, which may leave them out.
    if (!url) return void Mensagem.alerta('Esta página não está configurada neste aplicativo.')
    aplicativos
      .abrePagina(url)
      .catch((erro) => Log.error({ mensagem: `Falha ao abrir ${url} no navegador interno`, erro }))
  },
}
