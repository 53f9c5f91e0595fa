/** What the representative looks up about one product without leaving the order. */
import { filtros } from '@/base/filtros/filtros'
import { Log } from '@/base/log/Log'
import { agrupa } from '@/base/utils/agrupa'
import type { Bloco } from '@/componentes/consulta/blocos'
import { criaConsulta } from '@/componentes/consulta/criaConsulta'
import { criaLista } from '@/componentes/lista/Lista'
import { buscaVarios } from '@/dados/db/buscaVarios'
import type { Produto } from '@/dados/model/produtos'
import { Combinacao } from '@/modulos/combinacao/Combinacao'
import { ListaPrecoVisaoDinamica } from '@/modulos/lista-preco/ListaPrecoVisaoDinamica'
import type { IdLista } from '@/modulos/lista-preco/produtoLista'
import { soma } from '@/modulos/pedido/calculo/numeros'
import { PrecoVenda } from '@/modulos/pedido/consultas/PrecoVenda'

/** A product's record, or a row of the product browser. */
export type ProdutoConsultado = Pick<Produto, 'idProduto' | 'casasDecimaisPreco' | 'casasDecimaisQuantidade'>

/** The components with their stock over all combinations. What can't be read of them is left out. */
export function PedidoItemComposicaoController({ idProduto }: ProdutoConsultado) {
  return criaConsulta(async () => {
    const ids = (await Combinacao.buscaItens(idProduto, 0)).map(({ idItem }) => idItem)
    const [produtos, estoques] = await Promise.all([
      buscaVarios('Produto', { idProduto: ids }).catch(Log.error),
      buscaVarios('Estoque', { idProduto: ids }).catch(Log.error),
    ])
    return ids.map((id) => {
      const isDoComponente = (linha: { idProduto: number }) => linha.idProduto === id
      const { descricao = '', referencia = '', casasDecimaisQuantidade } = produtos?.find(isDoComponente) ?? {}
      const quantidade = estoques && soma(estoques.filter(isDoComponente), (linha) => linha.quantidade)
      const estoque = estoques ? filtros.quantidade(quantidade, casasDecimaisQuantidade) : ''
      return { titulo: `${id} - ${descricao}`, referencia, estoque }
    })
  })
}

/** One block for each of `listasDisponiveis`; when there are none, for every list that prices the product. */
export function PedidoItemFaixaListaPreco(produto: ProdutoConsultado, listasDisponiveis?: readonly IdLista[]) {
  return criaLista({
    async busca() {
      const faixas = await ListaPrecoVisaoDinamica.buscar(listasDisponiveis, produto)
      return [...agrupa(faixas, (faixa) => faixa.idListaPrecoProduto).values()].map((daLista) => ({
        titulo: daLista[0]?.listaPrecoProduto.descricao ?? '',
        faixas: daLista.map(({ preco, faixa }) => [
          { rotulo: 'Preço', valor: filtros.valorUnitario(preco, produto.casasDecimaisPreco) },
          { rotulo: 'Quantidade até', valor: filtros.quantidade(faixa, produto.casasDecimaisQuantidade) },
        ]),
      }))
    },
  })
}

/** The last sale of the product to the customer of this ERP code. */
export function PedidoItemHistoricoController(produto: ProdutoConsultado, idErp: number | undefined) {
  return criaConsulta<Bloco>(async () => {
    const venda = await PrecoVenda.carregar(idErp, produto.idProduto)
    if (!venda) return []
    const valores = {
      'Preço:': filtros.valorUnitario(venda.precoVendaItem, produto.casasDecimaisPreco),
      'Quantidade:': filtros.quantidade(venda.quantidadeVendida, produto.casasDecimaisQuantidade),
    }
    return [{ titulo: String(filtros.data(venda.dataEmissao) ?? ''), valores }]
  })
}
