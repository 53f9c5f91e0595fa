/** Which price lists an order, or a customer's product mix, may use. */
import type {
  ListaPrecoProduto as RegistroLista,
  CondicaoListaPrecoProduto as RegistroVinculo,
} from '@/dados/model/precos'
import { Configuracoes } from '@/empresa/configuracoes/Configuracoes'
import { CondicaoListaPrecoProduto } from '../CondicaoListaPrecoProduto'
import { type FretesPedido, ListaPreco } from '../ListaPreco'
import { ListaPrecoCliente } from '../ListaPrecoCliente'
import { isDentroDaValidade, ListaPrecoProduto } from '../ListaPrecoProduto'
import { ListaPrecoRepresentante, ListaPrecoRepresentanteValidacao } from '../ListaPrecoRepresentante'
import type { ProdutoLista } from '../produtoLista'
import { type ClienteListas, ListasPrecoAdicionais } from './ListasPrecoAdicionais'

/** The fields of an order that decide its lists. */
export interface PedidoListas extends FretesPedido {
  idRepresentante?: number
  cliente?: ClienteListas
  idCondicaoPagamento?: number
}

/** The same with the lists that it may use, and the one on its header. */
export interface PedidoComLista extends PedidoListas {
  listasPreco?: RegistroLista[]
  /** 0 or missing without one. */
  idListaPrecoProduto?: number
  /** The one that it has lost to its term or freight. */
  listaRetirada?: number
  idCliente?: number
  itens: readonly ProdutoLista[]
}

export interface ListasValidas {
  /** What the order may use: its `listasPreco`. */
  pedido: RegistroLista[]
  /** The representative's lists that are in force: the payment terms on offer follow from them. */
  representante: RegistroLista[]
  /** The ties of the order's payment term; all ties while it has none. */
  condicao: RegistroVinculo[]
  /** The lists that `ListasPrecoAdicionais` allows. For an order, empty means no restriction. */
  adicionais: RegistroLista[]
  configuracoes: { isUtilizaListaPrecoCondicaoPagamento: boolean; isUtilizaMixProdutos: boolean }
}

/** The newest `atualizaListasValidas` of each order. */
const atualizacoes = new WeakMap<object, Promise<void>>()

export const listasValidas = {
  /** The lists for the order as it is at the call; the order isn't changed. Fails when a read does. */
  carregaListasValidas(pedido: PedidoListas): Promise<ListasValidas> {
    const { idRepresentante, cliente, idCondicaoPagamento, tipoFrete, tipoFreteRedespacho } = pedido
    const retrato = { idRepresentante, cliente, idCondicaoPagamento, tipoFrete, tipoFreteRedespacho }
    return carrega(retrato, ListasPrecoAdicionais.getListasDisponiveisPedido)
  },

  /**
   * Sets `pedido.listasPreco`, after a change of the payment term or of a freight type. When calls overlap the last one
   * wins, and the earlier ones wait for it. After a failure the order keeps its lists.
   */
  atualizaListasValidas(pedido: PedidoListas & { listasPreco?: RegistroLista[] }): Promise<void> {
    const esta: Promise<void> = listasValidas.carregaListasValidas(pedido).then(async (listas) => {
      const ultima = atualizacoes.get(pedido)
      if (ultima === esta) pedido.listasPreco = listas.pedido
      else await ultima
    })
    atualizacoes.set(pedido, esta)
    return esta
  },

  /**
   * Reads once, and yields a plain function that tells which lists the order's header may have by then: its
   * `listasPreco`. While those are empty because no list restricts the order, or because lists are tied to payment terms
   * and it has no term yet, the header may keep a list that the order uses: an active one that accepts its freight types.
   * If none of those is left, an order that no list restricts may take any other. `idListaInicial` is the one that such an
   * order starts with: he can choose it again after he has emptied the field.
   */
  async preparaListasCapa(pedido: PedidoComLista, idListaInicial = 0): Promise<() => RegistroLista[]> {
    const { idRepresentante } = pedido
    const daCapa = pedido.idListaPrecoProduto || pedido.listaRetirada || idListaInicial
    const [possuiListas, isRestritoProdutos, ativas, isAcordado, lidas] = await Promise.all([
      ListaPrecoRepresentanteValidacao.isUtilizaListaPrecoRepresentante(idRepresentante),
      listasValidas.consideraListaPreco(idRepresentante),
      ListaPrecoProduto.busca(),
      ListaPrecoCliente.preparaItemAcordado(pedido),
      Configuracoes.busca(
        'isUtilizaListaPrecoCliente',
        'isUtilizaListaPrecoCondicaoPagamento',
        'isUtilizaTipoFreteValidacaoListaPreco',
        'isBloqueiaAlteracaoListaPrecoItens',
      ),
    ])
    const isLivre = !possuiListas && !isRestritoProdutos
    return () => {
      const { listasPreco = [], itens, idCondicaoPagamento } = pedido
      const isSemCondicao = lidas.isUtilizaListaPrecoCondicaoPagamento && !idCondicaoPagamento
      // Priced by customer, the items have no list, and the header's would have to match them.
      if (listasPreco.length || lidas.isUtilizaListaPrecoCliente || !(isLivre || isSemCondicao)) return listasPreco
      const emUso = itens.filter((item) => !isAcordado(item)).map((item) => item.idListaPrecoProduto)
      if (!emUso.length || !lidas.isBloqueiaAlteracaoListaPrecoItens) emUso.push(daCapa)
      const aceitas = ativas.filter(
        (lista) => !lidas.isUtilizaTipoFreteValidacaoListaPreco || ListaPreco.isAceitaFrete(pedido, lista),
      )
      const mantidas = aceitas.filter((lista) => emUso.includes(lista.idListaPrecoProduto))
      return isLivre && emUso.some(Boolean) && !mantidas.length ? aceitas.filter(isDentroDaValidade) : mantidas
    }
  },

  /** The lists for a customer's product mix, which has neither payment term nor freight types. */
  carregaListaPrecoValidasMix(idRepresentante: number | undefined, cliente: ClienteListas): Promise<ListasValidas> {
    return carrega({ idRepresentante, cliente }, ListasPrecoAdicionais.getListasDisponiveis)
  },

  /**
   * Fails with a `ValidaException` when the company tests lists against freight types and this list refuses the
   * order's. No list, or one that is inactive or gone, passes.
   */
  async validaTransportePedidoListaPreco(pedido: FretesPedido, idListaPrecoProduto?: number): Promise<void> {
    if (!idListaPrecoProduto) return
    const valida = await listasValidas.preparaValidacaoTransporte()
    valida(pedido, idListaPrecoProduto)
  },

  /** For many items: reads once, and yields `validaTransportePedidoListaPreco` as a plain function that throws. */
  async preparaValidacaoTransporte(): Promise<(pedido: FretesPedido, idListaPrecoProduto?: number) => void> {
    const ativas = (await Configuracoes.isUtilizaTipoFreteValidacaoListaPreco()) ? await ListaPrecoProduto.busca() : []
    return (pedido, id) => {
      const lista = id && ativas.find(({ idListaPrecoProduto }) => idListaPrecoProduto === id)
      if (lista) ListaPreco.validaTipoFrete(pedido, lista)
    }
  },

  /** Whether only products of the order's lists may be sold: then an order without lists has no product on offer. */
  async consideraListaPreco(idRepresentante?: number): Promise<boolean> {
    if (!(await Configuracoes.isUtilizaListaPrecoProduto())) return false
    const isRestrito = await ListaPrecoRepresentanteValidacao.isUtilizaListaPrecoRepresentante(idRepresentante)
    return isRestrito || Configuracoes.isUtilizaListaPrecoCondicaoPagamento()
  },
}

async function carrega(
  pedido: PedidoListas,
  escolheAdicionais: typeof ListasPrecoAdicionais.getListasDisponiveis,
): Promise<ListasValidas> {
  const [representante, concedidas, condicao, { isUtilizaTipoFreteValidacaoListaPreco, ...configuracoes }] =
    await Promise.all([
      ListaPrecoRepresentante.carregaListasValidas(pedido, pedido.cliente),
      ListasPrecoAdicionais.buscaListas(pedido),
      CondicaoListaPrecoProduto.buscaLista(pedido.idCondicaoPagamento),
      Configuracoes.busca(
        'isUtilizaListaPrecoCondicaoPagamento',
        'isUtilizaMixProdutos',
        'isUtilizaTipoFreteValidacaoListaPreco',
      ),
    ])
  const adicionais = escolheAdicionais(pedido.cliente, { adicionais: concedidas, configuracoes })
  const dados = { representante, condicao, adicionais, configuracoes }
  const listas = loadListasValidas(dados, pedido.idCondicaoPagamento).filter(
    (lista) => !isUtilizaTipoFreteValidacaoListaPreco || ListaPreco.isAceitaFrete(pedido, lista),
  )
  return { ...dados, pedido: listas }
}

/** Grants count only for a representative without lists, and never where lists are tied to payment terms. */
function loadListasValidas(dados: Omit<ListasValidas, 'pedido'>, idCondicaoPagamento?: number): RegistroLista[] {
  const { representante, adicionais, condicao, configuracoes } = dados
  if (!configuracoes.isUtilizaListaPrecoCondicaoPagamento) return representante.length ? representante : adicionais
  if (!idCondicaoPagamento) return []
  return representante.filter((lista) => ListaPreco.containsListaPreco(condicao, lista.idListaPrecoProduto))
}
