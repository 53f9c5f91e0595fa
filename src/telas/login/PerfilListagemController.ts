/** The profiles of this phone: open, make, change, switch off or delete one. */
import { shallowReactive } from 'vue'
import { Log } from '@/base/log/Log'
import { Aviso } from '@/base/mensagem/Aviso'
import { Mensagem } from '@/base/mensagem/Mensagem'
import { navegacao } from '@/base/navegacao/navegacao'
import { criaLista } from '@/componentes/lista/Lista'
import type { PerfilModel } from '@/dados/model/PerfilModel'
import { Perfil } from '@/empresa/perfil/Perfil'
import { abrePerfilAtivo } from './abrePerfilAtivo'

/** The search looks at every value of a row, so a row holds the three texts that may be found, and no password. */
export interface LinhaPerfil {
  nome?: string
  usuario?: string
  contexto?: string
  perfil(): PerfilModel
}

export function PerfilListagemController() {
  let todosPerfis: PerfilModel[] = []
  const estado = shallowReactive({ exibePerfisInativos: false })
  const lista = criaLista<LinhaPerfil>({
    entidade: 'Perfil',
    async busca() {
      todosPerfis = await Perfil.busca()
      return perfis()
    },
  })

  function perfis(): LinhaPerfil[] {
    const exibidos = todosPerfis.filter((perfil) => estado.exibePerfisInativos || perfil.isAtivo())
    return exibidos.map((perfil) => {
      const { nome, usuario, contexto } = perfil
      return { nome, usuario, contexto, perfil: () => perfil }
    })
  }

  function atualizaPerfis() {
    lista.linhas = perfis()
  }

  return {
    estado,
    lista,

    aoEntrar() {
      estado.exibePerfisInativos = false
    },

    onChangeExibePerfisInativos() {
      estado.exibePerfisInativos = !estado.exibePerfisInativos
      atualizaPerfis()
    },

    login: abrePerfilAtivo,

    async changeStatusPerfil(perfil: PerfilModel) {
      const muda = () => (perfil.isAtivo() ? perfil.inativar() : perfil.ativar())
      muda()
      try {
        await Perfil.regravar(perfil)
      } catch (erro) {
        muda()
        const texto = `Não foi possível alterar o status do perfil ${perfil.nome}.`
        Log.log(`${texto} Contexto: ${perfil.contexto} Rep. ${perfil.idRepresentante}`)
        Log.error(erro)
        return Mensagem.alerta(texto)
      }
      atualizaPerfis()
    },

    async apagaPerfil(perfil: PerfilModel) {
      if (!(await Mensagem.confirmacao('Deseja excluir o perfil?'))) return
      try {
        await Perfil.excluir(perfil)
      } catch (erro) {
        Log.error(erro)
        return Mensagem.alerta(`Não foi possível excluir o perfil ${perfil.nome}.`)
      }
      todosPerfis = todosPerfis.filter((outro) => outro !== perfil)
      atualizaPerfis()
      await Aviso.exibe('Perfil excluído com sucesso!')
    },

    editaPerfil: ({ idPerfil }: PerfilModel) => navegacao.vai('home-menu-lateral.login-perfil-detalhe', { idPerfil }),
    novoPerfil: () => navegacao.vai('home-menu-lateral.login-perfil-detalhe'),
  }
}
