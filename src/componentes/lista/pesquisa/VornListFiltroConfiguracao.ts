import { Sessao } from '@/base/sessao/Sessao'
import { guarda, leGuardado } from '@/base/utils/registroGuardado'

/** The search field that the user chose on a screen, kept on the device for each profile. */
export const VornListFiltroConfiguracao = {
  getKey(name: string): string {
    const { idPerfil, contexto } = Sessao.perfil ?? {}
    return `${idPerfil}_${contexto}_ListFiltro_${name}`
  },

  /** An empty list until the user chooses. */
  get(name: string): { nome?: string } {
    const chave = VornListFiltroConfiguracao.getKey(name)
    const guardado = leGuardado<{ nome?: string }>(chave)
    if (!guardado) guarda(chave, [])
    return guardado ?? {}
  },

  put(name: string, value: { nome: string }): void {
    guarda(VornListFiltroConfiguracao.getKey(name), value)
  },
}
