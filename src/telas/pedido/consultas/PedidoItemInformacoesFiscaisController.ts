/** The tax figures of one item; they follow an answer of the server that comes while they are shown. */
import { computed } from 'vue'
import { filtros } from '@/base/filtros/filtros'
import { useLeitura } from '@/componentes/useLeitura'
import { TipoPedido } from '@/modulos/pedido/condicoes/TipoPedido'
import { SituacaoTributariaIcms, SituacaoTributariaIpi } from '@/modulos/pedido/consultas/situacoesTributarias'
import type { ObjetoItem } from '@/modulos/pedido/ObjetoItem'
import type { ObjetoPedido } from '@/modulos/pedido/ObjetoPedido'

/** A boolean is a check box. */
type Secoes = Record<string, Record<string, string | boolean>>

const dinheiro = (valor = 0) => filtros.money(valor)
const percentual = (valor = 0) => filtros.porcentagem(valor, 2)

export function PedidoItemInformacoesFiscaisController(pedido: ObjetoPedido, sequencia: number | undefined) {
  const item: Partial<ObjetoItem> = pedido.itens.find((outro) => outro.sequencia === sequencia) ?? {}
  const tipoPedido = descricaoDe(() => pedido.tipoPedido, TipoPedido.carregar)
  const situacaoTributariaIcms = descricaoDe(() => item.idSituacaoTributariaIcms, SituacaoTributariaIcms.carregar)
  const situacaoTributariaIpi = descricaoDe(() => item.idSituacaoTributariaIpi, SituacaoTributariaIpi.carregar)

  return computed<Secoes>(() => ({
    Gerais: { 'Tipo de pedido': tipoPedido() },
    ICMS: {
      'Tributação ICMS': situacaoTributariaIcms(),
      'Base tributada ICMS': dinheiro(item.baseIcms),
      '% ICMS': percentual(item.percentualIcms),
      'Valor ICMS': dinheiro(item.valorIcms),
      'Base ICMS ST': dinheiro(item.baseIcmsSt),
      '% ICMS ST': percentual(item.percentualIcmsSt),
      '% MVA ICMS substituto': percentual(item.percentualMvaIcmsSt),
      'Valor ICMS ST': dinheiro(item.valorIcmsSt),
      // The tax flags are 1 for yes and 2 for no.
      'Alíquota interestadual única (4%)': item.percentualInterestadualUnico === 1,
      'Cliente com ICMS ST suspenso': item.clienteIcmsSuspenso === 1,
    },
    IPI: {
      'Tributação IPI': situacaoTributariaIpi(),
      'Base tributada IPI': dinheiro(item.baseIpi),
      '% IPI': percentual(item.percentualIpi),
      'Valor IPI': dinheiro(item.valorIpi),
      'Cliente com IPI suspenso': item.clienteIpiSuspenso === 1,
    },
  }))
}

function descricaoDe(id: () => number | undefined, carrega: (id?: number) => Promise<{ descricao?: string }>) {
  const leitura = computed(() => useLeitura(carrega(id())))
  return () => (id() ? (leitura.value.value?.descricao ?? '') : 'NÃO INFORMADO')
}
