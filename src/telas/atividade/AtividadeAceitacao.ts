/** The questions by which a visit gets its outcome: a planned one, or the visit during which an order was taken. */
import { reactive } from 'vue'
import { Network } from '@/base/aparelho/Network'
import { Log } from '@/base/log/Log'
import { dialogos } from '@/base/mensagem/dialogos'
import { Mensagem } from '@/base/mensagem/Mensagem'
import { mostraFalha } from '@/base/mensagem/mostraFalha'
import { Data } from '@/base/utils/Data'
import { Falha, SemInternet } from '@/base/utils/Falha'
import { umaPorVez } from '@/base/utils/umaPorVez'
import { ValidaException } from '@/base/utils/ValidaException'
import { abrePopup } from '@/componentes/formulario/abrePopup'
import { BaseDados } from '@/dados/db/BaseDados'
import { AcaoRegistro, AtividadeStatus } from '@/dados/model/atividades'
import { Configuracoes } from '@/empresa/configuracoes/Configuracoes'
import { Atividade } from '@/modulos/atividade/Atividade'
import { type AtividadeEmEdicao, criaAtividade, exigeClienteNoAparelho } from '@/modulos/atividade/AtividadeEmEdicao'
import { buscaPosicaoCheckin, executaCheckin } from '@/modulos/atividade/checkin'
import { executaRegistroAtividade, gravaAtividadeRegistrada } from '@/modulos/atividade/executaRegistro'
import { isFalhaDeRede } from '@/modulos/atividade/ImportadorAtividade'
import {
  buscaRegrasRegistro,
  criaRegistro,
  type RegistroVisita,
  type RegrasRegistro,
  validaDadosGravacao,
} from '@/modulos/atividade/registro'
import { relogio } from '@/plataforma/relogio'
import EscolheAcao from './atividade-listagem-popover-atividades.vue'
import CamposRegistro from './atividade-listagem-template-registro.vue'

interface Pergunta {
  atividade: AtividadeEmEdicao
  registro: RegistroVisita
  regras: RegrasRegistro
  checkin?: typeof executaCheckin
}

export const AtividadeAceitacao = {
  /** True when something may have been written, so that the visits must be read again. Never fails. */
  async registar(idAtividade: number): Promise<boolean> {
    return (await registra(idAtividade)) ?? false
  },

  /**
   * For a new order that is already saved: offers to record the visit to its customer as done. It does nothing unless
   * the company asks for it, the phone is online and the server knows the customer. It never fails and never navigates.
   */
  async selecaoAposPedido(idCliente: number): Promise<void> {
    try {
      if (Network.isOffline() || !(await Configuracoes.isIncluiAtividadeAposPedido())) return
      const cliente = await BaseDados.buscarPrimeiro('Cliente', { idCliente })
      if (!cliente?.idBlv) return
      const hoje = Data.removeHoraMinSeg()
      const dados = { idCliente, descricao: cliente.descricao, dataPrevistaInicial: hoje, dataPrevistaFinal: hoje }
      const atividade = criaAtividade(dados, cliente)
      const registro = reactive(criaRegistro(atividade, AcaoRegistro.REALIZADO, hoje))
      const pergunta = { atividade, registro, regras: await buscaRegrasRegistro(), checkin: buscaPosicaoCheckin }
      while (await pedeRegistro('Atividade', pergunta)) {
        if (!(await valeRepetir(gravaAtividadeRegistrada(atividade, registro)))) return
      }
    } catch (erro) {
      Log.error(erro)
    }
  },
}

/** A second tap may come while the visit is still being read. */
const registra = umaPorVez(async (idAtividade: number) => {
  try {
    const pergunta = await escolheAcao(idAtividade)
    return !!pergunta && (await confirmaEGrava(idAtividade, pergunta))
  } catch (erro) {
    await mostraFalha(erro)
    return false
  }
})

async function escolheAcao(idAtividade: number): Promise<Pergunta | undefined> {
  const atividade = await Atividade.carregar(idAtividade)
  if (atividade.status !== AtividadeStatus.PENDENTE) {
    throw new ValidaException('A atividade já foi registrada anteriormente!')
  }
  exigeClienteNoAparelho(atividade)
  if (Network.isOffline()) throw new SemInternet()
  const regras = await buscaRegrasRegistro().catch((erro) => {
    throw new Falha('Falha ao carregar as configurações!', erro)
  })
  const acao = await dialogos.abre({ componente: EscolheAcao, forma: 'folha', fechaFora: true })
  if (!acao) return undefined
  const registro = reactive(criaRegistro(atividade, acao as AcaoRegistro, relogio.agora()))
  const comCheckin = acao === AcaoRegistro.REALIZADO && regras.checkin !== 'nao'
  return { atividade, registro, regras, checkin: comCheckin ? executaCheckin : undefined }
}

/** "Não", and a lost connection, lead back to the pop-up with all that was entered. */
async function confirmaEGrava(idAtividade: number, pergunta: Pergunta): Promise<boolean> {
  const { registro, regras } = pergunta
  const confirma = () => Mensagem.confirmacao('Deseja registrar a atividade?')
  const grava = () => valeRepetir(executaRegistroAtividade(idAtividade, registro))

  if (registro.acaoRegistrada === AcaoRegistro.CANCELADO && regras.observacao[AcaoRegistro.CANCELADO] === 'nao') {
    if (!(await confirma())) return false
    await grava()
    return true
  }
  let tentou = false
  while (await pedeRegistro('Registro', pergunta)) {
    if (!(await confirma())) continue
    tentou = true
    if (!(await grava())) break
  }
  return tentou
}

function pedeRegistro(titulo: string, { atividade, registro, regras, checkin }: Pergunta): Promise<boolean> {
  return abrePopup({
    titulo,
    confirmar: 'Confirmar',
    pagina: CamposRegistro,
    propriedades: {
      registro,
      exibeObservacao: regras.observacao[registro.acaoRegistrada] !== 'nao',
      executaCheckin: checkin && (() => checkin(registro, regras)),
    },
    aceita() {
      validaDadosGravacao(registro, atividade, regras)
      return true
    },
  })
}

/** Waits for a write, which shows its own failure; true when it was only the connection that failed. */
function valeRepetir(gravacao: Promise<void>): Promise<boolean> {
  return gravacao.then(() => false, isFalhaDeRede)
}
