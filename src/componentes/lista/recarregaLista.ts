import { Mensagem } from '@/base/mensagem/Mensagem'
import { textoDaFalha } from '@/base/utils/Falha'

/** Runs a screen's reload and tells the user when it fails; settles when pulling down may end. */
export async function recarregaLista(refresh?: () => unknown): Promise<void> {
  try {
    await refresh?.()
  } catch (erro) {
    void Mensagem.alerta(`Não foi possível recarregar dados!${textoDaFalha(erro, '')}`)
  }
}
