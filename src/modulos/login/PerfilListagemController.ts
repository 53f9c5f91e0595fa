/** The profiles of this phone: open, make, change, switch off or delete one. */
import { computed, shallowReactive, shallowRef, triggerRef } from 'vue'
import { Log } from '@/modulos/log/Log'
import { Aviso } from '@/modulos/mensagem/Aviso'
import { Mensagem } from '@/modulos/mensagem/Mensagem'
import type { PerfilModel } from '@/modulos/model/PerfilModel'
import { navegacao } from '@/modulos/navegacao/navegacao'
import { abrePerfilAtivo } from './abrePerfilAtivo'
import { Perfil } from './Perfil'

export function PerfilListagemController() {
  const todosPerfis = shallowRef<PerfilModel[]>()
  const estado = shallowReactive({
    exibePerfisInativos: false,
    /** Text of the search bar. */
    pesquisa: '',
    /** The profile whose options are open. */
    perfil: undefined as PerfilModel | undefined,
  })

  const perfis = computed(() => {
    const texto = estado.pesquisa.toLowerCase()
    return todosPerfis.value?.filter(
      (perfil) => (estado.exibePerfisInativos || perfil.isAtivo()) && contem(perfil, texto),
    )
  })

  function fechaPopover() {
    estado.perfil = undefined
  }

  return {
    estado,
    /** The profiles shown; without a value until they were read. */
    get perfis() {
      return perfis.value
    },

    async aoEntrar() {
      fechaPopover()
      estado.exibePerfisInativos = false
      todosPerfis.value = await Perfil.busca().catch((erro) => {
        Log.error(erro)
        return []
      })
    },

    onChangeExibePerfisInativos() {
      estado.exibePerfisInativos = !estado.exibePerfisInativos
      fechaPopover()
    },

    login: abrePerfilAtivo,

    abrePopover(perfil: PerfilModel) {
      estado.perfil = perfil
    },
    fechaPopover,

    async changeStatusPerfil(perfil: PerfilModel) {
      const muda = () => (perfil.isAtivo() ? perfil.inativar() : perfil.ativar())
      fechaPopover()
      muda()
      try {
        await Perfil.regravar(perfil)
      } catch (erro) {
        muda()
        const texto = `Não foi possível alterar o status do perfil ${perfil.nome}.`
        Log.log(`${texto} Contexto: ${perfil.contexto} Rep. ${perfil.idRepresentante}`)
        Log.error(erro)
        await Mensagem.alerta(texto)
      }
      triggerRef(todosPerfis)
    },

    async apagaPerfil(perfil: PerfilModel) {
      const confirmou = await Mensagem.confirmacao('Deseja excluir o perfil?')
      fechaPopover()
      if (!confirmou) return
      try {
        await Perfil.excluir(perfil)
      } catch (erro) {
        Log.error(erro)
        return Mensagem.alerta(`Não foi possível excluir o perfil ${perfil.nome}.`)
      }
      todosPerfis.value = todosPerfis.value?.filter((outro) => outro !== perfil)
      await Aviso.exibe('Perfil excluído com sucesso!')
    },

    editaPerfil({ idPerfil }: PerfilModel) {
      fechaPopover()
      navegacao.vai('home-menu-lateral.login-perfil-detalhe', { idPerfil })
    },

    novoPerfil: () => navegacao.vai('home-menu-lateral.login-perfil-detalhe'),
  }
}

/** The password is no text to search in. */
function contem({ nome = '', usuario = '', contexto = '' }: PerfilModel, texto: string): boolean {
  return [nome, usuario, contexto].some((campo) => campo.toLowerCase().includes(texto))
}
