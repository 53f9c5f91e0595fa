/*
 * Runs the models against a database that is opened before each test, with its tables set up from
 * the server's dictionary. `montaPedido` builds an order in memory, `grava` saves a model in a
 * transaction and `carrega` reads an order back as plain JSON for comparison. Besides such round
 * trips, the tests cover saves that fail midway, the number of statements used, the checking of
 * references and the removal of children with their owner.
 */
import { DICIONARIO } from '@servidor/empresa/dicionario'
import { liga } from '@servidor/empresa/dicionario/entidade'
import { abreBanco } from '@testes/ferramentas/banco'
import { contaInstrucoes, falhaNaInstrucao } from '@testes/ferramentas/instrucoes'
import { beforeEach, expect, it } from 'vitest'
import { BaseDados } from '@/dados/db/BaseDados'
import { doServidor } from '@/dados/db/Entidades'
import { emTransacao } from '@/dados/db/emTransacao'
import { ModelFactory } from '@/dados/db/ModelFactory'
import { ControleVersaoMobile } from '@/dados/versao/ControleVersaoMobile'
import type { PedidoModel } from './PedidoModel'

beforeEach(async () => {
  await abreBanco([], 'modelos.db')
  await ControleVersaoMobile.executa(DICIONARIO)
  // The rows that the test orders refer to. References are checked on saving, so an order with a
  // product that is not stored is refused.
  await Promise.all([
    BaseDados.gravar('Cliente', { idCliente: 1, razaoSocial: 'Loja da Ana' }),
    BaseDados.gravar('CondicaoPagamento', { idCondicaoPagamento: 1 }),
    BaseDados.gravar('Transportador', { idTransportador: 1 }),
    ...[10, 11, 12].map((idProduto) => BaseDados.gravar('Produto', { idProduto })),
    ...[7, 8].map((idRepresentante) => BaseDados.gravar('Representante', { idRepresentante })),
  ])
})

/**
 * Without `idPedido` the order gets its id from the save, and the tests read it from the object
 * afterwards. With the id of a stored order, saving replaces that order.
 */
function montaPedido(idPedido?: number, produtos = [10, 11, 12]): PedidoModel {
  const pedido = ModelFactory.create('Pedido', {
    idPedido,
    idCliente: 1,
    idCondicaoPagamento: 1,
    idTransportador: 1,
    tipoPedido: 1,
    posicao: 1,
    dataEntrega: new Date(2026, 4, 20),
    dataInclusao: new Date(2026, 4, 17, 10, 20, 30),
    valorTotal: 99.9,
    enviaEmail: false,
  })
  for (const [i, idProduto] of produtos.entries()) {
    const dados = {
      sequencia: i + 1,
      idProduto,
      tipoTransacao: 1,
      quantidade: 3,
      valorUnitario: 0.1,
      valorTotalLiquido: 1,
    }
    // The item has to be added first: `addItemGrade` and `addItemDesconto` write to the item added
    // last.
    pedido.addItem(ModelFactory.create('ItemPedido', dados))
    // The index is the size: size 0 gets 2 pieces, size 1 none and size 2 one. The size without
    // pieces is not stored, so two rows come back.
    for (const [itemGrade, quantidade] of [2, 0, 1].entries()) pedido.addItemGrade({ itemGrade, quantidade })
    // The blank is not stored, but the entry after it keeps its place: 10 comes back as `desconto`
    // 1 and 5 as `desconto` 3.
    for (const percentual of [10, undefined, 5]) pedido.addItemDesconto({ percentual })
  }
  // Here the gap is closed: the 0 is dropped, and 10 and 5 come back with `sequencia` 1 and 2.
  for (const percentual of [10, 0, 5]) pedido.addPercentual({ percentual })
  pedido.addCondicao({ valor: 28 })
  return pedido
}

/**
 * The whole save shares one transaction, so an error in any child also undoes the deletion of the
 * old children.
 */
const grava = (modelo: { gravarOuRegravar: PedidoModel['gravarOuRegravar'] }) =>
  emTransacao((conexao) => modelo.gravarOuRegravar(conexao))

/** The order as it would be sent. */
async function carrega(idPedido = 0) {
  const pedido = ModelFactory.create('Pedido')
  await pedido.carregar({ idPedido })
  // The trip through JSON turns dates into text and drops undefined fields, so an object compared
  // with the result needs the same treatment.
  return JSON.parse(JSON.stringify(pedido))
}

it('an order comes back as it was saved, its blank entries closed up and made up to six', async () => {
  const pedido = montaPedido()
  await grava(pedido)
  const lido = await carrega(pedido.idPedido)

  // `dataUltimaAlteracao` is set aside because the loaded order has it and the object that was
  // saved does not.
  const { itens, listaDescontoAcrescimo, listaCondicaoPagamento, dataUltimaAlteracao, ...capa } = lido
  const {
    itens: _,
    listaDescontoAcrescimo: __,
    listaCondicaoPagamento: ___,
    ...dados
  } = JSON.parse(JSON.stringify(pedido))
  expect(capa).toEqual(dados)
  const chave = { idPedido: pedido.idPedido }
  // Blank models become `{}` in JSON. Two stored percentages need four of them to make six, one
  // payment value needs five.
  const vazias = (quantidade: number) => Array(quantidade).fill({})
  expect(listaDescontoAcrescimo).toEqual([
    { ...chave, sequencia: 1, percentual: 10 },
    { ...chave, sequencia: 2, percentual: 5 },
    ...vazias(4),
  ])
  expect(listaCondicaoPagamento).toEqual([{ ...chave, sequencia: 1, valor: 28 }, ...vazias(5)])
  const item = { ...chave, sequencia: 2 }
  expect(itens.map(({ idProduto }: { idProduto: number }) => idProduto)).toEqual([10, 11, 12])
  // A size's row repeats the `idProduto` of its item, a discount's row does not.
  expect(itens[1]).toEqual({
    ...item,
    ...{ idProduto: 11, tipoTransacao: 1, quantidade: 3, valorUnitario: 0.1, valorTotalLiquido: 1 },
    itensGrade: [
      { ...item, idProduto: 11, itemGrade: 0, quantidade: 2 },
      { ...item, idProduto: 11, itemGrade: 2, quantidade: 1 },
    ],
    itensDesconto: [{ ...item, desconto: 1, percentual: 10 }, { ...item, desconto: 3, percentual: 5 }, ...vazias(4)],
  })
})

it('a save that fails leaves the stored order whole and never touches another one', async () => {
  const [primeiro, outro] = [montaPedido(), montaPedido()]
  await grava(primeiro)
  await grava(outro)
  const antes = [await carrega(primeiro.idPedido), await carrega(outro.idPedido)]

  // Product 999 does not exist. A save replaces the stored children, so both orders can read as
  // before only if the failed one is undone completely.
  await expect(grava(montaPedido(primeiro.idPedido, [10, 11, 999]))).rejects.toMatchObject({
    mensagem: 'Registro não encontrado! Entidade: Produto Chave: {"idProduto":999}',
  })
  expect([await carrega(primeiro.idPedido), await carrega(outro.idPedido)]).toEqual(antes)

  await grava(montaPedido(primeiro.idPedido, [12]))
  expect((await carrega(primeiro.idPedido)).itens).toHaveLength(1)
  await emTransacao((conexao) => montaPedido(primeiro.idPedido).excluir(conexao))
  for (const filho of ['ItemPedido', 'ItemPedidoGrade', 'ItemPedidoDesconto', 'PedidoDescontoAcrescimo']) {
    // Searched without a key, so a row left behind by the deleted order would show up as a second
    // owner.
    const donos = (await BaseDados.buscar(doServidor(filho))).map(({ idPedido }) => idPedido)
    expect(new Set(donos), filho).toEqual(new Set([outro.idPedido]))
  }
})

it('an order of 200 products in 10 sizes takes the statements of one of 5, to save and to load', async () => {
  // Ids 100 to 299, clear of the products stored before each test.
  const produtos = Array.from({ length: 200 }, (_, i) => 100 + i)
  await emTransacao((conexao) =>
    Promise.all(produtos.map((idProduto) => BaseDados.gravar('Produto', { idProduto }, conexao))),
  )
  const custo = async (quantos: number) => {
    const pedido = montaPedido(undefined, produtos.slice(0, quantos))
    for (const item of pedido.itens)
      item.itensGrade = Array.from({ length: 10 }, (_, itemGrade) => ({ itemGrade, quantidade: 1 }))
    // The save is awaited first: it sets `pedido.idPedido`, which the load reads only when its
    // turn comes.
    return [await contaInstrucoes(() => grava(pedido)), await contaInstrucoes(() => carrega(pedido.idPedido))]
  }
  expect(await custo(200)).toEqual(await custo(5))
  // 200 and 5 items with 10 sizes each make 2050 rows, so no size was left out to save statements.
  expect(await BaseDados.buscar('ItemPedidoGrade')).toHaveLength(2050)
})

it('whichever statement of a save fails, the stored order stays whole', async () => {
  // Counts the statements of a save and also stores the order with three items that the loop then
  // tries to replace.
  const { length } = await contaInstrucoes(() => grava(montaPedido(1)))
  const antes = await carrega(1)
  for (let n = 1; n <= length; n++) {
    // The replacement has a single item, so a partly applied save would differ from the stored
    // order.
    await expect(falhaNaInstrucao(n, () => grava(montaPedido(1, [12])))).rejects.toThrow('disk is full')
    expect(await carrega(1), `statement ${n}`).toEqual(antes)
  }
})

it('items and sizes that are built on other objects are stored with what they inherit', async () => {
  const pedido = montaPedido(1, [10])
  // The new objects have no fields of their own. Copying them by spread or `Object.keys` would
  // lose every value.
  pedido.itens = pedido.itens.map((item) => Object.create(item))
  pedido.addItemGrade(Object.create({ itemGrade: 7, quantidade: 4 }))
  await grava(pedido)
  // Each `{}` matches any row: they take the places of the two sizes from `montaPedido`, and only
  // the added size is compared.
  expect((await carrega(1)).itens).toMatchObject([
    { idProduto: 10, itensGrade: [{}, {}, { itemGrade: 7, quantidade: 4 }] },
  ])
})

it("a size's references are checked, and one to its own item holds", async () => {
  // A deep copy, because the `push` below would otherwise change the dictionary that the other
  // tests use.
  const dicionario = structuredClone(DICIONARIO)
  dicionario.entidades
    .find(({ nome }) => nome === 'ItemPedidoGrade')
    ?.foreignKey.push(liga(['id_Pedido', 'Sequencia'], 'ItemPedido'), liga('id_Grade_Fechada', 'GradeFechada'))
  await ControleVersaoMobile.executa(dicionario)
  const pedido = montaPedido()
  // This save must pass: the sizes point to items stored along with them, and an empty
  // `idGradeFechada` is not looked up.
  await grava(pedido)
  pedido.addItemGrade({ itemGrade: 7, quantidade: 1, idGradeFechada: 99 })
  await expect(grava(pedido)).rejects.toThrow(
    'Registro não encontrado! Entidade: GradeFechada Chave: {"idGradeFechada":99}',
  )
})

it('an invoice of series 0 takes its items along', async () => {
  // Zero is falsy, so a key test by truthiness would take this series for a missing one and leave
  // the item behind.
  const nota = { serie: 0, numero: 5 }
  await BaseDados.gravar(doServidor('ItemNotaFiscal'), { ...nota, sequencia: 1 })
  await emTransacao((conexao) => ModelFactory.create(doServidor('NotaFiscal'), nota).excluir(conexao))
  expect(await BaseDados.buscar('ItemNotaFiscal')).toEqual([])
})

it('a customer travels with its active contacts, and a loaded one shows its flag as the screens use it', async () => {
  const cliente = ModelFactory.create('Cliente', {
    ...{ cnpjCpf: 1, razaoSocial: 'Nova', estado: 'RS', cidade: 'Ivoti', logradouro: 'Rua', cep: '93900000' },
    produtorRural: 1,
  })
  // Both contacts come in as number 9 and inactive, yet are expected back as 1 and 2 and active:
  // the model sets these fields itself.
  for (const nome of ['Ana', 'Rui']) cliente.addClienteContato({ nome, sequencia: 9, ativo: false })
  cliente.observacao = { observacao: 'Só à tarde' }
  cliente.setIdRepresentante(7)
  await grava(cliente)
  // Written past the model, so it stays inactive. The load leaves it out, and the next save
  // removes its row.
  await BaseDados.gravar('ClienteContato', { idCliente: cliente.idCliente, sequencia: 3, ativo: false })

  const lido = ModelFactory.create('Cliente')
  await lido.carregar({ idCliente: cliente.idCliente })
  expect(lido).toMatchObject({
    produtorRural: 1,
    contatos: [
      { nome: 'Ana', sequencia: 1, ativo: true },
      { nome: 'Rui', sequencia: 2, ativo: true },
    ],
    observacao: { observacao: 'Só à tarde' },
    limiteCredito: {},
  })
  // The server gets the model as JSON.
  expect(JSON.stringify(lido)).not.toMatch(/infoEntidade|sequenciaContato|novosRepresentantes/)
  // Saving a loaded customer has to turn the screens' 1 back into `true` and must not add its
  // representative a second time.
  await grava(lido)
  expect(await BaseDados.buscar('ClienteContato')).toHaveLength(2)
  expect(await BaseDados.buscarPrimeiro('Cliente', { idCliente: cliente.idCliente })).toMatchObject({
    produtorRural: true,
  })
  expect(await BaseDados.buscar('ClienteRepresentante')).toHaveLength(1)
})
