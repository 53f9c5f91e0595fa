/** The six percentages of the order's header, and whether they raise or lower it. */
import { computed } from 'vue'
import { Mensagem } from '@/base/mensagem/Mensagem'
import { mostraFalha } from '@/base/mensagem/mostraFalha'
import { useLeitura } from '@/componentes/useLeitura'
import { TipoPercentualCondicaoPagamento } from '@/dados/model/condicoes'
import { inteiro } from '@/empresa/configuracoes/ajuste'
import { Configuracoes } from '@/empresa/configuracoes/Configuracoes'
import { validaPercentuais } from '@/modulos/pedido/validacao/validaCapa'
import type { MolduraPedido } from '../PedidoController'
import { voltaCapa } from './voltaCapa'

const MODOS = Configuracoes.constantes.ACEITA_DESCONTO_ACRESCIMO_CONDICAO_PAGAMENTO

/** For surcharge and for discount: the setting's value that forbids it, and the alert to show. */
const RECUSAS = {
  [TipoPercentualCondicaoPagamento.ACRESCIMO]: {
    modo: MODOS.SIM_SOMENTE_DESCONTO,
    mensagem: 'O Kandoro está configurado para somente aceitar descontos!',
  },
  [TipoPercentualCondicaoPagamento.DESCONTO]: {
    modo: MODOS.SIM_SOMENTE_ACRESCIMO,
    mensagem: 'O Kandoro está configurado para somente aceitar acréscimo!',
  },
}

export function PedidoDescontosController({ pedido, action }: MolduraPedido) {
  const modo = useLeitura(Configuracoes.getAceitaDescontoAcrescimoCondicaoPagamento().then(inteiro))
  const somenteLeitura = computed(() => action === 'consultar' || modo.value === MODOS.SIM_BUSCA_TABELA_VENCIMENTO)
  const calculaPercentualDesconto = () => pedido.calculaDescontoAcrescimoCondPgto()
  calculaPercentualDesconto()

  return {
    calculaPercentualDesconto,
    /** Applies to the six fields and to the choice between surcharge and discount. */
    somenteLeitura,

    async selecionaTipoPercentualCondicaoPagamento(tipo: keyof typeof RECUSAS): Promise<void> {
      if (somenteLeitura.value) return
      if (modo.value === RECUSAS[tipo].modo) await Mensagem.alerta(RECUSAS[tipo].mensagem)
      else pedido.tipoPercentualCondicaoPagamento = tipo
    },

    async prosseguir(): Promise<void> {
      calculaPercentualDesconto()
      try {
        validaPercentuais(pedido)
      } catch (erro) {
        return mostraFalha(erro)
      }
      pedido.calculaTributacao().catch(() => {})
      voltaCapa()
    },
  }
}
