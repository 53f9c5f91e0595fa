import { Network } from '@/modulos/aparelho/Network'
import { Imagem } from '@/modulos/arquivos/Imagem'
import { Loading } from '@/modulos/mensagem/Loading'
import type { PerfilLogado } from '@/modulos/sessao/Sessao'

/** Fetches the logo of a profile's company: when the profile is saved, and at each synchronisation. */
export async function processaLogo(perfil: PerfilLogado): Promise<void> {
  if (!Network.isOnline() || perfil.isTipoDemonstracao()) return
  Loading.exibeLoading('Sincronizando...<br/><br/> Logotipo do Perfil')
  try {
    await Imagem.importaLogo(perfil)
  } finally {
    Loading.apagaLoading()
  }
}
