import { Mensagem } from '@/base/mensagem/Mensagem'
import { mostraFalha } from '@/base/mensagem/mostraFalha'
import type { PerfilModel } from '@/dados/model/PerfilModel'
import { Login } from '@/empresa/perfil/Login'

/** Opens a profile that the user chose, unless it is switched off. */
export async function abrePerfilAtivo(perfil: PerfilModel): Promise<void> {
  if (perfil.isAtivo()) await Login.login(perfil).catch(mostraFalha)
  else {
    await Mensagem.alerta(`O perfil ${perfil.nome} selecionado está inativo!<br>Por favor, selecione outro.`)
  }
}
