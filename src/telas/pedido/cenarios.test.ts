/** One order from the customer choice to the save under each way in which the demonstration company can work. */

import type { NomeCenario } from '@servidor/empresa/cenarios'
import { COM_PRECOS_PROPRIOS, EXEMPLO } from '@servidor/empresa/geracao/exemplos'
import { LISTA } from '@servidor/empresa/geracao/precos'
import { SEM_LISTA } from '@servidor/empresa/geracao/representantes'
import { abrePedido, telaAtual } from '@testes/ferramentas/capa'
import { iniciaVendas } from '@testes/ferramentas/pedidos'
import { aguardaDialogo } from '@testes/ferramentas/popups'
import { expect, it, onTestFinished } from 'vitest'
import { dialogos } from '@/base/mensagem/dialogos'
import { navegacao } from '@/base/navegacao/navegacao'
import { BaseDados } from '@/dados/db/BaseDados'
import { TIPO_TRANSACAO_BONIFICACAO, TIPO_TRANSACAO_VENDA } from '@/dados/model/pedidos'
import { calculaTotalConformeCaixas, type LinhaCaixa } from '@/modulos/grade/GradeFechadaAceitacao'
import { Pedido } from '@/modulos/pedido/Pedido'
import { trocaPorta } from '@/plataforma/porta'
import { rede } from '@/plataforma/rede'
import { PedidoAdicionaisController } from './adicionais/PedidoAdicionaisController'
import { PedidoBrowserClienteController } from './cliente/PedidoBrowserClienteController'
import { PedidoItemController } from './itens/PedidoItemController'
import { type Browser, PedidoProdutoBrowserItemController } from './produtos/PedidoProdutoBrowserItemController'

const JOAO = { usuario: 'joão', idRepresentante: SEM_LISTA }
/** Trousers in sizes and boxes, at 99.90, or 84.92 as agreed with João's customer; a bag in one size, at 49.90. */
const [CALCA, BOLSA] = [3, 13]

/** Fills the pop-up that a row's button opens, and confirms it. */
async function preenche<P>(aberto: Promise<void>, titulo: string, digita: (pagina: P) => unknown) {
  const { pagina, fecha } = await aguardaDialogo<P>(titulo)
  digita(pagina)
  fecha(true)
  await aberto
}

const digita = (browser: Browser, idProduto: number, quantidades: object) =>
  preenche<{ dados: object }>(browser.aceitacaoQuantidade(idProduto), 'Quantidade', ({ dados }) =>
    Object.assign(dados, quantidades),
  )

const digitaTamanho = (browser: Browser, quantidade: number) =>
  preenche<{ linhas: [object] }>(browser.aceitacaoGrade(CALCA), 'Grade', ({ linhas }) =>
    Object.assign(linhas[0], { quantidade }),
  )

interface Caso {
  cenario: NomeCenario
  perfil?: typeof JOAO
  escolhe(browser: Browser): Promise<void>
  itens: object[]
}

const CASOS: Caso[] = [
  {
    cenario: 'padrao',
    escolhe: (browser) => digitaTamanho(browser, 12),
    itens: [
      { quantidade: 12, valorUnitario: 95.9, idListaPrecoProduto: LISTA.PADRAO, itensGrade: [{ quantidade: 12 }] },
    ],
  },
  {
    cenario: 'caixas',
    escolhe: (browser) =>
      preenche<{ linhas: LinhaCaixa[] }>(browser.aceitacaoGrade(CALCA), 'Grade Fechada', ({ linhas }) =>
        calculaTotalConformeCaixas(
          linhas.filter(({ idGradeFechada }) => idGradeFechada === linhas[0]?.idGradeFechada),
          2,
        ),
      ),
    itens: [{ idProduto: CALCA, quantidadeCaixa: 2 }],
  },
  {
    cenario: 'misto',
    escolhe: (browser) => digita(browser, CALCA, { quantidade: 10, quantidadeBonificacao: 1 }),
    itens: [
      { tipoTransacao: TIPO_TRANSACAO_VENDA, quantidade: 10, itensGrade: [] },
      { tipoTransacao: TIPO_TRANSACAO_BONIFICACAO, quantidade: 1 },
    ],
  },
  {
    cenario: 'precosCliente',
    perfil: JOAO,
    escolhe: (browser) => digitaTamanho(browser, 10),
    itens: [{ quantidade: 10, valorUnitario: 84.92 }],
  },
  {
    cenario: 'minimo',
    perfil: JOAO,
    async escolhe(browser) {
      await browser.adicionaQuantidade(CALCA)
      await browser.adicionaQuantidade(BOLSA)
    },
    itens: [{ valorUnitario: 84.92 }, { valorUnitario: 49.9 }],
  },
]

it.each(CASOS)('takes an order offline and saves it under $cenario', async ({ cenario, perfil, escolhe, itens }) => {
  onTestFinished((await iniciaVendas({ cenario, produtos: 30 }, perfil)).fecha)
  onTestFinished(trocaPorta(rede, { conectada: () => false }))
  const { moldura, pedido, capa, salva } = await abrePedido({ action: 'incluir' })
  const cliente = perfil ? { razaoSocial: COM_PRECOS_PROPRIOS } : { idBlv: EXEMPLO.SEM_PROBLEMAS }
  const { idCliente = 0 } = (await BaseDados.buscarPrimeiro('Cliente', cliente)) ?? {}
  await PedidoBrowserClienteController(moldura).selecionarCliente({ idCliente })

  capa.abre('item')
  const lista = PedidoItemController(moldura)
  await lista.inicia()
  navegacao.vai('home-menu-lateral.pedido-manutencao.produto-browser-item-detalhe')
  const { browser, abre } = PedidoProdutoBrowserItemController(pedido, {})
  await abre()
  await escolhe(browser.value as Browser)
  await browser.value?.prosseguir()
  await lista.prosseguir()
  await capa.entra()
  capa.abre('adicionais')
  await PedidoAdicionaisController(moldura).prosseguir()
  await capa.entra()

  const gravacao = salva()
  ;(await aguardaDialogo('Confirmação')).fecha(true)
  await gravacao
  expect([telaAtual(), dialogos.abertos]).toEqual(['pedido-home-pendentes', []])
  expect(await Pedido.carregar(pedido.idGravado ?? 0)).toMatchObject({
    idCliente,
    itens,
    valorTotal: pedido.valorTotal,
  })
})
