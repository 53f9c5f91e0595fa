/** What the app tells about itself, the phone and the profile, and the door to the restricted area. */
import { reactive } from 'vue'
import { SuporteRemoto } from '@/base/aparelho/SuporteRemoto'
import { date } from '@/base/filtros/gerais'
import { dialogos } from '@/base/mensagem/dialogos'
import { Mensagem } from '@/base/mensagem/Mensagem'
import { navegacao } from '@/base/navegacao/navegacao'
import { Sessao } from '@/base/sessao/Sessao'
import { CONFIG } from '@/config'
import { type DadosDispositivo, Dispositivo } from '@/empresa/integracao/Dispositivo'
import { aparelho } from '@/plataforma/aparelho'
import { HomeMenuInformacoes } from './HomeMenuInformacoes'
import { confereSenhaRestrita } from './senhaRestrita'

export function HomeMenuInformacoesController() {
  const estado = reactive({
    informacao: {} as Partial<DadosDispositivo>,
    contexto: '',
    dataSincronizacao: '',
    exibirBotaoSuporte: SuporteRemoto.exibirBotaoSuporte(),
    deveEnviarLog: aparelho.plataforma !== 'ios',
  })

  return {
    estado,
    aoEntrar() {
      estado.informacao = { ...Dispositivo.buscaDados() }
      estado.contexto = Sessao.perfil?.contexto ?? ''
      estado.dataSincronizacao = formataSincronizacao(Sessao.perfil?.dataUltimaSincronizacao, 'dd/MM/yyyy')
    },
    enviaLog: HomeMenuInformacoes.enviaLog,
    suporteRemoto: () => SuporteRemoto.executaAppSuporte(),

    /** `componente` asks for the password; it closes with true once the right one was typed. */
    async areaRestrita(componente: unknown) {
      if (Sessao.perfil?.isTipoDemonstracao())
        return Mensagem.alerta('Não é possível acessar a área restrita na empresa demonstração!')
      if (!CONFIG.senhaAreaRestrita) return Mensagem.alerta('A área restrita não está habilitada neste aplicativo.')
      const certa = await dialogos.abre({ titulo: 'Atenção', componente, propriedades: { confere } })
      if (certa === true) navegacao.vai('home-menu-lateral.home-menu-informacoes-restrito-basededados')
    },
  }
}

async function confere(senha: string): Promise<boolean> {
  const certa = await confereSenhaRestrita(senha, CONFIG.senhaAreaRestrita)
  if (!certa) await Mensagem.alerta('Senha inválida!')
  return certa
}

export function formataSincronizacao(data: Date | string | undefined, formato: string): string {
  return date(data, formato) || 'Não sincronizado'
}
