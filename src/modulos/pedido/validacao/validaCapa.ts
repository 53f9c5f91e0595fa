/** The checks of an order's header that its screens also run on their own, before they are left. */
import { filtros } from '@/base/filtros/filtros'
import { Data } from '@/base/utils/Data'
import { excede } from '@/base/utils/limites'
import { ValidaException } from '@/base/utils/ValidaException'
import { BaseDados } from '@/dados/db/BaseDados'
import { CONDICAO_DIGITADA } from '@/dados/model/condicoes'
import { Configuracoes } from '@/empresa/configuracoes/Configuracoes'
import { cascata, seisEntradas } from '../calculo/cascata'
import { numero } from '../calculo/numeros'
import type { ObjetoPedido } from '../ObjetoPedido'

const PERCENTUAL_MAXIMO = 99.99
export const SEM_CONDICAO = 'É necessário selecionar a condição de pagamento!'
/** Another choice may free the order. */
export const SEM_LISTAS =
  'Nenhuma lista de preço é válida para este pedido!<br>Isso depende do cliente, da condição de pagamento e do frete.'
export const LISTA_CAPA_INVALIDA =
  'A lista de preço do pedido não é válida para o cliente, a condição de pagamento e o frete!<br>Abra "ADICIONAIS", selecione outra e confirme.'
export const DATA_PASSADA = 'A data de entrega não pode ser inferior a data atual'

export function validaDataEntrega({ dataEntrega, dataEntregaPadrao }: ObjetoPedido): void {
  if (!Data.isDataMaiorIgualDataAtual(dataEntrega)) {
    throw new ValidaException(DATA_PASSADA)
  }
  if (dataEntregaPadrao && !Data.isDataMaiorIgualDataAtual(dataEntrega, dataEntregaPadrao)) {
    const minima = filtros.data(dataEntregaPadrao)
    throw new ValidaException(`A data de entrega não pode ser inferior a data de entrega mínima (${minima})`)
  }
}

/** Also drops the typed due dates of an order whose term has its own. */
export async function validaCondicaoPagamento(pedido: ObjetoPedido): Promise<void> {
  const { idCondicaoPagamento } = pedido
  // The company may have deleted the term since the order was taken.
  if (!idCondicaoPagamento || !(await BaseDados.isPossuiRegistro('CondicaoPagamento', { idCondicaoPagamento }))) {
    throw new ValidaException(SEM_CONDICAO)
  }
  if (idCondicaoPagamento !== CONDICAO_DIGITADA) {
    pedido.listaCondicaoPagamento = seisEntradas()
  } else if (!(await Configuracoes.isAceitaDigitacaoVencimento())) {
    throw new ValidaException('Não é permitido selecionar a condição de pagamento de digitação de vencimentos!')
  } else if (!pedido.listaCondicaoPagamento.some(({ valor }) => numero(valor))) {
    throw new ValidaException('Não foram informados os vencimentos da condição de pagamento!')
  }
}

export async function validaEspecieSaida({ idEspecieSaida }: ObjetoPedido): Promise<void> {
  const { SIM_OBRIGATORIO } = Configuracoes.constantes.ACEITA_ESPECIE_SAIDA
  if ((await Configuracoes.getAceitaEspecieSaida()) === SIM_OBRIGATORIO && !idEspecieSaida) {
    throw new ValidaException('É necessário selecionar a espécie de saída!')
  }
}

/** Checks each percentage as well as their `cascata`: two of 150 % would combine into a valid-looking 75 %. */
export function validaPercentuais({ listaDescontoAcrescimo }: ObjetoPedido): void {
  const percentuais = [
    cascata(listaDescontoAcrescimo),
    ...listaDescontoAcrescimo.map(({ percentual }) => numero(percentual)),
  ]
  if (percentuais.some((percentual) => excede(percentual, PERCENTUAL_MAXIMO))) {
    throw new ValidaException('O percentual de desconto não pode ser igual ou superior a 100%!')
  }
}
