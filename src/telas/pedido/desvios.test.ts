/** An order depends on what was chosen last, not on the way there: each detour stores what the straight way stores. */

import type { NomeCenario } from '@servidor/empresa/cenarios'
import type { ValoresConfiguracoes } from '@servidor/empresa/configuracoes'
import { EXEMPLO } from '@servidor/empresa/geracao/exemplos'
import { LISTA } from '@servidor/empresa/geracao/precos'
import { SEM_LISTA } from '@servidor/empresa/geracao/representantes'
import { iniciaVendas } from '@testes/ferramentas/pedidos'
import { type NosProdutos, novoRepresentante, type Representante } from '@testes/ferramentas/representante'
import { configura } from '@testes/ferramentas/tabelas'
import { afterAll, beforeAll, describe, expect, it } from 'vitest'
import { BaseDados } from '@/dados/db/BaseDados'
import { TipoPercentualCondicaoPagamento } from '@/dados/model/condicoes'
import { TIPO_TRANSACAO_CONSIGNACAO, TipoFrete } from '@/dados/model/pedidos'

type Passo = (representante: Representante) => Promise<unknown>
type PassoProdutos = (produtos: NosProdutos) => Promise<unknown>

interface Caso {
  caso: string
  configuracoes?: ValoresConfiguracoes
  /** A sale, unless the order was started for another type. */
  tipoTransacao?: number
  desvio: Passo[]
  direto: Passo[]
  /** Of each stored item, so that the two ways can't be wrong alike. */
  itens: object[]
}

/** Plain at 49.90; in colours at 159.90; at a promotion, in boxes of 12 and of 24, at 129.90; plain, at one too, at 109.90. */
const [BOLSA, SACOLA, SANDALIA, MEIA] = [13, 43, 63, 52]
/** At 67.92 for the shop that most orders here are for. */
const ACORDADO = 64
/** In the list of remainders, which refuses a freight that the company pays. */
const EM_PONTA = 3
const CONDICAO = { A_VISTA: 1, QUATRO_PARCELAS: 5, ANTECIPADO: 9 }
/** One of Ana's customers, whose own term is the one of four instalments. */
const EM_QUATRO_PARCELAS = 10_025
/** João's: only the first has agreed on a price for the bag. */
const [COM_ACORDO, SEM_ACORDO] = [10_061, 10_062]
/** Another of his, who has no list of his own. */
const SEM_LISTA_PADRAO = 10_060
/** The same, who brings no carrier either. */
const SEM_TRANSPORTADOR = 10_056

const cliente =
  (idBlv: number): Passo =>
  (representante) =>
    representante.cliente(idBlv)
const adicionais =
  (...escolhas: object[]): Passo =>
  (representante) =>
    representante.adicionais(...escolhas)
const condicao = (idCondicaoPagamento: number) => adicionais({ idCondicaoPagamento })
const item =
  (...digitados: object[]): Passo =>
  (representante) =>
    representante.item(0, ...digitados)
const reabre: Passo = (representante) => representante.reabre()
const produtos =
  (...passos: PassoProdutos[]): Passo =>
  (representante) =>
    representante.produtos(async (tela) => {
      for (const passo of passos) await passo(tela)
    })

const quantidade =
  (id: number, valor: number): PassoProdutos =>
  (tela) =>
    tela.quantidade(id, valor)
const dados =
  (id: number, valores: object): PassoProdutos =>
  (tela) =>
    tela.dados(id, valores)
const lista =
  (id: number, idLista: number): PassoProdutos =>
  (tela) =>
    tela.lista(id, idLista)
const cores =
  (...quantidades: number[]): PassoProdutos =>
  (tela) =>
    tela.cores(SACOLA, ...quantidades)

const loja = cliente(EXEMPLO.SEM_PROBLEMAS)
const bolsas = (valor: number) => produtos(quantidade(BOLSA, valor))
const duasVezes = (esperado: object) => [esperado, esperado]

const DE_CORES: Caso[] = [
  {
    caso: 'discount, surcharge, purchase order and observation after the colours',
    configuracoes: { 'config.utilizaOrdemCompra': 3 },
    desvio: [
      loja,
      produtos(
        cores(10, 24),
        dados(SACOLA, {
          percentualDesconto: 5,
          percentualAcrescimo: 1,
          ordemCompra: 'A1',
          observacao: 'Para presente',
        }),
      ),
    ],
    direto: [
      loja,
      produtos(
        dados(SACOLA, {
          percentualDesconto: 5,
          percentualAcrescimo: 1,
          ordemCompra: 'A1',
          observacao: 'Para presente',
        }),
        cores(10, 24),
      ),
    ],
    itens: duasVezes({ percentualDesconto: 5, percentualAcrescimo: 1, ordemCompra: 'A1', observacao: 'Para presente' }),
  },
  {
    caso: 'steps of a discount after the colours',
    configuracoes: { 'config.aceitaBotaoCalculo': 1 },
    desvio: [loja, produtos(cores(10, 24), dados(SACOLA, { itensDesconto: [{ percentual: 5 }, { percentual: 2 }] }))],
    direto: [loja, produtos(dados(SACOLA, { itensDesconto: [{ percentual: 5 }, { percentual: 2 }] }), cores(10, 24))],
    itens: duasVezes({ percentualDesconto: expect.closeTo(6.9) }),
  },
  {
    caso: 'a discount withdrawn from the colours',
    desvio: [
      loja,
      produtos(
        dados(SACOLA, { percentualDesconto: 5 }),
        cores(10, 24),
        dados(SACOLA, { percentualDesconto: undefined }),
      ),
    ],
    direto: [loja, produtos(cores(10, 24))],
    itens: [{ valorUnitarioLiquido: 159.9 }, { valorUnitarioLiquido: 153.5 }],
  },
  {
    caso: 'another list after the colours',
    desvio: [loja, produtos(cores(10, 24), lista(SACOLA, LISTA.ATACADO))],
    direto: [loja, produtos(lista(SACOLA, LISTA.ATACADO), cores(10, 24))],
    itens: [151.91, 140.71].map((valorUnitario) => ({ valorUnitario, idListaPrecoProduto: LISTA.ATACADO })),
  },
  {
    caso: 'a price typed after the colours',
    desvio: [loja, produtos(cores(10, 24), dados(SACOLA, { valorUnitario: 155 }))],
    direto: [loja, produtos(dados(SACOLA, { valorUnitario: 155 }), cores(10, 24))],
    itens: [159.9, 153.5].map((valorUnitarioPadrao) => ({ valorUnitario: 155, valorUnitarioPadrao })),
  },
  {
    caso: 'a typed price withdrawn from the colours',
    desvio: [
      loja,
      produtos(cores(10, 24), dados(SACOLA, { valorUnitario: 155 }), dados(SACOLA, { valorUnitario: 159.9 })),
    ],
    direto: [loja, produtos(cores(10, 24))],
    itens: [{ valorUnitario: 159.9 }, { valorUnitario: 153.5 }],
  },
]

const DE_CAPA: Caso[] = [
  {
    caso: 'a wholesaler picked by mistake',
    desvio: [cliente(EXEMPLO.LISTA_PROPRIA), loja, bolsas(24)],
    direto: [loja, bolsas(24)],
    itens: [{ valorUnitario: 47.9, idListaPrecoProduto: LISTA.PADRAO }],
  },
  {
    caso: 'a wholesaler after the products',
    desvio: [loja, bolsas(24), cliente(EXEMPLO.LISTA_PROPRIA)],
    direto: [cliente(EXEMPLO.LISTA_PROPRIA), bolsas(24)],
    itens: [{ valorUnitario: 43.91, idListaPrecoProduto: LISTA.ATACADO }],
  },
  {
    caso: 'a shop after the products for a wholesaler',
    desvio: [cliente(EXEMPLO.LISTA_PROPRIA), bolsas(24), loja],
    direto: [loja, bolsas(24)],
    itens: [{ valorUnitario: 47.9, idListaPrecoProduto: LISTA.PADRAO }],
  },
  {
    caso: 'a customer with a redispatch carrier picked by mistake',
    desvio: [cliente(EXEMPLO.SUFRAMA_VENCIDA), loja, bolsas(24)],
    direto: [loja, bolsas(24)],
    itens: [{ valorUnitario: 47.9 }],
  },
  {
    caso: "a tap that would turn the term's surcharge into a discount",
    configuracoes: { 'config.descontoAcrescimoCondicaoPagamento': 1 },
    desvio: [
      loja,
      condicao(CONDICAO.QUATRO_PARCELAS),
      bolsas(48),
      (representante) => representante.direcao(TipoPercentualCondicaoPagamento.DESCONTO),
    ],
    direto: [loja, condicao(CONDICAO.QUATRO_PARCELAS), bolsas(48)],
    itens: [{ valorUnitarioLiquido: expect.closeTo(45.91 * 1.025) }],
  },
  {
    caso: 'another term after items with a tied discount',
    configuracoes: { 'config.percentualDescontoItem': 5 },
    desvio: [loja, condicao(CONDICAO.ANTECIPADO), bolsas(48), condicao(CONDICAO.QUATRO_PARCELAS)],
    direto: [loja, condicao(CONDICAO.QUATRO_PARCELAS), bolsas(48)],
    itens: [{ percentualDesconto: -2.5 }],
  },
  {
    caso: 'another term for a saved order with a tied discount in steps',
    configuracoes: { 'config.percentualDescontoItem': 5, 'config.aceitaBotaoCalculo': 1 },
    desvio: [loja, condicao(CONDICAO.ANTECIPADO), bolsas(48), reabre, condicao(CONDICAO.A_VISTA)],
    direto: [loja, condicao(CONDICAO.A_VISTA), bolsas(48)],
    itens: [{ percentualDesconto: 3 }],
  },
  {
    caso: 'a customer who brings another term to a tied discount',
    configuracoes: { 'config.percentualDescontoItem': 5 },
    desvio: [loja, condicao(CONDICAO.ANTECIPADO), bolsas(48), cliente(EM_QUATRO_PARCELAS)],
    direto: [cliente(EM_QUATRO_PARCELAS), bolsas(48)],
    itens: [{ percentualDesconto: -2.5 }],
  },
  {
    caso: 'another list in the product browser after a tied discount was withdrawn',
    configuracoes: { 'config.percentualDescontoItem': 5, 'config.utilizaListaPrecoValidacaoListaPreco': 2 },
    desvio: [
      loja,
      condicao(CONDICAO.ANTECIPADO),
      produtos(quantidade(BOLSA, 24), dados(BOLSA, { percentualDesconto: 0 }), lista(BOLSA, LISTA.ATACADO)),
    ],
    direto: [
      loja,
      condicao(CONDICAO.ANTECIPADO),
      produtos(quantidade(BOLSA, 24), lista(BOLSA, LISTA.ATACADO), dados(BOLSA, { percentualDesconto: 0 })),
    ],
    itens: [{ valorUnitarioLiquido: expect.closeTo(43.91 * 0.97 * 0.98) }],
  },
  {
    caso: 'the freight chosen before the term, where lists are tied to terms',
    configuracoes: { 'config.utilizaListaPrecoCondicaoPagamento': 1 },
    desvio: [
      cliente(EXEMPLO.SEM_PADROES),
      adicionais({ tipoFrete: TipoFrete.A_PAGAR }, { idCondicaoPagamento: CONDICAO.A_VISTA }),
      bolsas(24),
    ],
    direto: [
      cliente(EXEMPLO.SEM_PADROES),
      adicionais({ idCondicaoPagamento: CONDICAO.A_VISTA }, { tipoFrete: TipoFrete.A_PAGAR }),
      bolsas(24),
    ],
    itens: [{ valorUnitario: 47.9, idListaPrecoProduto: LISTA.PADRAO }],
  },
  {
    caso: 'another freight and back, under a list that refuses the other',
    desvio: [
      cliente(EXEMPLO.ZONA_FRANCA),
      adicionais({ idListaPrecoProduto: LISTA.NORTE }, { tipoFrete: TipoFrete.A_PAGAR }, { tipoFrete: TipoFrete.PAGO }),
      bolsas(24),
    ],
    direto: [cliente(EXEMPLO.ZONA_FRANCA), adicionais({ idListaPrecoProduto: LISTA.NORTE }), bolsas(24)],
    itens: [{ valorUnitario: 52.89, idListaPrecoProduto: LISTA.NORTE }],
  },
  {
    caso: 'another freight confirmed, and then back, under a list that refuses the other',
    desvio: [
      cliente(EXEMPLO.ZONA_FRANCA),
      adicionais({ idListaPrecoProduto: LISTA.NORTE }, { tipoFrete: TipoFrete.A_PAGAR }),
      adicionais({ tipoFrete: TipoFrete.PAGO }),
      bolsas(24),
    ],
    direto: [cliente(EXEMPLO.ZONA_FRANCA), adicionais({ idListaPrecoProduto: LISTA.NORTE }), bolsas(24)],
    itens: [{ valorUnitario: 52.89, idListaPrecoProduto: LISTA.NORTE }],
  },
  {
    caso: "another term and back, where lists are tied to terms and the other hasn't the order's",
    configuracoes: { 'config.utilizaListaPrecoCondicaoPagamento': 1 },
    desvio: [
      loja,
      adicionais(
        { idListaPrecoProduto: LISTA.ATACADO },
        { idCondicaoPagamento: CONDICAO.QUATRO_PARCELAS },
        { idCondicaoPagamento: CONDICAO.A_VISTA },
      ),
      bolsas(24),
    ],
    direto: [
      loja,
      adicionais({ idListaPrecoProduto: LISTA.ATACADO }, { idCondicaoPagamento: CONDICAO.A_VISTA }),
      bolsas(24),
    ],
    itens: [{ valorUnitario: 43.91, idListaPrecoProduto: LISTA.ATACADO }],
  },
  {
    caso: 'another list for the order after an agreed price',
    configuracoes: { 'config.tipoListaPreco': 4, 'config.aceitaGrade': 'false', 'config.utilizaCombinacao': 1 },
    desvio: [loja, produtos(quantidade(ACORDADO, 24)), adicionais({ idListaPrecoProduto: LISTA.ATACADO })],
    direto: [loja, adicionais({ idListaPrecoProduto: LISTA.ATACADO }), produtos(quantidade(ACORDADO, 24))],
    itens: [{ valorUnitario: 67.92 }],
  },
  {
    caso: "another customer after items with the first one's special discount",
    configuracoes: { 'config.percentualDescontoItem': 4 },
    desvio: [cliente(EXEMPLO.DESCONTOS_ESPECIAIS), bolsas(48), loja],
    direto: [loja, bolsas(48)],
    itens: [{ valorUnitarioLiquido: 45.91 }],
  },
]

const DE_ITEM: Caso[] = [
  {
    caso: 'a quantity changed in the form, where discounts go by the ranges of a group',
    configuracoes: { 'config.percentualDescontoItem': 7 },
    desvio: [loja, bolsas(48), item({ quantidade: 8 })],
    direto: [loja, bolsas(8)],
    itens: [{ valorUnitario: 49.9 }],
  },
  {
    caso: 'a discount typed in the form over one in steps',
    configuracoes: { 'config.aceitaBotaoCalculo': 1 },
    desvio: [
      loja,
      produtos(quantidade(BOLSA, 24), dados(BOLSA, { itensDesconto: [{ percentual: 5 }, { percentual: 3 }] })),
      item({ percentualDesconto: 2 }),
    ],
    direto: [loja, produtos(quantidade(BOLSA, 24), dados(BOLSA, { itensDesconto: [{ percentual: 2 }] }))],
    itens: [{ percentualDesconto: 2 }],
  },
  {
    caso: 'a typed discount that a term in between gave too, and then another list in the form',
    configuracoes: { 'config.percentualDescontoItem': 5 },
    desvio: [
      loja,
      condicao(CONDICAO.ANTECIPADO),
      bolsas(24),
      item({ percentualDesconto: 3 }),
      condicao(CONDICAO.A_VISTA),
      item({ idListaPrecoProduto: LISTA.ATACADO }),
    ],
    direto: [
      loja,
      condicao(CONDICAO.A_VISTA),
      bolsas(24),
      item({ idListaPrecoProduto: LISTA.ATACADO }, { percentualDesconto: 3 }),
    ],
    itens: [{ valorUnitario: 43.91, percentualDesconto: 3 }],
  },
  {
    caso: 'a list chosen in place of an agreed price, and taken off again',
    configuracoes: { 'config.tipoListaPreco': 4, 'config.aceitaGrade': 'false', 'config.utilizaCombinacao': 1 },
    desvio: [
      loja,
      produtos(quantidade(ACORDADO, 24)),
      item({ idListaPrecoProduto: LISTA.ATACADO }, { idListaPrecoProduto: undefined }),
    ],
    direto: [loja, produtos(quantidade(ACORDADO, 24))],
    itens: [{ valorUnitario: 67.92 }],
  },
  {
    caso: 'a money surcharge set back to 0',
    desvio: [
      loja,
      produtos(quantidade(BOLSA, 24), dados(BOLSA, { valorAcrescimo: 25 }), dados(BOLSA, { valorAcrescimo: 0 })),
    ],
    direto: [loja, bolsas(24)],
    itens: [{ valorUnitarioLiquido: 47.9 }],
  },
  {
    caso: "one more piece and back without confirming, with the server's taxes",
    configuracoes: { 'config.sistema.mobile.calculaTributacao': 1 },
    desvio: [loja, bolsas(24), reabre, item({ quantidade: 25 })],
    direto: [loja, bolsas(25)],
    itens: [{ quantidade: 25, possuiDadosTributacao: true }],
  },
]

const quatroDuzias = produtos((tela) => tela.caixas(SANDALIA, 2, 1))

const DE_PROMOCAO: Caso[] = [
  {
    caso: 'an order of boxes at a promotion, opened again',
    configuracoes: { 'config.aceitaGradeFechada': 'true', 'config.itensRepetidosPedido': 3 },
    desvio: [loja, quatroDuzias, reabre],
    direto: [loja, quatroDuzias],
    itens: duasVezes({ quantidade: 24, valorUnitario: 101.58, carregadoPrecoPromocional: true }),
  },
  {
    caso: 'another list after boxes whose price is that of their whole quantity',
    configuracoes: { 'config.aceitaGradeFechada': 'true' },
    desvio: [
      loja,
      adicionais({ idListaPrecoProduto: LISTA.ATACADO }),
      quatroDuzias,
      adicionais({ idListaPrecoProduto: LISTA.PADRAO }),
    ],
    direto: [loja, adicionais({ idListaPrecoProduto: LISTA.PADRAO }), quatroDuzias],
    itens: duasVezes({ quantidade: 24, valorUnitario: 101.58 }),
  },
  {
    caso: 'another list in the form of one of the boxes, and back',
    configuracoes: { 'config.aceitaGradeFechada': 'true' },
    desvio: [loja, quatroDuzias, item({ idListaPrecoProduto: LISTA.ATACADO }, { idListaPrecoProduto: LISTA.PADRAO })],
    direto: [loja, quatroDuzias],
    itens: duasVezes({ quantidade: 24, valorUnitario: 101.58 }),
  },
]

/** By taps on plus, which every company offers. */
const dezBolsas = produtos(...Array<PassoProdutos>(10).fill((tela) => tela.browser.adicionaQuantidade(BOLSA)))

const DE_CONSIGNACAO: Caso[] = [
  {
    caso: 'another term after consigned items with a tied discount',
    configuracoes: { 'config.percentualDescontoItem': 5 },
    tipoTransacao: TIPO_TRANSACAO_CONSIGNACAO,
    desvio: [loja, condicao(CONDICAO.ANTECIPADO), dezBolsas, condicao(CONDICAO.QUATRO_PARCELAS)],
    direto: [loja, condicao(CONDICAO.QUATRO_PARCELAS), dezBolsas],
    itens: [{ percentualDesconto: -2.5 }],
  },
]

const deAcordos = (semAcordo: number): Caso[] => [
  {
    caso: 'another customer after an agreed price',
    desvio: [cliente(COM_ACORDO), dezBolsas, cliente(SEM_ACORDO)],
    direto: [cliente(SEM_ACORDO), dezBolsas],
    itens: [{ valorUnitario: semAcordo }],
  },
  {
    caso: 'the customer with the agreement after a saved order for another',
    desvio: [cliente(SEM_ACORDO), dezBolsas, reabre, cliente(COM_ACORDO)],
    direto: [cliente(COM_ACORDO), dezBolsas],
    itens: [{ valorUnitario: 44.53 }],
  },
]

const precoDaBolsa =
  (preco: number): Passo =>
  () =>
    BaseDados.execute('UPDATE Produto SET Preco = ? WHERE id_Produto = ?', [preco, BOLSA])

const DE_PRECO_CLIENTE: Caso[] = [
  {
    caso: "a list chosen for an item at the product's own price, and taken off again",
    desvio: [cliente(SEM_ACORDO), dezBolsas, item({ idListaPrecoProduto: LISTA.ATACADO }, { idListaPrecoProduto: 0 })],
    direto: [cliente(SEM_ACORDO), dezBolsas],
    itens: [{ valorUnitario: 52.39 }],
  },
  {
    caso: 'the same with a typed price, after the product has become dearer',
    desvio: [
      cliente(SEM_ACORDO),
      dezBolsas,
      item({ valorUnitario: 50 }),
      precoDaBolsa(60),
      item({ idListaPrecoProduto: LISTA.ATACADO }, { idListaPrecoProduto: 0 }),
      precoDaBolsa(49.9),
    ],
    direto: [cliente(SEM_ACORDO), dezBolsas, item({ valorUnitario: 50 })],
    itens: [{ valorUnitario: 50 }],
  },
]

const DO_JOAO: Caso[] = [
  {
    caso: 'a list chosen for an item that had none, and taken off again',
    desvio: [
      cliente(SEM_LISTA_PADRAO),
      adicionais({ idListaPrecoProduto: 0 }),
      bolsas(24),
      item({ idListaPrecoProduto: LISTA.ATACADO }, { idListaPrecoProduto: 0 }),
    ],
    direto: [cliente(SEM_LISTA_PADRAO), adicionais({ idListaPrecoProduto: 0 }), bolsas(24)],
    itens: [{ valorUnitario: 52.39 }],
  },
  {
    caso: 'another customer after one whose list the order had, where the company has none',
    configuracoes: { 'config.codListaPrecoPadraoPedido': 0 },
    desvio: [cliente(SEM_ACORDO), adicionais(), cliente(SEM_LISTA_PADRAO), adicionais(), bolsas(24)],
    direto: [cliente(SEM_LISTA_PADRAO), adicionais(), bolsas(24)],
    itens: [{ valorUnitario: 52.39 }],
  },
  {
    caso: "the company's list taken off the order, after a look that has confirmed it",
    desvio: [cliente(SEM_LISTA_PADRAO), adicionais(), adicionais({ idListaPrecoProduto: 0 }), bolsas(24)],
    direto: [cliente(SEM_LISTA_PADRAO), adicionais({ idListaPrecoProduto: 0 }), bolsas(24)],
    itens: [{ valorUnitario: 52.39 }],
  },
  {
    caso: "the company's list taken off the order, and chosen again later",
    desvio: [
      cliente(SEM_LISTA_PADRAO),
      adicionais({ idListaPrecoProduto: 0 }),
      adicionais({ idListaPrecoProduto: LISTA.PADRAO }),
      bolsas(24),
    ],
    direto: [cliente(SEM_LISTA_PADRAO), bolsas(24)],
    itens: [{ valorUnitario: 47.9, idListaPrecoProduto: LISTA.PADRAO }],
  },
  {
    caso: "another freight confirmed, and then back, under a company's list that refuses the other",
    configuracoes: { 'config.codListaPrecoPadraoPedido': LISTA.PONTA_DE_ESTOQUE, 'config.aceitaGrade': 'false' },
    desvio: [
      cliente(SEM_LISTA_PADRAO),
      adicionais({ tipoFrete: TipoFrete.PAGO }),
      adicionais({ tipoFrete: TipoFrete.A_PAGAR }),
      produtos(quantidade(EM_PONTA, 24)),
    ],
    direto: [cliente(SEM_LISTA_PADRAO), produtos(quantidade(EM_PONTA, 24))],
    itens: [{ idListaPrecoProduto: LISTA.PONTA_DE_ESTOQUE }],
  },
  {
    caso: "another customer while the freight rules the company's list out, and then the freight back",
    configuracoes: { 'config.codListaPrecoPadraoPedido': LISTA.PONTA_DE_ESTOQUE, 'config.aceitaGrade': 'false' },
    desvio: [
      cliente(SEM_TRANSPORTADOR),
      adicionais({ tipoFrete: TipoFrete.PAGO }),
      cliente(SEM_LISTA_PADRAO),
      adicionais({ tipoFrete: TipoFrete.A_PAGAR }),
      produtos(quantidade(EM_PONTA, 24)),
    ],
    direto: [cliente(SEM_LISTA_PADRAO), produtos(quantidade(EM_PONTA, 24))],
    itens: [{ idListaPrecoProduto: LISTA.PONTA_DE_ESTOQUE }],
  },
  {
    caso: "another customer, whose own freight the company's list accepts, while the former one's rules it out",
    configuracoes: { 'config.codListaPrecoPadraoPedido': LISTA.PONTA_DE_ESTOQUE, 'config.aceitaGrade': 'false' },
    desvio: [
      cliente(SEM_TRANSPORTADOR),
      adicionais({ tipoFrete: TipoFrete.PAGO }),
      cliente(SEM_LISTA_PADRAO),
      produtos(quantidade(EM_PONTA, 24)),
    ],
    direto: [cliente(SEM_LISTA_PADRAO), produtos(quantidade(EM_PONTA, 24))],
    itens: [{ idListaPrecoProduto: LISTA.PONTA_DE_ESTOQUE }],
  },
  {
    caso: "the same after an item was given a list of its own: the company's returns without a question",
    configuracoes: { 'config.codListaPrecoPadraoPedido': LISTA.PONTA_DE_ESTOQUE, 'config.aceitaGrade': 'false' },
    desvio: [
      cliente(SEM_TRANSPORTADOR),
      produtos(quantidade(EM_PONTA, 24)),
      item({ idListaPrecoProduto: LISTA.PADRAO }),
      adicionais({ tipoFrete: TipoFrete.PAGO }),
      cliente(SEM_LISTA_PADRAO),
    ],
    direto: [
      cliente(SEM_LISTA_PADRAO),
      produtos(quantidade(EM_PONTA, 24)),
      item({ idListaPrecoProduto: LISTA.PADRAO }),
    ],
    itens: [{ idListaPrecoProduto: LISTA.PADRAO }],
  },
  {
    caso: 'a confirmed look at the additional data before and after the products, where items must have its list',
    configuracoes: { 'config.bloqueiaAlteracaoListaPrecoItens': 1 },
    desvio: [
      cliente(SEM_LISTA_PADRAO),
      adicionais({ tipoFrete: TipoFrete.PAGO }, { tipoFrete: TipoFrete.A_PAGAR }),
      bolsas(24),
      adicionais(),
    ],
    direto: [cliente(SEM_LISTA_PADRAO), bolsas(24)],
    itens: [{ valorUnitario: 47.9, idListaPrecoProduto: LISTA.PADRAO }],
  },
  {
    caso: 'a confirmed look at the additional data after an agreed price, where the other items must have its list',
    configuracoes: { 'config.tipoListaPreco': 4, 'config.bloqueiaAlteracaoListaPrecoItens': 1 },
    desvio: [cliente(COM_ACORDO), bolsas(24), adicionais(), produtos(quantidade(MEIA, 24))],
    direto: [cliente(COM_ACORDO), bolsas(24), produtos(quantidade(MEIA, 24))],
    itens: [{ valorUnitario: 44.53 }, { valorUnitario: 89.68, idListaPrecoProduto: LISTA.PADRAO }],
  },
]

const JOAO = { usuario: 'joão', idRepresentante: SEM_LISTA }
const EMPRESAS: { cenario: NomeCenario; perfil?: typeof JOAO; casos: Caso[] }[] = [
  { cenario: 'padrao', casos: [...DE_CORES, ...DE_CAPA, ...DE_ITEM, ...DE_PROMOCAO, ...DE_CONSIGNACAO] },
  { cenario: 'padrao', perfil: JOAO, casos: DO_JOAO },
  { cenario: 'precosCliente', perfil: JOAO, casos: [...deAcordos(52.39), ...DE_PRECO_CLIENTE] },
  { cenario: 'minimo', perfil: JOAO, casos: deAcordos(49.9) },
]

describe.each(EMPRESAS)('under $cenario', ({ cenario, perfil, casos }) => {
  let empresa: Awaited<ReturnType<typeof iniciaVendas>>
  beforeAll(async () => {
    const configuracoes = {
      'config.sistema.mobile.calculaTributacao': '2',
      'config.sistema.mobile.incluiAtividadeAposPedido': '2',
      // Their warnings would only add up over the rows.
      'config.utilizaSaldoFlex': '2',
      'config.bloqueiaLimiteCredito': '1',
    }
    empresa = await iniciaVendas({ cenario, configuracoes }, perfil)
    // A customer's collection place stays on the order where the next one names none.
    await BaseDados.execute('UPDATE Cliente SET id_Local_Cobranca = NULL')
  })
  afterAll(() => empresa.fecha())

  it.each(casos.map((caso) => [caso.caso, caso] as const))(
    '%s',
    async (_, { configuracoes = {}, tipoTransacao, desvio, direto, itens }) => {
      await configura(configuracoes)
      const esperado = await gravado(direto, tipoTransacao)
      expect(await gravado(desvio, tipoTransacao)).toEqual(esperado)
      expect(esperado.ItemPedido).toMatchObject(itens)
    },
  )
})

const TABELAS = ['Pedido', 'ItemPedido', 'ItemPedidoGrade', 'ItemPedidoDesconto', 'PedidoDescontoAcrescimo'] as const
const DO_MOMENTO = ['idPedido', 'dataInclusao', 'dataEntrega', 'dataUltimaAlteracao', 'dataUltimaAlteracaoMobile']

/** The rows of the order that these steps save, without id and clock times; 0 and the empty text count as no value. */
async function gravado(passos: Passo[], tipoTransacao?: number): Promise<Record<string, object[]>> {
  const representante = await novoRepresentante(tipoTransacao)
  for (const passo of passos) await passo(representante)
  const idPedido = await representante.salva()
  const tabelas: Record<string, object[]> = {}
  for (const tabela of TABELAS) {
    tabelas[tabela] = (await BaseDados.buscar(tabela, { idPedido })).map((linha) =>
      Object.fromEntries(Object.entries(linha).filter(([coluna, valor]) => valor && !DO_MOMENTO.includes(coluna))),
    )
  }
  return tabelas
}
