/** The rest of the order's header, in the form that the company lays out. Opening it changes nothing that was chosen. */
import { computed, shallowRef } from 'vue'
import { Log } from '@/base/log/Log'
import { Mensagem } from '@/base/mensagem/Mensagem'
import { mostraFalha, mostraFalhaAo } from '@/base/mensagem/mostraFalha'
import { Falha } from '@/base/utils/Falha'
import { TIPO_VENCIMENTO } from '@/dados/model/condicoes'
import { Configuracoes } from '@/empresa/configuracoes/Configuracoes'
import type { AlteracaoCampo } from '@/empresa/configurador/camposFormulario'
import { ListaPreco } from '@/modulos/lista-preco/ListaPreco'
import { ListaPrecoPedido } from '@/modulos/lista-preco/ListaPrecoPedido'
import { CondicaoPagamentoAcrescimo } from '@/modulos/pedido/condicoes/CondicaoPagamentoAcrescimo'
import { DESCONTOS_ESPECIAIS, DescontoEspecial } from '@/modulos/pedido/condicoes/DescontoEspecial'
import { validaCondicaoPagamento, validaDataEntrega, validaEspecieSaida } from '@/modulos/pedido/validacao/validaCapa'
import { recarregaPrecosListasItens } from '../capa/recarregaPrecos'
import { voltaCapa } from '../capa/voltaCapa'
import type { MolduraPedido } from '../PedidoController'
import { buscaCamposAdicionais } from './camposAdicionais'

export function PedidoAdicionaisController({ pedido, action }: MolduraPedido) {
  const camposLidos = shallowRef<AlteracaoCampo[]>([])
  /** What the order's percentages were taken from: a field also reports the choice that it had already. */
  const { idCondicaoPagamento, idDescontoEspecial, idDescontoEspecial2 } = pedido
  const aplicados = { idCondicaoPagamento, idDescontoEspecial, idDescontoEspecial2 }
  /** The header's list at the opening: whatever is changed after the list, the items still cost what they did then. */
  const listaPrecoProdutoAtual = pedido.idListaPrecoProduto

  const carga = carrega().catch(Log.error)

  async function carrega(): Promise<void> {
    const [campos, permiteAVista] = await Promise.all([
      buscaCamposAdicionais(pedido),
      Configuracoes.isCondicaoPagamentoPermiteAVista(),
    ])
    camposLidos.value = campos
    const aVista = pedido.listaCondicoesPagamento?.find((opcao) => opcao.tipoVencimento === TIPO_VENCIMENTO.A_VISTA)
    if (permiteAVista && aVista && !pedido.idCondicaoPagamento && action !== 'consultar') {
      pedido.idCondicaoPagamento = aVista.chave
      return alteraCondicao()
    }
    await ListaPrecoPedido.atualizaListasValidas(pedido)
  }

  function listaValida(): number {
    const { listasPreco, idListaPrecoProduto = 0 } = pedido
    return ListaPreco.containsListaPreco(listasPreco, idListaPrecoProduto) ? idListaPrecoProduto : 0
  }

  /** The valid lists depend on the term and on both freight types. */
  async function recarregaListas(): Promise<void> {
    await ListaPrecoPedido.atualizaListasValidas(pedido)
    pedido.idListaPrecoProduto = listaValida()
  }

  async function alteraCondicao(): Promise<void> {
    const id = pedido.idCondicaoPagamento
    if (id === aplicados.idCondicaoPagamento) return
    aplicados.idCondicaoPagamento = id
    const [dados] = await Promise.all([CondicaoPagamentoAcrescimo.carregaDados(id), recarregaListas().catch(Log.error)])
    if (id === pedido.idCondicaoPagamento) CondicaoPagamentoAcrescimo.aplica(dados, pedido)
  }

  async function alteraDescontoEspecial(campos: (typeof DESCONTOS_ESPECIAIS)[number]): Promise<void> {
    const id = pedido[campos.id]
    if (id === aplicados[campos.id]) return
    aplicados[campos.id] = id
    pedido[campos.percentual] = 0
    try {
      const [desconto] = id ? await DescontoEspecial.busca(id) : []
      if (id === pedido[campos.id]) pedido[campos.percentual] = desconto?.percentualDesconto ?? 0
    } catch (erro) {
      // The field must not show a discount that the prices lack.
      if (id === pedido[campos.id]) pedido[campos.id] = aplicados[campos.id] = 0
      await mostraFalhaAo('aplicar o desconto especial', erro)
    }
  }

  const reacoes: AlteracaoCampo[] = [
    { name: 'idCondicaoPagamento', onChange: alteraCondicao },
    { name: 'tipoFrete', onChange: recarregaListas },
    { name: 'tipoFreteRedespacho', onChange: recarregaListas },
    ...DESCONTOS_ESPECIAIS.map((campos) => ({ name: campos.id, onChange: () => alteraDescontoEspecial(campos) })),
  ]

  async function valida(): Promise<void> {
    validaDataEntrega(pedido)
    await validaCondicaoPagamento(pedido)
    await ListaPrecoPedido.validaTransportePedidoListaPreco(pedido, pedido.idListaPrecoProduto)
    await validaEspecieSaida(pedido)
  }

  async function ofereceNovosPrecos(): Promise<void> {
    const { idListaPrecoProduto, itens } = pedido
    const isAlterada = idListaPrecoProduto && idListaPrecoProduto !== listaPrecoProdutoAtual
    if (!isAlterada || !itens.length || !(await Configuracoes.isRecarregaPrecosTrocaLista())) return
    if (!(await Mensagem.confirmacao('A lista de preços foi alterada. Deseja recarregar o preço dos itens?'))) return
    const anteriores = itens.map((item) => item.idListaPrecoProduto)
    for (const item of itens) item.idListaPrecoProduto = idListaPrecoProduto
    try {
      await recarregaPrecosListasItens(pedido)
    } catch (erro) {
      // No item may name one list and cost what another says.
      for (const [i, item] of itens.entries()) item.idListaPrecoProduto = anteriores[i]
      throw new Falha('Não foi possível recarregar o preço dos itens!', erro)
    }
  }

  return {
    /** Settles when the fields have their options; never fails. */
    carga,

    campos: computed((): AlteracaoCampo[] => {
      const listas = pedido.listasPreco ?? []
      const valores = listas.map(({ idListaPrecoProduto, descricao = '' }) => ({
        chave: idListaPrecoProduto,
        valor: descricao,
      }))
      return [...reacoes, ...camposLidos.value, { name: 'idListaPrecoProduto', valores }]
    }),

    async prosseguir(): Promise<void> {
      await carga
      // The field has shown a list that isn't valid as no choice.
      pedido.idListaPrecoProduto = listaValida()
      try {
        await valida()
        await ofereceNovosPrecos()
      } catch (erro) {
        return mostraFalha(erro)
      }
      pedido.calculaTributacao().catch(() => {})
      voltaCapa()
    },

    /** Both back buttons. They check nothing, but the list that was chosen stays on the order, and so does its question. */
    voltar: () => ofereceNovosPrecos().then(voltaCapa, mostraFalha),
  }
}
