/** What the login screen needs of the database; it is drawn before this code is there. */
import { Diretorio } from '@/base/arquivos/Diretorio'
import { Sessao } from '@/base/sessao/Sessao'
import type { PerfilModel } from '@/dados/model/PerfilModel'
import { Login } from '@/empresa/perfil/Login'
import { Perfil } from '@/empresa/perfil/Perfil'

export { abrePerfilAtivo } from './abrePerfilAtivo'

/** The profile to offer; its company's directories are in force from now on. */
export async function buscaPerfilOferecido(): Promise<PerfilModel | undefined> {
  const registro = await Login.buscaPerfilInicial()
  if (!registro) return
  if (!Sessao.perfil) Diretorio.defineContexto(registro.contexto ?? '')
  return Perfil.cria(registro)
}
