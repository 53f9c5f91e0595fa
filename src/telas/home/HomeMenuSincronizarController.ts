/** Starts the two runs that exchange data with the server, and tells how the last ones ended. */

import { reactive } from 'vue'
import { Network } from '@/base/aparelho/Network'
import { date } from '@/base/filtros/gerais'
import { Mensagem } from '@/base/mensagem/Mensagem'
import { Sessao } from '@/base/sessao/Sessao'
import { SemInternet } from '@/base/utils/Falha'
import { TrocaSenhaExigida } from '@/empresa/integracao/respostas'
import { ImportadorImagens } from '@/sincronizacao/importacao/ImportadorImagens'
import { Sincronizador } from '@/sincronizacao/Sincronizador'
import { contaFalha, nuncaSincronizou, ofereceTrocaSenha } from './alertas'

const PRIMEIRA_IMAGENS =
  '<p style="text-align: justify">A sincronização a seguir irá processar somente as imagens que serão utilizadas no aplicativo. O tempo necessário para a conclusão do processo poderá ser longo e irá variar de acordo com a quantidade de imagens existentes.</p><br/>Deseja sincronizar agora?'
const RESET_IMAGENS =
  'Deseja resetar a sequência da última imagem sincronizada?<br/><br/>Caso prossiga, na próxima sincronização de imagens, o sistema irá baixar todas as imagens alteradas desde a última vez que sincronizou com sucesso.'

/**
 * Both runs share one lock, `desabilitaSincronizacao`, so data and images are never started side
 * by side from this screen.
 */
export function HomeMenuSincronizarController() {
  const estado = reactive({ desabilitaSincronizacao: false, dados: '', imagens: '' })

  function atualizaDatas() {
    estado.dados = formataData(Sessao.perfil?.dataUltimaSincronizacao)
    estado.imagens = formataData(Sessao.perfil?.dataUltimaSincronizacaoImagem)
  }

  // Runs one synchronisation at a time and turns its failure into a message, so callers get no
  // rejection from `execucao`.
  async function inicia(execucao: () => Promise<unknown>) {
    if (!Network.isOnline()) return Mensagem.alertaSemInternet()
    if (estado.desabilitaSincronizacao) return
    // Set with no wait after the check above, so a second tap already finds it taken.
    estado.desabilitaSincronizacao = true
    try {
      await execucao()
    } catch (erro) {
      // Not waited for: the lock is released and the dates are refreshed while the message is
      // still open.
      void conta(erro)
    } finally {
      estado.desabilitaSincronizacao = false
      atualizaDatas()
    }
  }

  return {
    estado,
    aoEntrar() {
      estado.desabilitaSincronizacao = false
      atualizaDatas()
    },
    sincronizarDados: () => inicia(() => Sincronizador.sincronizar()),
    async sincronizarImagens() {
      // Only the first image run asks beforehand. The connection is checked after that answer, in
      // `inicia`.
      const primeira = nuncaSincronizou(Sessao.perfil?.dataUltimaSincronizacaoImagem)
      if (primeira && !(await Mensagem.confirmacao(PRIMEIRA_IMAGENS))) return
      await inicia(() => Sincronizador.sincronizarImagens())
    },
    async limpaSequenciaUltimaSincronizacaoImagens() {
      const perfil = Sessao.perfil
      if (!perfil || !(await Mensagem.confirmacao(RESET_IMAGENS))) return
      // The dates are read again only after this has finished, since it works on the open profile.
      await ImportadorImagens.limpaSequenciaUltimaSincronizacaoImagens(perfil)
      atualizaDatas()
    },
  }
}

/**
 * The two failures that have a dialog of their own are picked out first; `contaFalha` takes
 * whatever remains.
 */
async function conta(falha: unknown) {
  if (falha instanceof SemInternet) await Mensagem.alertaSemInternet()
  else if (falha instanceof TrocaSenhaExigida) await ofereceTrocaSenha(falha)
  else await contaFalha(falha)
}

/**
 * A missing date formats to nothing, and the text for a run that never took place stands in.
 */
function formataData(valor: Date | string | undefined): string {
  return date(valor, 'dd/MM/yyyy HH:mm') || 'Não Utilizado'
}
