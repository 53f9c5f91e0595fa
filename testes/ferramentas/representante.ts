/** A representative who takes an order through the screens' controllers, and agrees to every plain question. */
import { expect, onTestFinished } from 'vitest'
import { dialogos } from '@/base/mensagem/dialogos'
import { navegacao } from '@/base/navegacao/navegacao'
import { BaseDados } from '@/dados/db/BaseDados'
import { type AlteracaoCampo, aplicaCampos, copiaCampos } from '@/empresa/configurador/camposFormulario'
import type { LinhaCaixa } from '@/modulos/grade/GradeFechadaAceitacao'
import type { ObjetoItem } from '@/modulos/pedido/ObjetoItem'
import { PedidoAdicionaisController } from '@/telas/pedido/adicionais/PedidoAdicionaisController'
import { PedidoDescontosController } from '@/telas/pedido/capa/PedidoDescontosController'
import { voltaCapa } from '@/telas/pedido/capa/voltaCapa'
import { PedidoBrowserClienteController } from '@/telas/pedido/cliente/PedidoBrowserClienteController'
import { PedidoItemDetalheController } from '@/telas/pedido/itens/PedidoItemDetalheController'
import type { JanelaCombinacoes } from '@/telas/pedido/produtos/janelaCombinacoes'
import {
  type Browser,
  PedidoProdutoBrowserItemController,
} from '@/telas/pedido/produtos/PedidoProdutoBrowserItemController'
import { aguardaTela, digita } from './browserProdutos'
import { abrePedido, type PedidoAberto, telaAtual } from './capa'
import { idLocal } from './pedidos'
import { aguardaDialogo } from './popups'

export type Representante = Awaited<ReturnType<typeof novoRepresentante>>
export type NosProdutos = ReturnType<typeof nosProdutos>

/** Stands on the customer choice of a new order. Every step of his ends on the order's header. */
export async function novoRepresentante(tipoTransacaoPadrao?: number) {
  const mensagens: string[] = []
  onTestFinished(
    dialogos.acompanha((abertos) => {
      const ultimo = abertos.at(-1)
      if (!ultimo || ultimo.componente) return
      mensagens.push(ultimo.corpo ?? '')
      ultimo.fecha(true)
    }),
  )
  let aberto: PedidoAberto = await abrePedido({ action: 'incluir', tipoTransacaoPadrao })

  async function naCapa(): Promise<void> {
    voltaCapa()
    await aberto.capa.entra()
  }

  /** Gives the order's id. Online he lets the taxes arrive first. */
  async function salva(): Promise<number> {
    const { pedido } = aberto
    if (pedido.emMemoria.isCalculaTributacao) await expect.poll(() => pedido.possuiDadosTributacao).toBe(true)
    await aberto.salva()
    if (telaAtual() === 'capa') throw new Error(`The order was not saved: ${mensagens.at(-1)}`)
    return pedido.idGravado as number
  }

  return {
    salva,

    /** By the server's id. */
    async cliente(idBlv: number): Promise<void> {
      if (telaAtual() === 'capa') aberto.capa.aceitacaoBrowserCliente()
      await PedidoBrowserClienteController(aberto.moldura).selecionarCliente({ idCliente: await idLocal(idBlv) })
      await naCapa()
    },

    /** Chooses in the additional data, one field after the other, and confirms. */
    async adicionais(...escolhas: object[]): Promise<void> {
      aberto.capa.abre('adicionais')
      const tela = PedidoAdicionaisController(aberto.moldura)
      await tela.carga
      await preenche('PedidoAdicionais', aberto.pedido, () => tela.campos.value, escolhas)
      await tela.prosseguir()
      await naCapa()
    },

    /** Taps a direction of the header's percentages, and confirms. */
    async direcao(tipo: 1 | 2): Promise<void> {
      aberto.capa.abre('descontos')
      const tela = PedidoDescontosController(aberto.moldura)
      // A tap comes after the screen has read its setting.
      await BaseDados.buscar('Configuracoes')
      await tela.selecionaTipoPercentualCondicaoPagamento(tipo)
      await tela.prosseguir()
      await naCapa()
    },

    /** Works in the product browser, and includes what is chosen. */
    async produtos(trabalho: (produtos: NosProdutos) => Promise<unknown>): Promise<void> {
      aberto.capa.abre('item')
      navegacao.vai('home-menu-lateral.pedido-manutencao.produto-browser-item-detalhe')
      const tela = PedidoProdutoBrowserItemController(aberto.pedido, {})
      await tela.abre()
      const browser = tela.browser.value as Browser
      await trabalho(nosProdutos(browser))
      await browser.prosseguir()
      if (telaAtual() !== 'item') throw new Error(`Nothing was included: ${mensagens.at(-1)}`)
      await naCapa()
    },

    /** Types into the form of the item at this position, and goes back without confirming. */
    async item(posicao: number, ...digitados: object[]): Promise<void> {
      const item = aberto.pedido.itens[posicao] as ObjetoItem
      aberto.capa.abre('item')
      navegacao.vai('home-menu-lateral.pedido-manutencao.item-detalhe', { sequencia: item.sequencia })
      const tela = await PedidoItemDetalheController(item)
      await preenche('ItemPedido', item, () => tela.campos.value, digitados)
      await naCapa()
    },

    /** Saves the order, and opens it again from the pending ones. */
    async reabre(): Promise<void> {
      aberto = await abrePedido({ action: 'alterar', idPedido: await salva() })
    },
  }
}

function nosProdutos(browser: Browser) {
  return {
    browser,
    quantidade: (id: number, quantidade: number) =>
      digita(browser.aceitacaoQuantidade(id), 'Quantidade', { quantidade }),
    dados: (id: number, valores: object) => digita(browser.aceitacaoDescontoAcrescimo(id), 'Produto', valores),

    async lista(id: number, chave: number): Promise<void> {
      const toque = browser.escolheListaPreco(id)
      ;(await aguardaTela('exigeChave')).fecha({ chave })
      await toque
    },

    /** So many boxes of each kind that the product has. */
    async caixas(id: number, ...caixas: number[]): Promise<void> {
      const toque = browser.aceitacaoGrade(id)
      const { pagina, fecha } = await aguardaDialogo<{ linhas: LinhaCaixa[] }>('Grade Fechada')
      const tipos = [...new Set(pagina.linhas.map(({ idGradeFechada }) => idGradeFechada))]
      for (const linha of pagina.linhas) {
        linha.quantidade = (linha.quantidadeTamanho ?? 0) * (caixas[tipos.indexOf(linha.idGradeFechada)] ?? 0)
      }
      fecha(true)
      await toque
    },

    /** A quantity for each of the product's first colours. */
    async cores(id: number, ...quantidades: number[]): Promise<void> {
      const toque = browser.aceitaCombinacao(id)
      const { janela, fecha } = await aguardaTela<{ janela: JanelaCombinacoes }>('janela')
      for (const [posicao, linha] of janela.lista.visiveis.slice(0, quantidades.length).entries()) {
        await digita(janela.aceitaQuantidadeCominacao(linha), 'Quantidade', { quantidade: quantidades[posicao] })
      }
      fecha(true)
      await toque
    },
  }
}

/** As a form does it: the value goes into the record, and then its field reacts. */
async function preenche(layout: string, registro: object, alteracoes: () => AlteracaoCampo[], valores: object[]) {
  for (const [nome, valor] of valores.flatMap(Object.entries)) {
    const campos = copiaCampos(layout)
    aplicaCampos(campos, alteracoes())
    Object.assign(registro, { [nome]: valor })
    await campos.find(({ name }) => name === nome)?.onChange?.()
  }
}
