/** The preferences that belong to this phone, whatever profile is open. */
import { reactive } from 'vue'
import { Mensagem } from '@/base/mensagem/Mensagem'
import { navegacao } from '@/base/navegacao/navegacao'
import { ConfiguracoesPerfil } from '@/empresa/configuracoes/ConfiguracoesPerfil'

export function HomeMenuConfiguracoesPerfilController() {
  // The form object itself is made reactive, so what `carregar` changes through it reaches the
  // screen.
  const formulario = reactive(ConfiguracoesPerfil.create())

  return {
    formulario,
    aoEntrar: () => formulario.carregar(),

    // Writing is waited for before the notice and the fresh home screen, so a failed `gravar`
    // shows neither. A refusal writes nothing, reads the stored preferences again and stays on
    // this screen.
    async gravaConfiguracoes() {
      if (await Mensagem.confirmacao('Deseja gravar as configurações do perfil?')) {
        await formulario.gravar()
        await Mensagem.alerta('Para que as configurações tenham efeito, é necessário reiniciar seu aplicativo.')
        navegacao.vai('home-menu-lateral.home-menu-botoes', {}, { recarrega: true })
      } else {
        await ConfiguracoesPerfil.carregar()
        await Mensagem.alerta('As configurações não foram gravadas!')
      }
    },
  }
}
