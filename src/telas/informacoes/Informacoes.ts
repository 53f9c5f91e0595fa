import { dialogos } from '@/base/mensagem/dialogos'
import { Sessao } from '@/base/sessao/Sessao'

/** The short summary of profile and app; without a logged profile nothing opens. */
export const Informacoes = {
  async exibeModalInformacoes(): Promise<void> {
    if (!Sessao.perfil) return
    const { default: componente } = await import('./informacoes-modal.vue')
    await dialogos.abre({ titulo: 'Informações', componente, fechaFora: true, forma: 'folha' })
  },
}
