import type { Aplicativos } from '../aplicativos'

export const aplicativosTelefone: Aplicativos = {
  async instalado(aplicativo) {
    const { AppLauncher } = await import('@capacitor/app-launcher')
    return (await AppLauncher.canOpenUrl({ url: aplicativo })).value
  },

  async abre(aplicativo) {
    const { AppLauncher } = await import('@capacitor/app-launcher')
    const { completed } = await AppLauncher.openUrl({ url: aplicativo })
    if (!completed) throw new Error(`${aplicativo} não abriu`)
  },

  async abrePagina(url) {
    const { DefaultWebViewOptions, InAppBrowser } = await import('@capacitor/inappbrowser')
    await InAppBrowser.openInWebView({
      url,
      options: { ...DefaultWebViewOptions, showURL: false, clearCache: true, closeButtonText: 'Fechar' },
    })
  },
}
