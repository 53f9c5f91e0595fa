/** The representative's own data: the user name, and a new password for server and phone. */
import { reactive } from 'vue'
import { Network } from '@/modulos/aparelho/Network'
import { BaseDados } from '@/modulos/db/BaseDados'
import { ConexaoGenerica } from '@/modulos/db/ConexaoConfiguracaoMobile'
import { ModelFactory } from '@/modulos/db/ModelFactory'
import { paraBase64Latin1 } from '@/modulos/integracao/credencial'
import { WebServiceBelvani } from '@/modulos/integracao/WebServiceBelvani'
import { Log } from '@/modulos/log/Log'
import { Login } from '@/modulos/login/Login'
import { Mensagem } from '@/modulos/mensagem/Mensagem'
import type { PerfilModel } from '@/modulos/model/PerfilModel'
import { navegacao } from '@/modulos/navegacao/navegacao'
import { Sessao } from '@/modulos/sessao/Sessao'

const vazio = () => ({ usuario: '', senhaAtual: '', senhaNova: '', senhaNovaConfirmacao: '' })
const vaiInicio = () => navegacao.vai('home-menu-lateral.home-menu-botoes')

export function HomeMenuMeusDadosController() {
  const estado = reactive(vazio())

  return {
    estado,
    aoEntrar() {
      Object.assign(estado, vazio(), { usuario: Sessao.perfil?.usuario ?? '' })
    },

    async salvaMeusDados() {
      const perfil = Sessao.perfil
      if (!perfil) return
      if (perfil.isTipoDemonstracao())
        return Mensagem.alerta('Não é possível atualizar meus dados na empresa demonstração!')
      if (!(await Mensagem.confirmacao('Deseja salvar meus dados?'))) return
      const recusa = valida(estado, perfil.senha)
      if (recusa) {
        await Mensagem.alerta(recusa)
        if (recusa === SEM_ALTERACAO) vaiInicio()
        return
      }
      const senhaNova = estado.senhaNova
      try {
        await WebServiceBelvani.alteraMeusDados(perfil, { senhaNova: paraBase64Latin1(senhaNova) })
      } catch (erro) {
        Log.error(erro)
        return Mensagem.alerta('Erro ao atualizar senha do perfil!')
      }
      await guardaSenha(senhaNova)
      vaiInicio()
    },
  }
}

const SEM_ALTERACAO = 'Nenhuma alteração será efetuada!'

/** The first thing that is wrong, in the order in which the user is told. */
function valida(dados: ReturnType<typeof vazio>, senha: string | undefined): string | undefined {
  const { senhaAtual, senhaNova, senhaNovaConfirmacao } = dados
  if (!Network.isOnline()) return 'É necessário estar Online para alterar os meus dados!'
  if (!senhaAtual && !senhaNova && !senhaNovaConfirmacao) return SEM_ALTERACAO
  if (!senhaAtual) return 'A senha atual deve ser informada!'
  if (senhaAtual !== senha) return 'A senha atual informada não esta correta!'
  if (!senhaNova || senhaNova !== senhaNovaConfirmacao) return 'As senhas informadas não conferem!'
  if (senhaNova.length < 5) return 'A nova senha deve conter pelo menos 5 caracteres!'
  if (!cabeEmLatin1(senhaNova)) return 'A senha contém caracteres que o servidor não aceita!'
}

const cabeEmLatin1 = (texto: string) => [...texto].every((letra) => letra.charCodeAt(0) < 256 && letra.length === 1)

/** The server has the new password already, so it is used from now on even if the phone can't store it. */
async function guardaSenha(senha: string) {
  const atual = Sessao.perfil
  if (!atual) return
  const conexao = BaseDados.criaConexao(ConexaoGenerica)
  const perfil = ModelFactory.create<PerfilModel>('Perfil', { ...atual, senha }, conexao)
  try {
    await perfil.regravar(conexao)
  } catch (erro) {
    Log.error(erro)
    await Mensagem.alerta(
      'A senha foi alterada no servidor, mas não foi possível gravá-la neste aparelho. Ela vale até o aplicativo ser fechado; depois altere o perfil e informe a nova senha.',
    )
  }
  Login.setPerfil(perfil)
}
