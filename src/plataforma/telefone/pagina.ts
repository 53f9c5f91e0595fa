import type { Pagina } from '../pagina'

export const paginaTelefone: Partial<Pagina> = {
  async fotografa() {
    const { Screenshot } = await import('@capawesome/capacitor-screenshot')
    const { uri } = await Screenshot.take()
    return uri.startsWith('file://') ? decodeURI(uri) : `file://${uri}`
  },
}
