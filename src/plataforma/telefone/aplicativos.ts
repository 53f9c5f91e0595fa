import type { Aplicativos } from '../aplicativos'

export const aplicativosTelefone: Aplicativos = {
  async instalado(aplicativo) {
    const { AppLauncher } = await import('@capacitor/app-launcher')
    return (await AppLauncher.canOpenUrl({ url: aplicativo })).value
  },

  abre,
  abreLink: abre,

  async abrePagina(url) {
    const { DefaultWebViewOptions, InAppBrowser } = await import('@capacitor/inappbrowser')
    await InAppBrowser.openInWebView({
      url,
      options: { ...DefaultWebViewOptions, showURL: false, clearCache: true, closeButtonText: 'Fechar' },
    })
  },
}

async function abre(url: string): Promise<void> {
  const { AppLauncher } = await import('@capacitor/app-launcher')
  const { completed } = await AppLauncher.openUrl({ url })
  if (!completed) throw new Error(`${url} não abriu`)
}
