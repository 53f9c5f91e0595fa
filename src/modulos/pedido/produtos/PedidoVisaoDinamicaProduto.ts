/** Which products an order may take. That depends on whether the company has price lists by product or by customer. */
import { BaseDados } from '@/dados/db/BaseDados'
import { BaseDadosFiltro, type Filtro, FiltroCondicao } from '@/dados/db/BaseDadosFiltro'
import type { Produto } from '@/dados/model/produtos'
import { Configuracoes } from '@/empresa/configuracoes/Configuracoes'
import { GridProcessadorExpressao } from '@/empresa/configurador/GridProcessadorExpressao'
import { TipoJuncao } from '@/empresa/configurador/TipoJuncao'
import { VisaoDinamica } from '@/empresa/configurador/VisaoDinamica'
import { VisaoDinamicaJuncao } from '@/empresa/configurador/VisaoDinamicaJuncao'
import type { LinhaVisao } from '@/empresa/configurador/VisaoDinamicaSQL'
import { ListaPrecoCliente } from '@/modulos/lista-preco/ListaPrecoCliente'
import { ListaPrecoProduto } from '@/modulos/lista-preco/ListaPrecoProduto'
import type { IdLista } from '@/modulos/lista-preco/produtoLista'
import type { ObjetoPedido } from '../ObjetoPedido'

export const LAYOUT_PRODUTOS = 'ProdutoBrowserItem'

/** A product with the columns that its texts are made of and no others: there may be 20,000 of them. */
export type LinhaProduto = Pick<Produto, 'idProduto'>

export type PedidoProdutos = Pick<
  ObjetoPedido,
  'idCliente' | 'idRepresentante' | 'idListaPrecoProduto' | 'listasPreco' | 'cliente'
>

/** The tables in which a product must have a row, and what these rows must meet. */
interface Restricao {
  tabelas: string[]
  filtro: Filtro
}

const MODO = Configuracoes.constantes.TIPO_LISTA_PRECO

export const PedidoVisaoDinamicaProduto = {
  /** With a limit, gives the first rows of the unlimited result. Doesn't change `filtro`. */
  async buscar(filtro: Filtro, agrupador: string | undefined, pedido: PedidoProdutos): Promise<LinhaProduto[]> {
    const { valor: modo } = await Configuracoes.isUtilizaListaPrecoClienteBuscaProdutos()
    const executa = (restricao: Restricao) =>
      VisaoDinamica.buscarDados<LinhaProduto>(
        LAYOUT_PRODUTOS,
        restricao.filtro,
        agrupador,
        montaDados(filtro, agrupador, restricao),
      )

    if (modo === MODO.CLIENTE_CARREGA_PRODUTOS_FORA_LISTA) return executa({ tabelas: [], filtro })
    if (modo === MODO.CLIENTE_CARREGA_PRODUTOS_LISTA_PADRAO && pedido.cliente.idListaPreco) {
      const padrao = await buscaLista(pedido.cliente.idListaPreco)
      return buscaUniao(filtro, agrupador, [doCliente(filtro, pedido), dasListas(filtro, padrao)])
    }
    if (modo === MODO.CLIENTE || modo === MODO.CLIENTE_CARREGA_PRODUTOS_LISTA_PADRAO) {
      return executa(doCliente(filtro, pedido))
    }
    const { idListaPrecoProduto, listasPreco = [] } = pedido
    return executa(dasListas(filtro, idListaPrecoProduto ? await buscaLista(idListaPrecoProduto) : listasPreco))
  },
}

/** Without any list, every product. */
function dasListas(original: Filtro, listas: readonly IdLista[]): Restricao {
  if (!listas.length) return { tabelas: [], filtro: original }
  const tabela = 'ItemListaPrecoProduto'
  const ids = listas.map(({ idListaPrecoProduto }) => idListaPrecoProduto)
  const filtro = BaseDadosFiltro.create(original).addFiltroEm(`${tabela}.id_Lista_Preco_Produto`, ids)
  return { tabelas: [tabela], filtro: ListaPrecoProduto.adicionaFiltroListaAtiva(filtro, tabela) }
}

function doCliente(original: Filtro, { idCliente }: PedidoProdutos): Restricao {
  const tabelas = ['ItemListaPrecoCliente', 'FaixaListaPrecoCliente']
  const filtro = BaseDadosFiltro.create(original)
  for (const tabela of tabelas) filtro.addFiltro(`${tabela}.id_Cliente`, FiltroCondicao.IGUAL, idCliente)
  return { tabelas, filtro: ListaPrecoCliente.adicionaFiltroListaAtiva(filtro, 'ItemListaPrecoCliente') }
}

/** What any of the restrictions lets through, by product id; each product or group once. */
async function buscaUniao(filtro: Filtro, agrupador: string | undefined, restricoes: Restricao[]) {
  const partes = await Promise.all(
    restricoes.map((restricao) =>
      VisaoDinamica.buscarVisao<LinhaProduto & LinhaVisao>(montaDados(filtro, agrupador, restricao), restricao.filtro, [
        'idProduto',
      ]),
    ),
  )
  const grupo = agrupador && agrupador.charAt(0).toLowerCase() + agrupador.slice(1)
  const chave = (linha: LinhaVisao) => (grupo && linha[grupo] ? JSON.stringify(linha[grupo]) : linha.idProduto)
  const unicas = [...new Map(partes.flat().map((linha) => [chave(linha), linha])).values()]
  const linhas = unicas.sort((a, b) => a.idProduto - b.idProduto).slice(0, filtro.getLimit() || undefined)
  return GridProcessadorExpressao.processaAoLer(LAYOUT_PRODUTOS, linhas, agrupador)
}

function montaDados(filtro: Filtro, agrupador: string | undefined, { tabelas }: Restricao) {
  const visao = VisaoDinamicaJuncao.create('Produto').addAgrupador(LAYOUT_PRODUTOS, agrupador, filtro)
  for (const tabela of tabelas) visao.addJuncao(TipoJuncao.INNER, tabela, ['id_Produto']).addGroupBy('id_Produto')
  return visao.getDados()
}

function buscaLista(idListaPrecoProduto: number): Promise<IdLista[]> {
  return BaseDados.buscar('ListaPrecoProduto', { idListaPrecoProduto })
}
