/** Turns an `Escolha` into order items, both to add them to the order and to calculate what its row shows. */
import { agrupa } from '@/base/utils/agrupa'
import { Configuracoes } from '@/empresa/configuracoes/Configuracoes'
import { calculaTotalGradeFechada } from '@/modulos/grade/GradeFechadaAceitacao'
import { type EntradaGrade, somaQuantidades } from '@/modulos/grade/rateio'
import { calculaPercentualPeloAcrescimo } from '../calculo/aceitacaoDesconto'
import { arredonda, numero, soma } from '../calculo/numeros'
import { PedidoMargemLucro } from '../calculo/PedidoMargemLucro'
import { type DadosItem, ItemPedido } from '../ItemPedido'
import type { ObjetoItem } from '../ObjetoItem'
import { TRANSACOES, type Transacao, temDescontos } from '../transacoes'
import type { Contexto } from './configuracoesBrowser'
import { baseAcrescimo, condicoesDe, type Escolha, tamanhosDe } from './Escolha'

const { ACEITA_VALOR_UNITARIO } = Configuracoes.constantes

/** One item for each closed grid; else one for each type with a quantity; else one sale of quantity 0. */
export function criaItemPedido(escolha: Escolha, { pedido, configuracoes }: Contexto): [ObjetoItem, ...ObjetoItem[]] {
  const { valorAcrescimo, percentualDesconto, percentualAcrescimo, produto } = escolha
  const descontos = { valorAcrescimo, percentualDesconto, percentualAcrescimo }
  const comuns: DadosItem = {
    produto,
    combinacao: escolha.combinacao,
    idProduto: escolha.idProduto,
    idCombinacao: escolha.idCombinacao,
    idListaPrecoProduto: escolha.idListaPrecoProduto,
    valorUnitario: escolha.valorUnitario,
    valorUnitarioPadrao: escolha.valorUnitarioPadrao,
    carregadoPrecoPromocional: escolha.carregadoPrecoPromocional,
    precoHistorico: escolha.precoHistorico,
    itensDesconto: escolha.itensDesconto,
    valorAcrescimoVirtual: escolha.valorAcrescimoVirtual ?? 0,
    indiceCurso: produto.indiceCurso ?? 0,
    curso: escolha.curso,
    observacao: escolha.observacao,
    ordemCompra: escolha.ordemCompra,
    dataEntrega: escolha.dataEntrega,
  }
  const caixas = dasGradesFechadas(escolha, configuracoes.transacaoCaixa)
  const itens = (caixas.length ? caixas : dasTransacoes(escolha)).map((proprios, posicao) => {
    const isComDescontos = temDescontos(proprios.tipoTransacao, configuracoes.isTipoTransacaoUnicaPedido)
    const item = ItemPedido.criar({ ...comuns, ...proprios, ...(isComDescontos && descontos) }, pedido)
    item.sequencia = posicao + 1
    item.margemLucroEnquadramento = PedidoMargemLucro.buscaEnquadramento(item.margemLucro, configuracoes)
    return item
  })
  return itens as [ObjetoItem, ...ObjetoItem[]]
}

/** Updates the calculated fields (net price, margin, `valorVenda` …) of a product and of its chosen combinations. */
export function avaliaEscolha(escolha: Escolha, contexto: Contexto, combinacoes: readonly Escolha[] = []): void {
  const { valorAcrescimoVirtual } = escolha
  if (contexto.configuracoes.isGeraPercentualDescontoAcrescimo && valorAcrescimoVirtual !== undefined) {
    escolha.percentualAcrescimo = calculaPercentualPeloAcrescimo(
      baseAcrescimo(escolha, combinacoes),
      valorAcrescimoVirtual,
    )
  }
  calculaValores(escolha, contexto)
  for (const combinacao of combinacoes) {
    segueProduto(combinacao, escolha, contexto)
    calculaValores(combinacao, contexto)
  }
}

/**
 * Copies the product's fields and typed price to a combination, which keeps its own price if that is a promotional one
 * and the company forbids typing over those.
 */
function segueProduto(combinacao: Escolha, doProduto: Escolha, { configuracoes }: Contexto): void {
  const isFechado =
    combinacao.carregadoPrecoPromocional &&
    configuracoes.getAceitaValorUnitario === ACEITA_VALOR_UNITARIO.SIM_ITEM_NAO_PROMOCIONAL
  const valorUnitario = (!isFechado && doProduto.precoDigitado) || combinacao.valorUnitarioPadrao
  Object.assign(combinacao, condicoesDe(doProduto), { valorUnitario })
}

function calculaValores(escolha: Escolha, contexto: Contexto): void {
  const itens = criaItemPedido(escolha, contexto)
  const [primeiro] = itens
  escolha.valorUnitarioLiquido = numero(primeiro.valorUnitarioLiquido)
  escolha.valorUnitarioLiquidoPorUnidade = numero(primeiro.valorUnitarioLiquidoPorUnidade)
  escolha.margemLucro = numero(primeiro.margemLucro)
  escolha.margemLucroEnquadramento = numero(primeiro.margemLucroEnquadramento)
  escolha.saldoDescontoAcrescimoFlexivel = numero(primeiro.saldoDescontoAcrescimoFlexivel)
  escolha.valorVenda = soma(itens, (item) => (item.isTipoPedidoVenda() ? item.valorTotalLiquido : 0))
}

function dasGradesFechadas({ itensGrade }: Escolha, { tipo }: Transacao): DadosItem[] {
  const emCaixas = itensGrade.filter(({ idGradeFechada }) => idGradeFechada)
  return [...agrupa(emCaixas, ({ idGradeFechada }) => idGradeFechada)].map(([idGradeFechada, tamanhos]) => {
    return {
      tipoTransacao: tipo,
      idGradeFechada,
      quantidade: somaQuantidades(tamanhos),
      quantidadeCaixa: calculaTotalGradeFechada(tamanhos).caixasGrade,
      itensGrade: semOrigem(tamanhos),
    }
  })
}

const semOrigem = (tamanhos: readonly EntradaGrade[]) =>
  tamanhos.map(({ itemGrade, quantidade }) => ({ itemGrade, quantidade }))

function dasTransacoes(escolha: Escolha): DadosItem[] {
  const informadas = TRANSACOES.filter(({ quantidade }) => escolha[quantidade])
  return (informadas.length ? informadas : [TRANSACOES[0]]).map(({ tipo, quantidade }) => ({
    tipoTransacao: tipo,
    quantidade: arredonda(escolha[quantidade], 3),
    itensGrade: semOrigem(tamanhosDe(escolha, tipo)),
  }))
}
