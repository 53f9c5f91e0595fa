/** Grants: extra price lists that the back office allows a customer or a representative. */
import { BaseDados } from '@/dados/db/BaseDados'
import { BaseDadosFiltro, FiltroCondicao, FiltroOperacao } from '@/dados/db/BaseDadosFiltro'
import type { Conexao } from '@/dados/db/Conexao'
import { type ListaPrecoProduto, ListasPrecoAdicionaisTipo } from '@/dados/model/precos'

export interface ClienteListas {
  idCliente?: number
  /** His standard list; 0 or missing without one. */
  idListaPreco?: number
}

export interface Adicionais {
  /** There is a grant, the customer's or the representative's. */
  possui: boolean
  /** The customer has a grant. */
  possuiMix: boolean
  /** One entry a grant; missing where its list is gone. */
  cliente: (ListaPrecoProduto | undefined)[]
  representante: (ListaPrecoProduto | undefined)[]
  /** Inactive and expired lists too. */
  todas: ListaPrecoProduto[]
}

interface DadosAdicionais {
  adicionais: Adicionais
  configuracoes: { isUtilizaMixProdutos: boolean }
}

const { CLIENTE, REPRESENTANTE } = ListasPrecoAdicionaisTipo

export const ListasPrecoAdicionais = {
  /** The grants of the order's customer and representative. */
  async buscaListas(
    pedido: { cliente?: ClienteListas; idRepresentante?: number },
    conexao?: Conexao,
  ): Promise<Adicionais> {
    const filtro = BaseDadosFiltro.create()
    const concedidasA = (tipo: string, id?: number) =>
      filtro
        .beginExpression()
        .addFiltro('id_Entidade', FiltroCondicao.IGUAL, id)
        .addFiltro('Tipo', FiltroCondicao.IGUAL, tipo)
        .endExpression()
    if (pedido.cliente?.idCliente) concedidasA(CLIENTE, pedido.cliente.idCliente).addOperacao(FiltroOperacao.OR)
    concedidasA(REPRESENTANTE, pedido.idRepresentante)

    const [concessoes, todas] = await Promise.all([
      BaseDados.buscar('ListasPrecoAdicionais', filtro, conexao),
      BaseDados.buscar('ListaPrecoProduto', undefined, conexao),
    ])
    const listasDe = (tipo: string) =>
      concessoes.filter((concessao) => concessao.tipo === tipo).map(({ idListaPreco }) => encontra(todas, idListaPreco))
    const cliente = listasDe(CLIENTE)
    const representante = listasDe(REPRESENTANTE)
    return { possui: concessoes.length > 0, possuiMix: cliente.length > 0, cliente, representante, todas }
  },

  /** The customer's standard list, his grants and the representative's, each once; `todas` where nothing restricts. */
  getListasDisponiveis(
    cliente: ClienteListas | undefined,
    { adicionais, configuracoes }: DadosAdicionais,
  ): ListaPrecoProduto[] {
    const { isUtilizaMixProdutos: isMix } = configuracoes
    const padrao = encontra(adicionais.todas, cliente?.idListaPreco)
    if (!adicionais.possui) return isMix && padrao ? [padrao] : adicionais.todas
    const isRestrito = isMix ? cliente?.idListaPreco || adicionais.possuiMix : padrao
    if (!isRestrito) return adicionais.todas
    return [...new Set([padrao, ...adicionais.cliente, ...adicionais.representante])].filter((lista) => !!lista)
  },

  /**
   * `getListasDisponiveis` for an order, as copies. Where that gives all lists and there is no grant, this gives an
   * empty array: such an order may also sell products that are in no list.
   */
  getListasDisponiveisPedido(cliente: ClienteListas | undefined, dados: DadosAdicionais): ListaPrecoProduto[] {
    const listas = ListasPrecoAdicionais.getListasDisponiveis(cliente, dados)
    return listas === dados.adicionais.todas && !dados.adicionais.possui ? [] : listas.map((lista) => ({ ...lista }))
  },
}

function encontra(listas: ListaPrecoProduto[], id?: number): ListaPrecoProduto | undefined {
  return id ? listas.find((lista) => lista.idListaPrecoProduto === id) : undefined
}
