/*
 * Supplies a product's detail view with two readings made through `useLeitura` and two navigation
 * callbacks that pass the same product id on. An id of 0 yields no product.
 */
import { useLeitura } from '@/componentes/useLeitura'
import { Configuracoes } from '@/modulos/configuracoes/Configuracoes'
import { navegacao } from '@/modulos/navegacao/navegacao'
import { Produto } from './Produto'

export function ProdutoDetalheController({ idProduto }: { idProduto: number }) {
  return {
    produto: useLeitura(Produto.carregar(idProduto)),
    utilizaAplicacao: useLeitura(Configuracoes.isUtilizaAplicacaoProduto()),
    vaiListasPreco: () => navegacao.vai('home-menu-lateral.produto-lista-preco', { idProduto }),
    vaiAplicacao: () => navegacao.vai('home-menu-lateral.produto-aplicacao', { idProduto }),
  }
}
