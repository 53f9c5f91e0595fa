/** The form of one item. It works on the order's own item: every change holds, however the screen is left. */
import { computed, shallowReactive } from 'vue'
import { Log } from '@/base/log/Log'
import { Mensagem } from '@/base/mensagem/Mensagem'
import { mostraFalha } from '@/base/mensagem/mostraFalha'
import { navegacao } from '@/base/navegacao/navegacao'
import { Configuracoes } from '@/empresa/configuracoes/Configuracoes'
import { type AlteracaoCampo, copiaCampos } from '@/empresa/configurador/camposFormulario'
import { calculaTotalGradeFechada, divisaoDe } from '@/modulos/grade/GradeFechadaAceitacao'
import { ListaPrecoPedido } from '@/modulos/lista-preco/ListaPrecoPedido'
import { ListaPrecoValorFixoValidacao } from '@/modulos/lista-preco/limites/ListaPrecoValorFixo'
import type { OpcaoLista } from '@/modulos/lista-preco/precos/precosLista'
import { PedidoItemInicializadorDesconto } from '@/modulos/pedido/calculo/PedidoItemInicializadorDesconto'
import type { ObjetoItem } from '@/modulos/pedido/ObjetoItem'
import { aceitaGrade } from '../grade/aceitaGrade'
import { acaoMargem } from '../marcadores/legendas'
import { type ConfiguracoesItens, carregaConfiguracoes } from './configuracoesItens'
import { acaoDesconto, acaoValorLiquido } from './descontoItem'
import { criaPrecoItem } from './precoItem'

const { SIM_ITEM_NAO_PROMOCIONAL } = Configuracoes.constantes.ACEITA_VALOR_UNITARIO
const SEM_VALOR_LIQUIDO = 'O Kandoro não está configurado para aceitar a alteração do valor unitário líquido!'

/** Settles once the form knows its rules, so that no field is ever open that should be locked. */
export async function PedidoItemDetalheController(item: ObjetoItem, isConsulta = false) {
  const { pedido, produto = { idProduto: item.idProduto ?? 0 } } = item
  const configuracoes: Partial<ConfiguracoesItens> = (await carregaConfiguracoes().catch(Log.error)) ?? {}
  const isBotaoCalculo = !!configuracoes.isAceitaBotaoCalculo
  const preco = criaPrecoItem(item, configuracoes)
  const estado = shallowReactive({
    listas: [] as OpcaoLista[],
    /** This and the next stay undefined where the company doesn't use the feature; the layout then decides. */
    isListaValorFixo: undefined as boolean | undefined,
    utilizaBotaoGrade: undefined as boolean | undefined,
  })

  if (configuracoes.isGeraPercentualDescontoAcrescimo && item.percentualAcrescimo) {
    item.valorAcrescimoVirtual = PedidoItemInicializadorDesconto.calculaValorAcrescimo(item)
  }
  preco.calculaItem()
  await Promise.all([carregaListas(), verificaListaPrecoFixa(), loadUtilizaBotaoGrade().catch(Log.error)])

  async function carregaListas(): Promise<void> {
    estado.listas = await ListaPrecoPedido.montaLista(pedido.listasPreco, produto)
  }

  async function verificaListaPrecoFixa(): Promise<void> {
    if (!(await Configuracoes.isUtilizaListaPromocionalValorFixo().catch(Log.error))) return
    const { idListaPrecoProduto } = item
    const isFixa = await ListaPrecoValorFixoValidacao.isListaValorFixo(idListaPrecoProduto).catch(Log.error)
    if (isFixa !== undefined && item.idListaPrecoProduto === idListaPrecoProduto) estado.isListaValorFixo = isFixa
  }

  async function loadUtilizaBotaoGrade(): Promise<void> {
    const { isAceitaGrade = false, isAceitaGradeFechada = false } = configuracoes
    if (!isAceitaGrade && !isAceitaGradeFechada) return
    const divisao = await divisaoDe({ isAceitaGrade, isAceitaGradeFechada }, produto, item.idGradeFechada)
    estado.utilizaBotaoGrade = !!divisao
  }

  async function acaoGrade(): Promise<void> {
    const { combinacao, itensGrade, quantidade } = item
    const aceita = await aceitaGrade({ produto, combinacao, item, itensGrade, quantidade })
    if (!aceita) return
    if (aceita.quantidade === item.quantidade) {
      item.itensGrade = aceita.itensGrade
      return
    }
    const quantidadeCaixa = calculaTotalGradeFechada(aceita.itensGrade).caixasGrade
    await preco.alteraQuantidade({
      ...aceita,
      ...(configuracoes.isAceitaGradeFechada && item.idGradeFechada && { quantidadeCaixa }),
    })
  }

  async function alteraListaPreco(): Promise<void> {
    await preco.alteraListaPreco()
    await verificaListaPrecoFixa()
  }

  async function aceitaDesconto(): Promise<void> {
    aplica(await acaoDesconto(item, isBotaoCalculo))
  }

  /** In a consulted order the pop-ups are only read. */
  function aplica(valores: Partial<ObjetoItem> | undefined): void {
    if (!valores || isConsulta) return
    Object.assign(item, valores)
    preco.alteraValores()
  }

  async function aceitaValorLiquido(): Promise<void> {
    if (isPrecoPromocionalFixo() && !isConsulta) return
    if (!configuracoes.isInicializaDescontoValorUnitarioLiquido) await Mensagem.alerta(SEM_VALOR_LIQUIDO)
    else aplica(await acaoValorLiquido(item, isBotaoCalculo))
  }

  function isPrecoPromocionalFixo(): boolean {
    return configuracoes.getAceitaValorUnitario === SIM_ITEM_NAO_PROMOCIONAL && !!item.carregadoPrecoPromocional
  }

  // The form keeps the last `disabled` that it was given, so the layout's own must be passed when a promotion ends.
  const isPrecoFixoNoLayout = !!copiaCampos('ItemPedido').find(({ name }) => name === 'valorUnitario')?.disabled
  const campos = computed((): AlteracaoCampo[] => {
    const { listas, isListaValorFixo, utilizaBotaoGrade } = estado
    const isPrecoFixo =
      configuracoes.isInicializaDescontoValorUnitarioLiquido || isPrecoPromocionalFixo() || isListaValorFixo
    const se = (condicao: unknown, campo: AlteracaoCampo) => (condicao ? [campo] : [])
    return [
      ...['valorUnitario', 'valorAcrescimo', 'valorDesconto', 'curso'].map((name) => ({
        name,
        onChange: preco.alteraValores,
      })),
      { name: 'quantidade', onChange: preco.alteraQuantidade },
      { name: 'idListaPrecoProduto', valores: listas, onChange: alteraListaPreco },
      { name: 'percentualAcrescimo', onChange: preco.onChangePercentualAcrescimo },
      { name: 'percentualDesconto', onChange: preco.onChangePercentualDesconto, acao: aceitaDesconto },
      { name: 'valorUnitarioLiquido', acao: aceitaValorLiquido },
      { name: 'valorUnitario', disabled: isPrecoFixo ?? isPrecoFixoNoLayout },
      ...se(utilizaBotaoGrade !== undefined, { name: 'quantidade', acao: acaoGrade, disabled: utilizaBotaoGrade }),
      ...se(configuracoes.isGeraPercentualDescontoAcrescimo, {
        name: 'valorAcrescimoVirtual',
        disabled: false,
        onChange: preco.onChangeValorAcrescimoVirtual,
      }),
      ...se(configuracoes.utilizaMargemLucro, {
        name: 'valorTotalLiquido',
        acao: acaoMargem,
        margem: item.margemLucroEnquadramento,
      }),
    ]
  })

  return {
    campos,
    utilizaFaixaListaPreco: !!configuracoes.isUtilizaFaixasListaPreco,
    /** The types that the item may be given; none where it must keep the order's. */
    transacoes:
      (configuracoes.utilizaTipoTransacao && !configuracoes.isTipoTransacaoUnicaPedido && configuracoes.transacoes) ||
      [],

    alteraTipoTransacao(valor: string): void {
      item.tipoTransacao = Number(valor)
    },

    consultaFaixasListaPreco(): void {
      const parametros = { produto, listasDisponiveis: pedido.listasPreco }
      navegacao.vai('home-menu-lateral.pedido-manutencao.item-faixa-lista-preco', parametros)
    },

    async prosseguir(): Promise<void> {
      const permaneceu = navegacao.vigiaPermanencia()
      try {
        await item.validar()
      } catch (erro) {
        return mostraFalha(erro)
      }
      item.calculaTributacao().catch(() => {})
      if (permaneceu()) navegacao.vai('home-menu-lateral.pedido-manutencao.item', {}, { volta: true })
    },
  }
}
