import { Mensagem } from '@/modulos/mensagem/Mensagem'
import type { PerfilModel } from '@/modulos/model/PerfilModel'
import { Login } from './Login'
import { mostraFalha } from './mostraFalha'

/** Opens a profile that the user chose, unless it is switched off. */
export async function abrePerfilAtivo(perfil: PerfilModel): Promise<void> {
  if (perfil.isAtivo()) await Login.login(perfil).catch(mostraFalha)
  else {
    await Mensagem.alerta(`O perfil ${perfil.nome} selecionado está inativo!<br>Por favor, selecione outro.`)
  }
}
