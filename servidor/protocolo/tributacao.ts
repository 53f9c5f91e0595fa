/**
 * Taxes of an order item by one simple rule, good enough to see them at work:
 *
 * - IPI: the product's percentage on the net total and, where the settings say so, its share of the expenses; nothing
 *   when it is suspended.
 * - ICMS: 17 % inside the company's state, 7 % to the North, Northeast, Centre-West and Espírito Santo, 12 % elsewhere.
 *   An order for the free-trade zone is exempt, and gets what it would have paid as a discount.
 * - ICMS-ST: 18 % on net total plus IPI plus a margin of 40 %, less the ICMS; only for registered customers outside the
 *   company's state who are not exempt from it.
 */
import type { Casa } from './casa'
import { CODIGO, Recusa } from './recusa'
import { leCorpo, type Rotas } from './rotas'

const SUL_SUDESTE = ['MG', 'PR', 'RJ', 'RS', 'SC', 'SP']
const MVA_ICMS_ST = 40
const ICMS = { TRIBUTADO: 1, ISENTO: 2, SEM_ST: 5 }

export function rotasTributacao(rotas: Rotas, { empresa }: Casa) {
  rotas.post('/tributacao/item/inicializar', async (c) => {
    const { idProduto, idCliente, zonaFranca, configuracoes } = await leCorpo(c)
    const produto = empresa.busca('Produto', { idProduto: Number(idProduto) })
    if (!produto) throw new Recusa(400, CODIGO.DADOS_INVALIDOS, `Produto ${idProduto} não encontrado!`)
    const cliente = empresa.busca('Cliente', { idCliente: Number(idCliente) })
    const estadoEmpresa = (configuracoes as { estado?: string } | undefined)?.estado
    const estado = String(cliente?.estado ?? estadoEmpresa ?? '')
    const dentro = estado === estadoEmpresa
    const comSt = !dentro && !zonaFranca && Boolean(cliente?.contribuinteEstadual)
    const percentualIpi = Number(produto.percentualIpi ?? 0)
    return c.json({
      percentualIpi,
      percentualIcms: dentro ? 17 : SUL_SUDESTE.includes(estado) ? 12 : 7,
      percentualIcmsSt: comSt ? 18 : 0,
      percentualMvaIcmsSt: comSt ? MVA_ICMS_ST : 0,
      situacaoTributariaIpi: percentualIpi ? 1 : 2,
      situacaoTributariaIcms: zonaFranca ? ICMS.ISENTO : comSt ? ICMS.TRIBUTADO : ICMS.SEM_ST,
      percentualReducaoBaseIcms: 0,
      percentualReducaoBaseIcmsSt: 0,
      percentualDiferimentoParcial: 0,
      percentualFundoCombatePobreza: 0,
    })
  })

  rotas.post('/tributacao/item/calcular', async (c) => {
    const corpo = await leCorpo(c)
    for (const campo of ['valorTotalPedidoBruto', 'valorTotal', 'valorTotalBruto']) {
      if (!/^-?\d+\.\d\d$/.test(String(corpo[campo]))) {
        throw new Recusa(400, CODIGO.DADOS_INVALIDOS, `${campo} deve ser um texto com duas casas decimais!`)
      }
    }
    const numero = (campo: string) => Number(corpo[campo] ?? 0)
    const liquido = numero('valorTotal')
    const totalPedido = numero('valorTotalPedidoBruto')
    const rateia = (corpo.configuracoes as { rateioDespesa?: boolean } | undefined)?.rateioDespesa
    const despesa = rateia && totalPedido ? (numero('despesa') * numero('valorTotalBruto')) / totalPedido : 0

    // The customer's flags: 1 yes, 2 no.
    const comIpi = numero('percentualIpi') > 0 && numero('ipiSuspenso') !== 1
    const baseIpi = comIpi ? centavos(liquido + despesa) : 0
    const valorIpi = centavos((baseIpi * numero('percentualIpi')) / 100)
    const baseIcms = centavos(liquido * (1 - numero('percentualReducaoBaseIcms') / 100))
    const valorIcms = centavos((baseIcms * numero('percentualIcms')) / 100)
    const isento = numero('situacaoTributariaIcms') === ICMS.ISENTO
    const desconto = isento ? valorIcms : 0
    const comSt = numero('percentualIcmsSt') > 0 && numero('clienteDispensaIcmsSt') !== 1
    const baseIcmsSt = comSt ? centavos((liquido + valorIpi) * (1 + numero('percentualMvaIcmsSt') / 100)) : 0
    return c.json({
      valorIpi,
      baseIpi,
      valorIcms: isento ? 0 : valorIcms,
      baseIcms: isento ? 0 : baseIcms,
      valorIcmsSt: comSt ? Math.max(0, centavos((baseIcmsSt * numero('percentualIcmsSt')) / 100 - valorIcms)) : 0,
      baseIcmsSt,
      descontoConveniosEstaduais: desconto,
      descontoIsencaoIcms: desconto,
      percentualMvaIcmsSt: numero('percentualMvaIcmsSt'),
    })
  })
}

const centavos = (valor: number) => Math.round((valor + Number.EPSILON) * 100) / 100
