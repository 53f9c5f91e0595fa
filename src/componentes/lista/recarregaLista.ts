import { Mensagem } from '@/base/mensagem/Mensagem'

/** Runs a screen's reload and tells the user when it fails; settles when pulling down may end. */
export async function recarregaLista(refresh?: () => unknown): Promise<void> {
  try {
    await refresh?.()
  } catch (erro) {
    const texto = typeof erro === 'string' ? erro : (erro as { mensagem?: string } | undefined)?.mensagem
    void Mensagem.alerta(`Não foi possível recarregar dados!${texto ?? ''}`)
  }
}
