/** The way from the header's save button to a stored order: the warnings, the question, the write and the visit. */
import { Log } from '@/base/log/Log'
import { Mensagem } from '@/base/mensagem/Mensagem'
import { mostraFalhaAo } from '@/base/mensagem/mostraFalha'
import { ficaAbaixo } from '@/base/utils/limites'
import { CalculadorDescontoAcrescimoFlexivel } from '@/modulos/controle-flex/CalculadorDescontoAcrescimoFlexivel'
import type { ObjetoPedido } from '@/modulos/pedido/ObjetoPedido'
import { relogio } from '@/plataforma/relogio'
import { EnvioSemResposta } from '@/sincronizacao/exportacao/EnvioSemResposta'
import { alertaSaldoFlex } from '@/telas/controle-flex/alertaSaldoFlex'
import { alertaLimiteCredito } from '@/telas/limite-credito/alertaLimiteCredito'
import type { MolduraPedido } from '../PedidoController'

/** Never fails; true when the order was stored. In every other case it stays as it is, with all its changes. */
export async function salvaPedido({ pedido, action }: MolduraPedido): Promise<boolean> {
  try {
    await consideraEnvio(pedido).catch(Log.error)
    await alertaLimiteCredito(pedido)
    if (!(await alertaSaldoFlex(pedido))) return false
    if (!(await Mensagem.confirmacao('Deseja salvar o pedido?'))) return false
    pedido.dataUltimaAlteracaoMobile = relogio.agora()
    await (action === 'incluir' ? pedido.gravar() : pedido.regravar())
  } catch (erro) {
    await mostraFalhaAo('salvar o pedido', erro)
    return false
  }
  // Stop asking for taxes now: they would not be stored, and the visit's request would queue behind them.
  pedido.isEncerrado = true
  if (action === 'incluir') await geraAtividade(pedido.cliente.idCliente).catch(Log.error)
  return true
}

/**
 * The company's flexible balance may include the order as it went out in an upload without an answer. Only a discount that
 * has grown since then is held against the limit as if it didn't.
 */
async function consideraEnvio(pedido: ObjetoPedido): Promise<void> {
  const enviado = (await EnvioSemResposta.busca()).get(pedido.idPedido ?? 0)
  const atual = CalculadorDescontoAcrescimoFlexivel.getDescontoAcrescimoFlexivelPedido(pedido)
  const isContado = enviado && !ficaAbaixo(atual, enviado.saldoFlexivel)
  pedido.saldoSemResposta = isContado ? await EnvioSemResposta.somaSaldos() : 0
}

async function geraAtividade(idCliente = 0): Promise<void> {
  const { AtividadeAceitacao } = await import('@/telas/atividade/AtividadeAceitacao')
  await AtividadeAceitacao.selecaoAposPedido(idCliente)
}
