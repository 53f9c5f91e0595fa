/** What the representative sets of a product besides its quantities: its price list, and the fields of its pop-up. */
import { reactive } from 'vue'
import { Log } from '@/base/log/Log'
import { dialogos } from '@/base/mensagem/dialogos'
import { abrePopup } from '@/componentes/formulario/abrePopup'
import VornComboBrowserBrowser from '@/componentes/formulario/campos/VornComboBrowserBrowser.vue'
import { criaLista } from '@/componentes/lista/Lista'
import { type Opcao, VornComboBox } from '@/empresa/configurador/opcoes/VornComboBox'
import { ListaPrecoValorFixoValidacao } from '@/modulos/lista-preco/limites/ListaPrecoValorFixo'
import { numero } from '@/modulos/pedido/calculo/numeros'
import { criaItemPedido } from '@/modulos/pedido/produtos/criaItemPedido'
import {
  type CampoProduto,
  criaDadosProduto,
  derivaCampos,
  isAceitaDadosProduto,
  loadCamposDadosProduto,
  mudancasDe,
} from '@/modulos/pedido/produtos/dadosProduto'
import type { Ficha } from '@/modulos/pedido/produtos/leFichas'
import { ValidaDescontoAcrescimoMaximo } from '@/modulos/pedido/validacao/ValidaDescontoAcrescimoMaximo'
import { aceitaAumento, avisaRecusa } from './entradaQuantidades'
import type { EstadoBrowser } from './estadoBrowser'
import pagina from './pedido-item-template-produto.vue'

export function criaEntradaPreco(estado: EstadoBrowser) {
  const { configuracoes, selecao } = estado

  /** Checks each chosen combination, as each has its own standard price; without any, the product itself. */
  async function validaLimites({ escolha, itensCombinacao }: Ficha): Promise<void> {
    for (const cada of itensCombinacao.length ? itensCombinacao : [escolha]) {
      await ValidaDescontoAcrescimoMaximo.validaItem(criaItemPedido(cada, estado)[0])
    }
  }

  return {
    async escolheListaPreco({ escolha, listasDisponiveis }: Ficha): Promise<void> {
      if (configuracoes.isDesabilitaComboListaPreco || !listasDisponiveis) return
      const lista = criaLista<Opcao>({ entidade: '' })
      lista.linhas = VornComboBox.carregaOpcoesDefault(listasDisponiveis)
      const atual = escolha.idListaPrecoProduto || undefined
      const opcao = await dialogos.abre({
        componente: VornComboBrowserBrowser,
        propriedades: { lista, atual, exigeChave: !configuracoes.isPermiteNaoInformarLista },
        forma: 'tela',
      })
      if (opcao) await selecao.trocaLista(escolha, numero((opcao as Opcao).chave))
    },

    async aceitacaoDescontoAcrescimo(ficha: Ficha): Promise<void> {
      if (!isAceitaDadosProduto(ficha, configuracoes)) return
      const { escolha, produto } = ficha
      const isListaValorFixo =
        !!escolha.idListaPrecoProduto &&
        (await ListaPrecoValorFixoValidacao.isListaValorFixo(escolha.idListaPrecoProduto).catch(Log.error))
      const campos = loadCamposDadosProduto(ficha, configuracoes, !!isListaValorFixo)
      if (!campos.length || !estado.isEmFrente()) return

      const dados = reactive(criaDadosProduto(escolha, configuracoes))
      const aoMudar = (campo: CampoProduto) => derivaCampos(campo, dados, ficha, configuracoes)
      const propriedades = { produto, campos, dados, aoMudar }
      const aceita = () => aceitaAumento(escolha, dados, estado)
      if (await abrePopup({ titulo: 'Produto', pagina, propriedades, aceita, confereSoAlterados: true })) {
        await selecao.altera(escolha, mudancasDe(dados, escolha, configuracoes))
      }
      if (!estado.isEmFrente()) return
      await validaLimites(ficha).catch(avisaRecusa)
    },
  }
}
