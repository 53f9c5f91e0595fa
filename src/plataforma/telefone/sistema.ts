import { App } from '@capacitor/app'
import { SystemBars, SystemBarsStyle, SystemBarType } from '@capacitor/core'
import type { Sistema } from '../sistema'

let pedidosAceso = 0

export const sistemaTelefone: Partial<Sistema> = {
  fecha: () => void App.exitApp(),
  clareiaBarraStatus: () => void SystemBars.setStyle({ style: SystemBarsStyle.Dark, bar: SystemBarType.StatusBar }),
  async travaRetrato() {
    const { ScreenOrientation } = await import('@capacitor/screen-orientation')
    await ScreenOrientation.lock({ orientation: 'portrait' })
  },
  mantemAceso() {
    if (++pedidosAceso === 1) void defineAceso(true)
    let mantido = true
    return () => {
      if (mantido && --pedidosAceso === 0) void defineAceso(false)
      mantido = false
    }
  },
}

async function defineAceso(aceso: boolean): Promise<void> {
  const { KeepAwake } = await import('@capacitor-community/keep-awake')
  await (aceso ? KeepAwake.keepAwake() : KeepAwake.allowSleep())
}
