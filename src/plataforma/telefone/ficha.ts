import { App } from '@capacitor/app'
import { version as versaoPonte } from '@capacitor/core/package.json'
import type { Ficha } from '../ficha'
import { nativo } from './nativo'

export const fichaTelefone: Partial<Ficha> = {
  async aparelho() {
    const { Device } = await import('@capacitor/device')
    const [{ model, osVersion }, { identifier }] = await Promise.all([Device.getInfo(), Device.getId()])
    return { modelo: model, versaoSistema: osVersion, identificador: identifier, versaoPonte }
  },
  versaoAplicativo: async () => (await App.getInfo()).version,
  chip: () => nativo.chip(),
}
