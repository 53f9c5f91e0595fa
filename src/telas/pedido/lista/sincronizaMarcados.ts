import { Log } from '@/base/log/Log'
import { Mensagem } from '@/base/mensagem/Mensagem'
import { Desistencia, SemInternet } from '@/base/utils/Falha'
import { TrocaSenhaExigida } from '@/empresa/integracao/respostas'
import { DocumentoJaCadastrado } from '@/modulos/cliente/validacoes'
import { Sincronizador } from '@/sincronizacao/Sincronizador'
import { ofereceTrocaSenha } from '@/telas/home/alertas'

const FALHA = 'Falha ao realizar sincronização de pedidos marcados'

/** Runs a whole synchronisation that sends only these orders. Doesn't wait for the user to close a failure's alert. */
export async function sincronizaMarcados(pedidos: { idPedido: number }[]): Promise<void> {
  try {
    await Sincronizador.sincronizar(pedidos)
  } catch (erro) {
    if (erro instanceof Desistencia) return
    if (erro instanceof SemInternet) void Mensagem.alertaSemInternet()
    else if (erro instanceof TrocaSenhaExigida) void ofereceTrocaSenha(erro)
    else {
      Log.log(FALHA)
      Log.log(erro)
      // `erro.mensagem` names the customer whom the user must remove before any order can be sent.
      void Mensagem.alerta(erro instanceof DocumentoJaCadastrado ? `${FALHA}<br/><br/>${erro.mensagem}` : FALHA)
    }
  }
}
