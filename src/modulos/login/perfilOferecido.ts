/** What the login screen needs of the database; it is drawn before this code is there. */
import { Diretorio } from '@/modulos/arquivos/Diretorio'
import type { PerfilModel } from '@/modulos/model/PerfilModel'
import { Sessao } from '@/modulos/sessao/Sessao'
import { Login } from './Login'
import { Perfil } from './Perfil'

export { abrePerfilAtivo } from './abrePerfilAtivo'

/** The profile to offer; its company's directories are in force from now on. */
export async function buscaPerfilOferecido(): Promise<PerfilModel | undefined> {
  const registro = await Login.buscaPerfilInicial()
  if (!registro) return
  if (!Sessao.perfil) Diretorio.defineContexto(registro.contexto ?? '')
  return Perfil.cria(registro)
}
