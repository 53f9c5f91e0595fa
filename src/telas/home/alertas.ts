/** The checks of the days without synchronisation, once after each login. */

import { Network } from '@/base/aparelho/Network'
import { Mensagem, paragrafos } from '@/base/mensagem/Mensagem'
import { navegacao } from '@/base/navegacao/navegacao'
import { Sessao } from '@/base/sessao/Sessao'
import { Data, leData } from '@/base/utils/Data'
import { Desistencia, textoDaFalha } from '@/base/utils/Falha'
import { protegeTexto } from '@/base/utils/textoSimples'
import { BaseDados } from '@/dados/db/BaseDados'
import { Configuracoes } from '@/empresa/configuracoes/Configuracoes'
import { Dispositivo } from '@/empresa/integracao/Dispositivo'
import { TrocaSenhaExigida } from '@/empresa/integracao/respostas'
import { Login } from '@/empresa/perfil/Login'
import { buscaNaoEnviados } from '@/empresa/perfil/naoEnviados'
import { DocumentoJaCadastrado } from '@/modulos/cliente/validacoes'
import { relogio } from '@/plataforma/relogio'
import { Sincronizador } from '@/sincronizacao/Sincronizador'

const DIAS_AVISO = 3
const PERGUNTA = 'Deseja sincronizar agora?'

export async function executaAlertas(aposSincronizar: () => unknown): Promise<void> {
  const perfil = Sessao.perfil
  if (!perfil || Login.isMensagemSincronizacao()) return
  Login.setMensagemSincronizacao()
  if (nuncaSincronizou(perfil.dataUltimaSincronizacao)) return ofereceInicial(aposSincronizar)

  const limite = await Configuracoes.getLimiteDiasSemSincronizar().then(
    (valor) => Number.parseInt(String(valor), 10),
    () => Number.NaN,
  )
  if (Number.isNaN(limite)) return
  const dias = Data.diferencaDias(leData(perfil.dataUltimaSincronizacao) as Date, relogio.agora())
  if (dias > limite) await exigeSincronizacao(limite, aposSincronizar)
  else if (dias >= DIAS_AVISO)
    await Mensagem.alerta(
      `Você está há ${dias} dias sem sincronizar as informações. Após o ${limite}º dia o aplicativo será bloqueado.`,
    )
}

/** A zero time stamp reads as 1969 west of Greenwich. */
export function nuncaSincronizou(data: Date | string | undefined): boolean {
  const lida = leData(data)
  return !lida || lida.getFullYear() === 1969
}

async function ofereceInicial(aposSincronizar: () => unknown) {
  const ola = 'Olá, identificamos que você ainda não realizou a sincronização inicial dos dados.'
  if (!(await Mensagem.confirmacao(paragrafos(ola, PERGUNTA)))) return
  if (!Network.isOnline()) return Mensagem.alertaSemInternet()
  if (!Network.isWiFi() && !Dispositivo.buscaDados().isEmulador()) {
    const wifi =
      'Verificamos que sua conexão não é via rede Wi-fi. É recomendável utilizar a conexão Wi-Fi em virtude da grande quantidade de informação a ser atualizada na sincronização inicial.'
    if (!(await Mensagem.confirmacao(paragrafos(wifi, PERGUNTA)))) return
  }
  await sincronizar(aposSincronizar, contaFalha)
}

async function exigeSincronizacao(limite: number, aposSincronizar: () => unknown) {
  const aviso = `Verificamos que o aplicativo está a mais de ${limite} dias sem sincronizar. Para continuar execute a sincronização!`
  if (!(await Mensagem.confirmacao(paragrafos(aviso, PERGUNTA)))) return sai()
  const anterior = Sessao.perfil?.dataUltimaSincronizacao
  // A run can end well without having synchronised: when the login stays on another phone. Logged out, he could never read
  // the orders that he has to type there.
  const confere = async () => {
    const isParado = Sessao.perfil?.dataUltimaSincronizacao === anterior
    return isParado && !(await buscaNaoEnviados(BaseDados.getConexao().name)) ? sai() : aposSincronizar()
  }
  await sincronizar(confere, (erro) => {
    void contaFalha(erro)
    // Logged out, he could never reach the customer whom he has to remove.
    if (!(erro instanceof DocumentoJaCadastrado)) return sai()
  })
}

/** A run that the user himself stopped needs no word. */
export async function contaFalha(erro: unknown) {
  if (!(erro instanceof Desistencia)) await Mensagem.alerta(getMessageFromError(erro))
}

function sai() {
  navegacao.proximaVoltando()
  return Login.logout()
}

/** Runs a synchronisation; when the server demands a new password, the user may change it at once. */
async function sincronizar(aposSucesso: () => unknown, naFalha?: (erro: unknown) => unknown): Promise<void> {
  try {
    await Sincronizador.sincronizar()
  } catch (erro) {
    if (erro instanceof TrocaSenhaExigida) await ofereceTrocaSenha(erro)
    else await naFalha?.(erro)
    return
  }
  await aposSucesso()
}

export async function ofereceTrocaSenha(erro: unknown): Promise<void> {
  const pergunta = `${getMessageFromError(erro)}<br/><br/>Deseja alterar a senha do usuário agora?`
  if (await Mensagem.confirmacao(pergunta)) navegacao.vai('home-menu-lateral.home-menu-meus-dados')
}

function getMessageFromError(erro: unknown): string {
  const detalhe = (erro as { message?: unknown } | undefined)?.message ?? erro
  const padrao = typeof detalhe === 'string' && protegeTexto(detalhe)
  return textoDaFalha(erro, padrao || 'Não foi possível efetuar a sincronização.')
}
