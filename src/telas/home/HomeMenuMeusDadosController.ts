/** The representative's own data: the user name, and a new password for server and phone. */

import { reactive } from 'vue'
import { Network } from '@/base/aparelho/Network'
import { Log } from '@/base/log/Log'
import { Loading } from '@/base/mensagem/Loading'
import { Mensagem } from '@/base/mensagem/Mensagem'
import { type PerfilLogado, Sessao } from '@/base/sessao/Sessao'
import { vaiInicio } from '@/componentes/TabelaEstados'
import {
  cabeEmLatin1,
  isSenhaPerdida,
  mensagemForaDeLatin1,
  paraBase64Latin1,
  SENHA_PERDIDA,
} from '@/empresa/integracao/credencial'
import type { FalhaServidor } from '@/empresa/integracao/respostas'
import { WebServiceBelvani } from '@/empresa/integracao/WebServiceBelvani'
import { Login } from '@/empresa/perfil/Login'
import { Perfil } from '@/empresa/perfil/Perfil'

const vazio = () => ({ usuario: '', senhaAtual: '', senhaNova: '', senhaNovaConfirmacao: '' })

export function HomeMenuMeusDadosController() {
  const estado = reactive(vazio())

  return {
    estado,
    aoEntrar() {
      Object.assign(estado, vazio(), { usuario: Sessao.perfil?.usuario ?? '' })
    },
    /** Typed passwords are not kept beyond the screen. */
    aoSair() {
      Object.assign(estado, vazio())
    },

    async salvaMeusDados() {
      const perfil = Sessao.perfil
      if (!perfil) return
      if (perfil.isTipoDemonstracao())
        return Mensagem.alerta('Não é possível atualizar meus dados na empresa demonstração!')
      if (!(await Mensagem.confirmacao('Deseja salvar meus dados?'))) return

      const { senhaNova } = estado
      const recusa = valida(estado, perfil.senha)
      if (recusa) {
        await Mensagem.alerta(recusa)
        if (recusa === SEM_ALTERACAO) vaiInicio()
        return
      }
      // Nobody leaves the screen, or the profile, before the server has answered.
      const falha = await Loading.durante('Alterando a senha...', () => alteraSenha(perfil, senhaNova))
      if (falha) await Mensagem.alerta(falha)
      if (falha !== SENHA_NAO_ALTERADA) vaiInicio()
    },
  }
}

const SEM_ALTERACAO = 'Nenhuma alteração será efetuada!'
const SENHA_NAO_ALTERADA = 'Erro ao atualizar senha do perfil!'
const SENHA_NAO_GRAVADA =
  'A senha foi alterada no servidor, mas não foi possível gravá-la neste aparelho. Ela vale até o aplicativo ser fechado; depois altere o perfil e informe a nova senha.'

/** The first thing that is wrong, in the order in which the user is told. */
function valida(dados: ReturnType<typeof vazio>, senha: string | undefined): string | undefined {
  const { senhaAtual, senhaNova, senhaNovaConfirmacao } = dados
  if (!Network.isOnline()) return 'É necessário estar Online para alterar os meus dados!'
  if (!senhaAtual && !senhaNova && !senhaNovaConfirmacao) return SEM_ALTERACAO
  if (!senhaAtual) return 'A senha atual deve ser informada!'
  if (isSenhaPerdida(senha)) return SENHA_PERDIDA
  if (senhaAtual !== senha) return 'A senha atual informada não esta correta!'
  if (!senhaNova || senhaNova !== senhaNovaConfirmacao) return 'As senhas informadas não conferem!'
  if (senhaNova.length < 5) return 'A nova senha deve conter pelo menos 5 caracteres!'
  // The profile form takes no longer one.
  if (senhaNova.length > 30) return 'A nova senha deve conter no máximo 30 caracteres!'
  if (!cabeEmLatin1(senhaNova)) return mensagemForaDeLatin1('A nova senha')
}

/** Gives the text for the user when something failed. */
async function alteraSenha(perfil: PerfilLogado, senha: string): Promise<string | undefined> {
  try {
    await WebServiceBelvani.alteraMeusDados(perfil, { senhaNova: paraBase64Latin1(senha) })
  } catch (erro) {
    Log.error(erro)
    if (!(await isSenhaAceita({ ...perfil, senha }, erro as FalhaServidor))) return SENHA_NAO_ALTERADA
  }
  // The server asks for the new password from now on, whether this phone can store it or not.
  const alterado = Login.setPerfil({ ...perfil, senha })
  try {
    await Perfil.regravar(alterado)
  } catch (erro) {
    Log.error(erro)
    return SENHA_NAO_GRAVADA
  }
}

/**
 * The server may have taken the password and only its answer got lost, now or at an earlier try. The old one would then
 * open nothing any more.
 */
async function isSenhaAceita(perfil: object, { status }: FalhaServidor): Promise<boolean> {
  // -1: no answer came. 401: the old password was refused.
  if (status !== -1 && status !== 401) return false
  return WebServiceBelvani.login(perfil).then(
    () => true,
    () => false,
  )
}
