/** The rest of the order's header, in the form that the company lays out. Opening it changes nothing that was chosen. */
import { computed, shallowRef } from 'vue'
import { Log } from '@/base/log/Log'
import { Mensagem } from '@/base/mensagem/Mensagem'
import { mostraFalha, mostraFalhaAo } from '@/base/mensagem/mostraFalha'
import { Data } from '@/base/utils/Data'
import { TIPO_VENCIMENTO } from '@/dados/model/condicoes'
import { Configuracoes } from '@/empresa/configuracoes/Configuracoes'
import type { AlteracaoCampo } from '@/empresa/configurador/camposFormulario'
import { ListaPrecoPedido } from '@/modulos/lista-preco/ListaPrecoPedido'
import { CondicaoPagamentoAcrescimo } from '@/modulos/pedido/condicoes/CondicaoPagamentoAcrescimo'
import { DESCONTOS_ESPECIAIS, DescontoEspecial } from '@/modulos/pedido/condicoes/DescontoEspecial'
import { preparaDescontosItens } from '@/modulos/pedido/condicoes/descontosItens'
import { itensNaData, renovaDataEntrega } from '@/modulos/pedido/dataEntrega'
import { retiraDescontosExcluidos } from '@/modulos/pedido/validacao/referencias'
import { validaCondicaoPagamento, validaDataEntrega, validaEspecieSaida } from '@/modulos/pedido/validacao/validaCapa'
import { voltaCapa } from '../capa/voltaCapa'
import type { MolduraPedido } from '../PedidoController'
import { buscaCamposAdicionais } from './camposAdicionais'
import { criaListaCapa } from './listaCapa'

export function PedidoAdicionaisController({ pedido, action }: MolduraPedido) {
  const camposLidos = shallowRef<AlteracaoCampo[]>([])
  const listaCapa = criaListaCapa(pedido)
  /** The ids last applied to the order: a field fires `onChange` even when the same option is picked again. */
  const { idCondicaoPagamento, idDescontoEspecial, idDescontoEspecial2 } = pedido
  const aplicados = { idCondicaoPagamento, idDescontoEspecial, idDescontoEspecial2 }
  const trocas = { idCondicaoPagamento: 0, idDescontoEspecial: 0, idDescontoEspecial2: 0 }
  const { dataEntrega, dataEntregaPadrao } = pedido
  const isDataAceita =
    Data.isDataMaiorIgualDataAtual(dataEntrega) && Data.isDataMaiorIgualDataAtual(dataEntrega, dataEntregaPadrao)
  const naData = itensNaData(pedido)

  const carga = carrega().catch(Log.error)

  async function carrega(): Promise<void> {
    const [campos, permiteAVista] = await Promise.all([
      buscaCamposAdicionais(pedido),
      Configuracoes.isCondicaoPagamentoPermiteAVista(),
      listaCapa.carrega(),
    ])
    camposLidos.value = campos
    const aVista = pedido.listaCondicoesPagamento?.find((opcao) => opcao.tipoVencimento === TIPO_VENCIMENTO.A_VISTA)
    if (permiteAVista && aVista && !pedido.idCondicaoPagamento && action !== 'consultar') {
      pedido.idCondicaoPagamento = aVista.chave
      return alteraCondicao()
    }
    await ListaPrecoPedido.atualizaListasValidas(pedido)
  }

  /**
   * Reads the data for the id chosen in `campo` and applies it, unless a newer choice has come meanwhile. If the read
   * fails, the field goes back to its former id: it must not show a term or a discount that the prices don't include.
   */
  async function aplicaEscolha(
    campo: keyof typeof aplicados,
    tarefa: string,
    prepara: (id: number | undefined) => Promise<() => unknown>,
  ): Promise<void> {
    const id = pedido[campo]
    const troca = ++trocas[campo]
    if (id === aplicados[campo]) return
    let aplica: () => unknown
    try {
      aplica = await prepara(id)
    } catch (erro) {
      if (troca !== trocas[campo]) return Log.error(erro)
      pedido[campo] = aplicados[campo]
      return mostraFalhaAo(tarefa, erro)
    }
    if (troca !== trocas[campo]) return
    aplicados[campo] = id
    await aplica()
  }

  function alteraCondicao(): Promise<void> {
    return aplicaEscolha('idCondicaoPagamento', 'aplicar a condição de pagamento', async (id) => {
      const [dados, atualizaDesconto] = await Promise.all([
        CondicaoPagamentoAcrescimo.carregaDados(id),
        preparaDescontosItens({ ...pedido, ...aplicados }, { ...pedido, idCondicaoPagamento: id }),
      ])
      return () => {
        CondicaoPagamentoAcrescimo.aplica(dados, pedido)
        for (const item of pedido.itens) atualizaDesconto(item, item.idListaPrecoProduto)
        return listaCapa.recarrega().catch(Log.error)
      }
    })
  }

  function alteraDescontoEspecial(campos: (typeof DESCONTOS_ESPECIAIS)[number]): Promise<void> {
    return aplicaEscolha(campos.id, 'aplicar o desconto especial', async (id) => {
      const percentual = await DescontoEspecial.buscaPercentual(id)
      return () => {
        pedido[campos.percentual] = percentual ?? 0
      }
    })
  }

  /** Where items start without a date, one that equals the order's was typed: it stays while it is accepted. */
  async function alteraDataEntrega(): Promise<void> {
    if (isDataAceita && (await Configuracoes.isDataEntregaItemDigitada())) return
    for (const item of naData) item.dataEntrega = pedido.dataEntrega
  }

  const reacoes: AlteracaoCampo[] = [
    { name: 'dataEntrega', onChange: alteraDataEntrega },
    { name: 'idCondicaoPagamento', onChange: alteraCondicao },
    { name: 'idListaPrecoProduto', onChange: listaCapa.esqueceRetirada },
    { name: 'tipoFrete', onChange: listaCapa.recarrega },
    { name: 'tipoFreteRedespacho', onChange: listaCapa.recarrega },
    ...DESCONTOS_ESPECIAIS.map((campos) => ({ name: campos.id, onChange: () => alteraDescontoEspecial(campos) })),
  ]

  /** The form shows a deleted discount as empty, or not at all, while its percentage still lowers the prices. */
  async function retiraDescontos(): Promise<void> {
    const retirados = await retiraDescontosExcluidos(pedido)
    if (!retirados.length) return
    pedido.calculaValorTotal()
    for (const { id } of DESCONTOS_ESPECIAIS) aplicados[id] = pedido[id]
    const textos = retirados.map((nome) => `O ${nome} não existe mais e foi retirado do pedido.`)
    await Mensagem.alerta(textos.join('<br>'))
  }

  async function valida(): Promise<void> {
    await renovaDataEntrega(pedido)
    validaDataEntrega(pedido)
    await validaCondicaoPagamento(pedido)
    await ListaPrecoPedido.validaTransportePedidoListaPreco(pedido, pedido.idListaPrecoProduto)
    await validaEspecieSaida(pedido)
  }

  return {
    /** Settles when the fields have their options; never fails. */
    carga,

    campos: computed((): AlteracaoCampo[] => [
      ...reacoes,
      ...camposLidos.value,
      { name: 'idListaPrecoProduto', valores: listaCapa.opcoes() },
    ]),

    async prosseguir(): Promise<void> {
      await carga
      listaCapa.confere()
      try {
        await retiraDescontos()
        await valida()
        await listaCapa.ofereceNovosPrecos()
      } catch (erro) {
        return mostraFalha(erro)
      }
      pedido.calculaTributacao().catch(() => {})
      voltaCapa()
    },

    /**
     * Both back buttons. They validate nothing, but a changed list stays on the order, so they still offer new prices.
     */
    voltar: () => listaCapa.ofereceNovosPrecos().then(voltaCapa, mostraFalha),
  }
}
