/** Customers who leave the phone, and come back. */
import type { Registro } from '@servidor/empresa'
import { EXEMPLO } from '@servidor/empresa/geracao/exemplos'
import { gravaClienteNovo, SUCESSO, semConexao, sincroniza } from '@testes/ferramentas/envios'
import { contaInstrucoes } from '@testes/ferramentas/instrucoes'
import { gravaPedido, idLocal, iniciaVendas } from '@testes/ferramentas/pedidos'
import { afterEach, beforeEach, expect, it } from 'vitest'
import { type PerfilLogado, Sessao } from '@/base/sessao/Sessao'
import { BaseDados } from '@/dados/db/BaseDados'
import { Cliente } from '@/modulos/cliente/Cliente'

let vendas: Awaited<ReturnType<typeof iniciaVendas>>
beforeEach(async () => {
  vendas = await iniciaVendas({ produtos: 20 })
})
afterEach(() => vendas.fecha())

const idCliente = EXEMPLO.SEM_COMPRAS
const EMAIL = 'novo@loja.exemplo'
const vende = async () =>
  semConexao(async () => gravaPedido([{ idProduto: 2 }], { idCliente: await idLocal(idCliente) }))
const noTelefone = async () => (await BaseDados.buscar('Cliente', { idBlv: idCliente })).length

/** The representative changes something of his that waits to be sent. */
async function altera() {
  const cliente = await Cliente.carregar(await idLocal(idCliente))
  await semConexao(() => Cliente.regravar(Object.assign(cliente, { email: EMAIL }), Sessao.perfil as PerfilLogado))
}

/** The company gives him to another representative. */
function passa(de: number, para: number) {
  const { controle } = vendas.servidor
  controle.exclui({ entidade: 'ClienteRepresentante', chave: { idCliente, idRepresentante: de } })
  controle.grava({ entidade: 'ClienteRepresentante', registro: { idCliente, idRepresentante: para } })
}

it.each([
  ['goes once it was sent', false, 0],
  ['stays where the office has given him back meanwhile', true, 1],
])('one given to a colleague while his order waits %s', async (_, isDevolvido, ficam) => {
  await vende()
  passa(1, 3)
  vendas.servidor.controle.falha({ requisicao: 'POST pedido', efeito: 'recusa', vezes: 2 })
  await sincroniza()
  expect(await noTelefone()).toBe(1)
  if (isDevolvido) passa(3, 1)
  await sincroniza()
  for (const _ of [1, 2]) expect(await sincroniza()).toBe(SUCESSO)
  expect(await noTelefone()).toBe(ficam)
})

it('those who are given to colleagues together go together, with their prices: on a phone each statement is a wait', async () => {
  const { controle, empresa } = vendas.servidor
  const ids = empresa.linhas('Cliente', 1).map(({ idCliente }) => idCliente as number)
  for (const id of ids) {
    controle.exclui({ entidade: 'ClienteRepresentante', chave: { idCliente: id, idRepresentante: 1 } })
  }
  const instrucoes = await contaInstrucoes(sincroniza)
  const tabelas = ['Cliente', 'ItemListaPrecoCliente', 'FaixaListaPrecoCliente', 'ListasPrecoAdicionais'] as const
  for (const tabela of tabelas) expect(await BaseDados.buscar(tabela), tabela).toEqual([])
  expect(instrucoes.filter((sql) => /^DELETE FROM Cliente\b/.test(sql))).toHaveLength(1)
})

it.each([
  ['from a colleague, has his orders again', () => passa(1, 3), false],
  [
    'after a deletion, has his orders again',
    () => vendas.servidor.controle.exclui({ entidade: 'Cliente', chave: { idCliente } }),
    false,
  ],
  ["takes nobody's number", () => passa(1, 3), true],
])('one who comes back %s', async (_, sai, isOcupado) => {
  const { controle, empresa } = vendas.servidor
  const registro = empresa.busca('Cliente', { idCliente }) as Registro
  const numero = await idLocal(idCliente)
  await vende()
  await sincroniza()
  sai()
  await sincroniza()
  expect(await noTelefone()).toBe(0)

  const outro = await idLocal(EXEMPLO.SEM_PROBLEMAS)
  if (isOcupado) await BaseDados.execute('UPDATE Cliente SET id_Cliente = ? WHERE id_Cliente = ?', [numero, outro])
  controle.grava({ entidade: 'Cliente', registro })
  passa(3, 1)
  expect(await sincroniza()).toBe(SUCESSO)
  expect((await idLocal(idCliente)) === numero).toBe(!isOcupado)
  expect(await noTelefone()).toBe(1)
})

it('one who comes back after he was registered anew keeps what was typed then, and has his old orders too', async () => {
  const { controle, empresa } = vendas.servidor
  // Only who was registered by the representative himself: of others the office's record counts.
  const registro: Registro = { ...(empresa.busca('Cliente', { idCliente }) as Registro), usuario: vendas.ana.usuario }
  const idPedido = await vende()
  await sincroniza()
  passa(1, 3)
  await sincroniza()

  const novo = await gravaClienteNovo({ cnpjCpf: String(registro.cnpjCpf).padStart(14, '0'), email: EMAIL })
  const idNovo = await semConexao(() => gravaPedido([{ idProduto: 2 }], { idCliente: novo.idCliente }))
  controle.grava({ entidade: 'Cliente', registro })
  passa(3, 1)
  expect(await sincroniza()).toBe(SUCESSO)
  const pedidos = await BaseDados.buscar('Pedido', { idCliente: await idLocal(idCliente) })
  expect(pedidos.map((pedido) => pedido.idPedido)).toEqual(expect.arrayContaining([idPedido, idNovo]))
  expect(empresa.busca('Cliente', { idCliente })?.email).toBe(EMAIL)
  expect(await noTelefone()).toBe(1)
})

it.each([400, 404])(
  'one given to a colleague loses a change that is refused with %i, is told of once, and goes',
  async (status) => {
    await altera()
    const { controle } = vendas.servidor
    const recusa = (resposta: number) =>
      controle.falha({ requisicao: `POST cliente/${idCliente}`, efeito: 'recusa', status: resposta })
    recusa(status)
    expect(await sincroniza()).not.toContain('carteira')
    passa(1, 3)
    recusa(500)
    expect(await sincroniza()).not.toContain('carteira')
    recusa(status)
    expect(await sincroniza()).toContain('A empresa tirou este cliente da sua carteira: as alterações')
    expect(await sincroniza()).toBe(SUCESSO)
    expect(await noTelefone()).toBe(0)
  },
)

it('a change that a broken run was refused still goes for one who has been given back, also after no answer', async () => {
  await altera()
  passa(1, 3)
  const { controle, empresa } = vendas.servidor
  const envio = `POST cliente/${idCliente}`
  controle.falha({ requisicao: envio, efeito: 'recusa', status: 400 })
  controle.falha({ requisicao: 'POST sincronizacao/fim', efeito: 'recusa', status: 500 })
  expect(await sincroniza()).toContain('Falhou')
  passa(3, 1)
  controle.falha({ requisicao: envio, efeito: 'nada' })
  expect(await sincroniza()).not.toContain('carteira')
  expect(await sincroniza()).toBe(SUCESSO)
  expect(empresa.busca('Cliente', { idCliente })?.email).toBe(EMAIL)
})

it('one given to a colleague and back keeps a change that is refused', async () => {
  await altera()
  const { controle, empresa } = vendas.servidor
  for (const [de, para, status] of [
    [1, 3, 500],
    [3, 1, 400],
  ] as const) {
    passa(de, para)
    controle.falha({ requisicao: `POST cliente/${idCliente}`, efeito: 'recusa', status })
    expect(await sincroniza()).not.toContain('carteira')
  }
  expect(await sincroniza()).toBe(SUCESSO)
  expect(empresa.busca('Cliente', { idCliente })?.email).toBe(EMAIL)
})

it('one whom the company has deleted stays if it takes a change of his after all', async () => {
  await altera()
  const { controle } = vendas.servidor
  controle.exclui({ entidade: 'Cliente', chave: { idCliente } })
  controle.falha({ requisicao: `POST cliente/${idCliente}`, efeito: 'responde', corpo: { idCliente } })
  expect(await sincroniza()).toBe(SUCESSO)
  expect(await noTelefone()).toBe(1)
})

it('one whom the company has deleted stays if it takes him as new under his old id', async () => {
  const { controle } = vendas.servidor
  controle.exclui({ entidade: 'Cliente', chave: { idCliente } })
  await sincroniza()
  await gravaClienteNovo()
  controle.falha({ requisicao: 'POST cliente', efeito: 'responde', corpo: { idCliente } })
  expect(await sincroniza()).toBe(SUCESSO)
  expect(await noTelefone()).toBe(1)
})

it('a price that was agreed with him goes with him: it may end while he is away', async () => {
  const comAcordo = EXEMPLO.PRODUTOR_RURAL
  const { controle, empresa } = vendas.servidor
  const numero = await idLocal(comAcordo)
  const precos = () => BaseDados.buscar('FaixaListaPrecoCliente', { idCliente: numero })
  expect(await precos()).not.toEqual([])
  const registro = empresa.busca('Cliente', { idCliente: comAcordo }) as Registro
  controle.exclui({ entidade: 'Cliente', chave: { idCliente: comAcordo } })
  await sincroniza()
  controle.grava({ entidade: 'Cliente', registro })
  await sincroniza()
  expect(await idLocal(comAcordo)).toBe(numero)
  expect(await precos()).toEqual([])
})
