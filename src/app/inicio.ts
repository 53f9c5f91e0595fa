/** The start-up sequence. The login screen shows at once; the database is brought up to date behind it. */
import { ConfiguracoesPerfil } from '@/modulos/configuracoes/ConfiguracoesPerfil'
import { ConfiguradorCarregador } from '@/modulos/configurador/ConfiguradorCarregador'
import { ConexaoConfiguracaoMobile } from '@/modulos/db/ConexaoConfiguracaoMobile'
import { Dispositivo } from '@/modulos/dispositivo/Dispositivo'
import { Log } from '@/modulos/log/Log'
import { Login } from '@/modulos/login/Login'
import { navegacao } from '@/modulos/navegacao/navegacao'
import { AppCarregado } from '@/modulos/sessao/AppCarregado'
import { sistema } from '@/plataforma/sistema'
import { teclado } from '@/plataforma/teclado'
import { estados } from './estados'
import { respondeVoltar } from './voltar'

/** Below this many pixels on either side the screen stays upright; tablets turn freely. */
const LADO_MINIMO = 400

export async function inicia(): Promise<void> {
  const telefone = telefoneEmUso()
  if (telefone) {
    const { instalaTelefone } = await import('@/plataforma/telefone')
    await instalaTelefone(telefone)
    sistema.clareiaBarraStatus()
    const { largura, altura } = sistema.tamanhoTela()
    if (Math.min(largura, altura) < LADO_MINIMO) sistema.travaRetrato()
  }
  navegacao.registra(estados)
  sistema.aoVoltar(respondeVoltar)
  teclado.acompanha((aberto) => document.body.classList.toggle('keyboard-open', aberto))

  ConexaoConfiguracaoMobile.setConexaoGenerica()
  if (!Login.isPossuiUsuarioLogado()) Login.logout()
  Dispositivo.carregaDados().catch(Log.error)
  await preparaBase()
  ConfiguracoesPerfil.aplicaConfiguracoes().catch(Log.error)
}

/** Whatever becomes of the database, the login screen gets its turn. */
async function preparaBase(): Promise<void> {
  try {
    const { ControleVersaoMobile } = await import('@/modulos/db/versao/ControleVersaoMobile')
    await ControleVersaoMobile.executa()
    await ConfiguradorCarregador.carrega()
  } catch (erro) {
    Log.error(erro)
  } finally {
    AppCarregado.avisa()
  }
}

/** The native shell announces itself to the page before any code runs. */
function telefoneEmUso(): 'android' | 'ios' | undefined {
  const casca = (globalThis as { Capacitor?: { getPlatform(): string } }).Capacitor
  const plataforma = casca?.getPlatform()
  return plataforma === 'android' || plataforma === 'ios' ? plataforma : undefined
}
