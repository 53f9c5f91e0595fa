/** What the representative looks up, shows or shares from the product browser, which stays as it is meanwhile. */
import { arrowDown, arrowUp, bookmarkOutline, clipboardOutline, shuffle } from 'ionicons/icons'
import { navegacao } from '@/base/navegacao/navegacao'
import { abreOpcoes } from '@/componentes/abreOpcoes'
import { Imagem } from '@/empresa/imagem/Imagem'
import type { Ficha } from '@/modulos/pedido/produtos/leFichas'
import { opcoesVitrine } from '@/telas/produto/opcoesVitrine'
import { criaVitrine, type LinhaVitrine } from '@/telas/produto/vitrine'
import { showLegendas } from '../marcadores/legendas'
import type { EstadoBrowser } from './estadoBrowser'
import type { ListagemProdutos } from './listagemProdutos'

const MOLDURA = 'home-menu-lateral.pedido-manutencao'

export function criaConsultasProduto({ pedido, configuracoes, fichas }: EstadoBrowser, { lista }: ListagemProdutos) {
  const vitrine = criaVitrine<LinhaVitrine & { idProduto: number }>(
    'Produto',
    ({ idProduto }) => String(idProduto),
    Imagem.buscaImagensProduto,
  )

  function consultaMarcador(): Promise<void> {
    return showLegendas({
      exibeCompradoAnteriormente: configuracoes.isExibeCompradoAnteriormente,
      possuiItemPrecoPromocional: fichas.todas().some(({ escolha }) => escolha.carregadoPrecoPromocional),
      isUtilizaListaPrecoClienteCarregaProdutosForaLista:
        configuracoes.isUtilizaListaPrecoClienteCarregaProdutosForaLista ||
        configuracoes.isUtilizaListaPrecoClienteCarregaProdutosListaPadrao,
      utilizaMargemLucro: configuracoes.utilizaMargemLucro,
      utilizaSaldoFlex: configuracoes.isUtilizaSaldoFlex,
    })
  }

  return {
    showMenuOpcoes: () =>
      abreOpcoes([
        {
          texto: 'Consulta Itens Inclusos',
          icone: clipboardOutline,
          acao: () => navegacao.vai(`${MOLDURA}.item`, { actionItem: 'consultar' }),
        },
        { texto: 'Consulta Legendas', icone: bookmarkOutline, acao: consultaMarcador },
        { texto: 'Ordenação', icone: shuffle, acao: lista.alternaOrdem },
        { texto: 'Rolar Início', icone: arrowUp, acao: () => lista.rolagem?.inicio() },
        { texto: 'Rolar Fim', icone: arrowDown, acao: () => lista.rolagem?.fim() },
      ]),

    async abrePopover({ produto, imagem }: Ficha): Promise<void> {
      const { exibeImagemProduto } = configuracoes
      const linha = { ...produto, primeiraImagemShare: exibeImagemProduto ? imagem?.img : undefined }
      await abreOpcoes(opcoesVitrine(vitrine, linha, exibeImagemProduto))
      lista.rolagem?.fechaAcoes()
    },

    consultaProduto: (idProduto: number) =>
      vitrine.abreDetalhe(
        { idProduto },
        'home-menu-lateral.produto-detalhe',
        { idProduto },
        configuracoes.exibeImagemProduto,
      ),

    async consultaComposicao({ produto }: Ficha): Promise<void> {
      navegacao.vai(`${MOLDURA}.item-composicao`, { produto })
    },

    async consultaHistoricoVenda({ produto }: Ficha): Promise<void> {
      navegacao.vai(`${MOLDURA}.item-historico`, { produto })
    },

    async consultaFaixasListaPreco({ produto }: Ficha): Promise<void> {
      navegacao.vai(`${MOLDURA}.item-faixa-lista-preco`, { produto, listasDisponiveis: pedido.listasPreco })
    },
  }
}
