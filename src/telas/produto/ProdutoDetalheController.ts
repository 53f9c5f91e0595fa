/*
 * Starts two reads for one product as soon as it is called, and hands the page both results next
 * to two jumps that pass the same `idProduto` on to other product screens.
 */
import { navegacao } from '@/base/navegacao/navegacao'
import { useLeitura } from '@/componentes/useLeitura'
import { Configuracoes } from '@/empresa/configuracoes/Configuracoes'
import { Produto } from '@/modulos/produto/Produto'

export function ProdutoDetalheController({ idProduto }: { idProduto: number }) {
  return {
    produto: useLeitura(Produto.carregar(idProduto)),
    utilizaAplicacao: useLeitura(Configuracoes.isUtilizaAplicacaoProduto()),
    vaiListasPreco: () => navegacao.vai('home-menu-lateral.produto-lista-preco', { idProduto }),
    vaiAplicacao: () => navegacao.vai('home-menu-lateral.produto-aplicacao', { idProduto }),
  }
}
