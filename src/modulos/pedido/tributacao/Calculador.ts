/** The two requests by which the company's server works out an item's taxes. */
import { Network } from '@/base/aparelho/Network'
import { Log } from '@/base/log/Log'
import { Sessao } from '@/base/sessao/Sessao'
import { Falha } from '@/base/utils/Falha'
import { leNumero } from '@/base/utils/Parse'
import type { Registro } from '@/dados/db/Entidades'
import { Configuracoes } from '@/empresa/configuracoes/Configuracoes'
import { WebServiceBelvani } from '@/empresa/integracao/WebServiceBelvani'
import { calculaTotaisTributaveis } from '../calculo/cadeiaPreco'
import { numero } from '../calculo/numeros'
import type { ObjetoItem } from '../ObjetoItem'

/** Both requests give the item's new values by its own field names, or false when the server isn't to be asked. */
export const Calculador = {
  async isCalculaTributacaoOnline(): Promise<boolean> {
    return Network.isOnline() && (await Configuracoes.isCalculaTributacao())
  },

  inicializaItem(item: ObjetoItem) {
    const { pedido } = item
    const corpo = () => ({
      idProduto: item.idProduto,
      idCliente: pedido.cliente.idBlv,
      dataInclusao: pedido.dataInclusao,
      zonaFranca: pedido.zonaFranca,
      tipoTransacao: item.tipoTransacao,
      tipoPedido: pedido.tipoPedido,
      configuracoes: pedido.configuracoes,
    })
    return pergunta('tributacao/item/inicializar', corpo, ({ le, exige }) => ({
      percentualIpi: le('percentualIpi'),
      percentualIcms: le('percentualIcms'),
      percentualIcmsSt: le('percentualIcmsSt'),
      percentualMvaIcmsSt: le('percentualMvaIcmsSt'),
      idSituacaoTributariaIpi: Math.trunc(exige('situacaoTributariaIpi')),
      idSituacaoTributariaIcms: Math.trunc(exige('situacaoTributariaIcms')),
      percentualReducaoBaseIcms: le('percentualReducaoBaseIcms'),
      percentualReducaoBaseIcmsSt: le('percentualReducaoBaseIcmsSt'),
      percentualDiferimentoParcial: le('percentualDiferimentoParcial'),
      percentualFundoCombatePobreza: le('percentualFundoCombatePobreza'),
    }))
  },

  calculaItem(item: ObjetoItem) {
    const corpo = () => corpoCalculo(item)
    return pergunta('tributacao/item/calcular', corpo, ({ le }, { percentualMvaIcmsSt: mva }) => ({
      valorIpi: le('valorIpi'),
      baseIpi: le('baseIpi'),
      valorIcms: le('valorIcms'),
      baseIcms: le('baseIcms'),
      valorIcmsSt: le('valorIcmsSt'),
      baseIcmsSt: le('baseIcmsSt'),
      valorDesconto: le('descontoConveniosEstaduais'),
      descontoIsencaoIcms: le('descontoIsencaoIcms'),
      percentualMvaIcmsSt: isNumero(mva) ? Number(mva) : item.percentualMvaIcmsSt,
    }))
  },
}

function corpoCalculo(item: ObjetoItem) {
  const { pedido, produto } = item
  const { cliente } = pedido
  if (!cliente.idCliente || !produto) throw new Falha('Não é possível calcular a tributação sem cliente e produto!')
  const { liquido, bruto } = calculaTotaisTributaveis(item, pedido)
  return {
    tipoPedido: pedido.tipoPedido,
    valorTotalPedidoBruto: numero(pedido.valorTotalBruto).toFixed(2),
    ipiSuspenso: cliente.ipiSuspenso,
    estadoCliente: cliente.estado,
    clienteContribuinteEstadual: cliente.contribuinteEstadual,
    clienteDispensaIcmsSt: cliente.clienteDispensaIcmsSt,
    clienteEnquadramentoSimples: cliente.enquadramentoSimples,
    enquadraLei7014Bahia: cliente.enquadraLei701496Bahia,
    percentualCargaTributariaMediaIcmsMt: cliente.percentualCargaTributariaMediaIcmsMt,
    percentualIcmsProduto: produto.percentualIcms,
    tipoTransacao: item.tipoTransacao,
    tipoProduto: produto.tipo,
    configuracoes: pedido.configuracoes,
    despesa: pedido.getValorDespesas(),
    valorTotal: liquido.toFixed(2),
    valorTotalBruto: bruto.toFixed(2),
    percentualIpi: item.percentualIpi,
    percentualIcms: item.percentualIcms,
    percentualIcmsSt: item.percentualIcmsSt,
    percentualMvaIcmsSt: (item.tributado ?? item).percentualMvaIcmsSt,
    percentualReducaoBaseIcms: item.percentualReducaoBaseIcms,
    percentualReducaoBaseIcmsSt: item.percentualReducaoBaseIcmsSt,
    situacaoTributariaIpi: item.idSituacaoTributariaIpi,
    situacaoTributariaIcms: item.idSituacaoTributariaIcms,
    enquadraArtigoNcmPa34: produto.ncmPa34,
    ncmProduto: produto.classificacaoFiscal,
  }
}

interface Leitor {
  /** What the server leaves out, or writes as null, doesn't apply to the item: it is 0. */
  le(campo: string): number
  exige(campo: string): number
}

/**
 * An answer is refused whole if it holds a text in place of a number, which would spoil every total, or none of the
 * numbers that `resultado` reads: an error under status 200 would pass for "no taxes".
 */
async function pergunta<T>(
  caminho: string,
  corpo: () => object,
  resultado: (leitor: Leitor, resposta: Registro) => T,
): Promise<T | false> {
  try {
    const { perfil } = Sessao
    if (!perfil || !(await Calculador.isCalculaTributacaoOnline())) return false
    const resposta: Registro = (await WebServiceBelvani.post(perfil, caminho, corpo())).data ?? {}
    let isVazia = true
    const exige = (campo: string) => {
      const valor = Number.parseFloat(String(resposta[campo]))
      if (!Number.isFinite(valor)) throw new Falha(`Resposta incompleta no cálculo da tributação: ${campo}`)
      isVazia = false
      return valor
    }
    const le = (campo: string) => (String(resposta[campo] ?? '').trim() ? exige(campo) : 0)
    const lido = resultado({ le, exige }, resposta)
    if (isVazia) throw new Falha('Resposta incompleta no cálculo da tributação!')
    return lido
  } catch (erro) {
    Log.error(erro)
    throw erro
  }
}

function isNumero(valor: unknown): boolean {
  return String(valor ?? '').trim() !== '' && Number.isFinite(leNumero(valor))
}
