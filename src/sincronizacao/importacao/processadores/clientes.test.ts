/** What the office does to a customer while something of his waits on the phone. */

import type { Registro } from '@servidor/empresa'
import { gravaClienteNovo, SUCESSO, semConexao, sincroniza } from '@testes/ferramentas/envios'
import { gravaPedido, idLocal, iniciaVendas } from '@testes/ferramentas/pedidos'
import { afterEach, beforeEach, describe, expect, it } from 'vitest'
import { type PerfilLogado, Sessao } from '@/base/sessao/Sessao'
import { BaseDados } from '@/dados/db/BaseDados'
import type { ClienteModel } from '@/dados/model/ClienteModel'
import { Cliente } from '@/modulos/cliente/Cliente'

let vendas: Awaited<ReturnType<typeof iniciaVendas>>
beforeEach(async () => {
  vendas = await iniciaVendas({ produtos: 20 })
})
afterEach(() => vendas.fecha())

it('a new customer whose document the office gives to a known one leaves him his orders, and goes', async () => {
  const { controle, empresa } = vendas.servidor
  const novo = await gravaClienteNovo({ contatos: [{ nome: 'Rita' }] })
  await semConexao(() => gravaPedido([{ idProduto: 2 }], { idCliente: novo.idCliente }))
  const conhecido = empresa.linhas('Cliente', 1)[0] as Registro
  const idBlv = conhecido.idCliente as number
  controle.grava({ entidade: 'Cliente', registro: { ...conhecido, cnpjCpf: Number(novo.cnpjCpf) } })
  const pedidos = () => empresa.linhas('Pedido').filter(({ idCliente }) => idCliente === idBlv).length
  const antes = pedidos()

  expect(await sincroniza()).toBe(SUCESSO)
  expect(pedidos()).toBe(antes + 1)
  for (const entidade of ['Cliente', 'ClienteContato', 'ClienteRepresentante', 'Pedido'] as const) {
    expect(await BaseDados.buscar(entidade, { idCliente: novo.idCliente }), entidade).toEqual([])
  }
})

it('a change reaches the company, and takes nothing else away, where the dictionary has lost tables of his', async () => {
  const { controle, empresa } = vendas.servidor
  const [linha] = empresa.linhas('Cliente', 1).filter(({ ClienteContato }) => (ClienteContato as []).length) as [
    Registro,
  ]
  const cliente = await Cliente.carregar(await idLocal(linha.idCliente as number))
  const perfil = Sessao.perfil as PerfilLogado
  await semConexao(() => Cliente.regravar(Object.assign(cliente, { logradouro: 'Rua Nova' }), perfil))

  const perdidas = ['ClienteContato', 'ClienteObservacao', 'ClienteLimiteCredito', 'GrupoCadastro']
  const entidades = empresa.dicionario.entidades.filter(({ nome }) => !perdidas.includes(nome))
  controle.falha({ requisicao: 'GET dicionario/estrutura', efeito: 'responde', corpo: { entidades }, vezes: 9 })
  expect(await sincroniza()).toBe(SUCESSO)
  const { ClienteContato, ClienteObservacao } = linha
  const esperado = { logradouro: 'Rua Nova', ClienteContato, ClienteObservacao }
  expect(empresa.busca('Cliente', { idCliente: linha.idCliente as number })).toMatchObject(esperado)
})

describe('a change that waits keeps what he has changed, and all else comes from the office:', () => {
  const altera = (cliente: ClienteModel, dados: Partial<ClienteModel>) =>
    semConexao(() => Cliente.regravar(Object.assign(cliente, dados), Sessao.perfil as PerfilLogado))

  /** What company and phone have of him, once everything is sent. */
  async function confere(idCliente: number, esperado: Registro, nomes: string[]) {
    expect(await sincroniza()).toBe(SUCESSO)
    const { contatos, ...noTelefone } = await Cliente.carregar(idCliente)
    const naEmpresa = vendas.servidor.empresa.busca('Cliente', { idCliente: noTelefone.idBlv as number })
    expect(noTelefone).toMatchObject({ ...esperado, clienteSincronizado: true })
    expect(naEmpresa).toMatchObject(esperado)
    for (const lista of [contatos, naEmpresa?.ClienteContato as Registro[]]) {
      expect(lista.map(({ nome }) => nome)).toEqual(nomes)
    }
  }

  it.each<[string, Partial<ClienteModel>, Registro, Registro, string[]]>([
    [
      'his street, their buyer and telephone',
      { logradouro: 'Rua Nova' },
      { telefone: 5133334444 },
      { logradouro: 'Rua Nova', telefone: 5133334444 },
      ['Bia', 'Rita'],
    ],
    [
      'his whole address, where they have changed it too',
      { complemento: 'Sala 2' },
      { logradouro: 'Rua do Escritório' },
      { logradouro: 'Rua da Praia', complemento: 'Sala 2' },
      ['Bia', 'Rita'],
    ],
    [
      'nothing of his where only the form has written',
      { cep: '01305000', bairro: 'CENTRO' },
      { logradouro: 'Rua do Escritório', email: 'novo@loja.exemplo' },
      { logradouro: 'Rua do Escritório', bairro: 'Centro', email: 'novo@loja.exemplo' },
      ['Bia', 'Rita'],
    ],
    ['his contact beside theirs', { contatos: [{ nome: 'Caio' }] }, {}, {}, ['Bia', 'Caio']],
  ])('%s', async (_titulo, dele, deles, esperado, nomes) => {
    const { controle, empresa } = vendas.servidor
    const [linha] = empresa.linhas('Cliente', 1) as [Registro]
    const endereco = { cep: '1305000', logradouro: 'Rua da Praia', bairro: 'Centro', complemento: null }
    const registro = { ...linha, ...endereco, ClienteContato: [{ sequencia: 1, nome: 'Rita' }] }
    controle.grava({ entidade: 'Cliente', registro })
    await sincroniza()
    const idCliente = await idLocal(linha.idCliente as number)
    await altera(await Cliente.carregar(idCliente), dele)
    // Saved a second time, his first changes still count.
    await altera(await Cliente.carregar(idCliente), {})

    const ClienteContato = ['Bia', 'Rita'].map((nome, i) => ({ sequencia: i + 1, nome }))
    controle.grava({ entidade: 'Cliente', registro: { ...registro, ...deles, ClienteContato } })
    await confere(idCliente, esperado, nomes)
  })

  it('a contact whom only the list of deletions names goes, whatever his number is here by now', async () => {
    const { controle, empresa } = vendas.servidor
    const [linha, outra] = empresa
      .linhas('Cliente', 1)
      .filter(({ ClienteContato }) => (ClienteContato as Registro[]).length > 1) as [Registro, Registro]
    const idCliente = await idLocal(linha.idCliente as number)
    const cliente = await Cliente.carregar(idCliente)
    const [, excluido, ...demais] = cliente.contatos
    await altera(cliente, { contatos: [{ nome: 'Caio' }, { nome: 'Lia' }, excluido as object, ...demais] })

    const chave = { idCliente: linha.idCliente as number, sequencia: excluido?.sequencia as number }
    controle.exclui({ entidade: 'ClienteContato', chave })
    // Where no customer has changed, the phone doesn't ask.
    controle.grava({ entidade: 'Cliente', registro: outra })
    await confere(idCliente, {}, ['Caio', 'Lia', ...demais.map(({ nome }) => nome as string)])
  })

  it("the office's correction of a new one whose answer was lost, beside what he has changed since", async () => {
    const { controle, empresa } = vendas.servidor
    const novo = await gravaClienteNovo({ contatos: [{ nome: 'Rita' }] })
    controle.falha({ requisicao: 'POST cliente', efeito: 'perdeResposta' })
    await sincroniza()
    const registro = empresa.linhas('Cliente').find(({ razaoSocial }) => razaoSocial === novo.razaoSocial) as Registro
    controle.grava({ entidade: 'Cliente', registro: { ...registro, logradouro: 'Rua Certa' } })
    await altera(await Cliente.carregar(novo.idCliente), { email: 'novo@loja.exemplo' })
    await confere(novo.idCliente as number, { logradouro: 'Rua Certa', email: 'novo@loja.exemplo' }, ['Rita'])
  })
})
