/** Plans a visit to each of the customers marked, all on one day. */
import { addMinutes, set } from 'date-fns'
import { shallowReactive } from 'vue'
import { Mensagem } from '@/base/mensagem/Mensagem'
import { mostraFalha } from '@/base/mensagem/mostraFalha'
import { navegacao } from '@/base/navegacao/navegacao'
import { criaLista } from '@/componentes/lista/Lista'
import { criaSelecao, type Selecionavel } from '@/componentes/lista/selecao/criaSelecao'
import { Atividade } from '@/modulos/atividade/Atividade'
import { AtividadeClienteBrowserSelecao } from '@/modulos/atividade/AtividadeClienteBrowserSelecao'
import { criaAtividade } from '@/modulos/atividade/AtividadeEmEdicao'
import { ImportadorAtividade } from '@/modulos/atividade/ImportadorAtividade'
import { relogio } from '@/plataforma/relogio'

export interface ClienteSelecao extends Selecionavel {
  idCliente: number
}

const INTERVALO_MINUTOS_ATIVIDADES = 1

export function AtividadeClienteBrowserSelecaoController() {
  const clientes = criaLista<ClienteSelecao>({ busca: () => AtividadeClienteBrowserSelecao.busca() })
  const estado = shallowReactive({ dataReferencia: relogio.agora() })
  const selecao = criaSelecao(clientes)
  /** The server's numbers of visits that the phone couldn't store, by customer: a second try makes no others. */
  const semGravar = new Map<number, number>()

  /** Stops at the first failure. Whoever got his visit is unmarked, so that a second try doesn't give him another. */
  async function gravaAtividades(marcados: ClienteSelecao[]): Promise<void> {
    const agora = relogio.agora()
    const hora = { hours: agora.getHours(), minutes: agora.getMinutes(), seconds: agora.getSeconds(), milliseconds: 0 }
    const dataInclusao = set(estado.dataReferencia, hora)
    const registros = await Atividade.buscaClientes(marcados)
    for (const [posicao, marcado] of marcados.entries()) {
      const { idCliente } = marcado
      const quando = addMinutes(dataInclusao, posicao * INTERVALO_MINUTOS_ATIVIDADES)
      const idAtividade = semGravar.get(idCliente)
      const dados = { idCliente, dataPrevistaInicial: quando, dataPrevistaFinal: quando }
      const numeros = { idAtividade, idAtividadeBlv: idAtividade }
      const atividade = criaAtividade({ ...dados, ...numeros }, registros.get(idCliente))
      try {
        await ImportadorAtividade.gravaEntidade(atividade)
      } catch {
        // The upload has told the user why.
        if (atividade.idAtividadeBlv) semGravar.set(idCliente, atividade.idAtividadeBlv)
        return
      }
      semGravar.delete(idCliente)
      selecao.marca(marcado, false)
    }
    navegacao.volta()
  }

  return {
    clientes,
    estado,
    selecao,

    async prosseguir() {
      const marcados = selecao.marcados()
      if (!marcados.length) await Mensagem.alerta('Selecione pelo menos 1 cliente!')
      else if (await Mensagem.confirmacao('Deseja incluir as atividades?')) {
        await gravaAtividades(marcados).catch(mostraFalha)
      }
    },
  }
}
