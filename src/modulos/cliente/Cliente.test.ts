import { respondeDialogos } from '@testes/ferramentas/dialogos'
import { iniciaEmpresa } from '@testes/ferramentas/empresa'
import { afterAll, afterEach, beforeAll, beforeEach, describe, expect, it } from 'vitest'
import { digitosVerificadores, PESOS_CNPJ } from '@/base/documentos/digitosVerificadores'
import { navegacao } from '@/base/navegacao/navegacao'
import { type PerfilLogado, Sessao } from '@/base/sessao/Sessao'
import { BaseDados } from '@/dados/db/BaseDados'
import type { ClienteModel } from '@/dados/model/ClienteModel'
import { FalhaServidor } from '@/empresa/integracao/respostas'
import { trocaPorta } from '@/plataforma/porta'
import { rede } from '@/plataforma/rede'
import { Sincronizador } from '@/sincronizacao/Sincronizador'
import { Cliente } from './Cliente'
import { ClienteExport } from './ClienteExport'
import { DocumentoJaCadastrado } from './validacoes'

let empresa: Awaited<ReturnType<typeof iniciaEmpresa>>
let perfil: PerfilLogado
let online = true
let documentos = 0
const devolveRede = trocaPorta(rede, { conectada: () => online })

beforeAll(async () => {
  navegacao.registra({ 'home-menu-lateral.home-menu-botoes': { raiz: true } })
  empresa = await iniciaEmpresa({ clientes: 20, produtos: 30 })
  await empresa.entra({ tipoUsuario: 1 })
  const dialogos = respondeDialogos()
  await Sincronizador.sincronizar()
  dialogos.desfaz()
  perfil = Sessao.perfil as PerfilLogado
})
beforeEach(() => {
  online = true
  empresa.servidor.controle.esqueceRequisicoes()
})
afterEach(() => empresa.servidor.controle.semFalhas())
afterAll(async () => {
  devolveRede()
  await empresa.fecha()
})

async function novo(dados: Partial<ClienteModel> = {}) {
  const raiz = `0${7_000_000 + ++documentos}0001`
  const endereco = { estado: 'SP', cidade: 'São Paulo', logradouro: 'Rua Augusta', cep: '01305000' }
  const cnpjCpf = raiz + digitosVerificadores(raiz, PESOS_CNPJ)
  return Object.assign(await Cliente.carregar(), { cnpjCpf, razaoSocial: `Loja ${documentos}` }, endereco, dados)
}
async function doServidor(idBlv: number) {
  return Cliente.carregar((await BaseDados.buscarPrimeiro('Cliente', { idBlv }))?.idCliente)
}
const requisicoes = () => empresa.servidor.controle.requisicoes().filter(({ requisicao }) => /cliente/.test(requisicao))
const guardados = (razaoSocial?: string) => BaseDados.buscar('Cliente', { razaoSocial })

describe('a new customer', () => {
  it('waits on the phone when offline, with his contacts numbered from 1 and a link to his representative', async () => {
    online = false
    const contatos = [{ nome: 'Rita', sequencia: 4 }, { nome: 'Caio' }]
    const idCliente = await Cliente.gravar(await novo({ contatos, observacao: { observacao: 'Cedo' } }), perfil)

    expect(await Cliente.carregar(idCliente)).toMatchObject({
      idBlv: 0,
      clienteSincronizado: false,
      usuario: 'ana',
      contatos: [
        { nome: 'Rita', sequencia: 1 },
        { nome: 'Caio', sequencia: 2 },
      ],
      observacao: { observacao: 'Cedo' },
    })
    expect(await BaseDados.buscar('ClienteRepresentante', { idCliente })).toMatchObject([{ idRepresentante: 1 }])
    expect(requisicoes()).toEqual([])
  })

  it('goes to the server first when online, and is stored under the id that it gives', async () => {
    const cliente = await novo({ contatos: [{ nome: 'Rita' }], produtorRural: 1 })
    const guardado = await Cliente.carregar(await Cliente.gravar(cliente, perfil))

    const { cnpjCpf, razaoSocial } = cliente
    const contatos = [{ nome: 'Rita', sequencia: 1, ativo: true }]
    expect(requisicoes()[0]?.requisicao).toBe(`GET cliente/existe/cnpj/${cnpjCpf}`)
    expect(requisicoes().at(-1)?.corpo).toEqual({
      ...{ cnpjCpf, razaoSocial, razaoSocialLonga: razaoSocial, tipoInscricao: 'J', produtorRural: true },
      ...{ estado: 'SP', cidade: 'São Paulo', logradouro: 'Rua Augusta', cep: '01305000' },
      ...{ estadoCobranca: 'SP', cidadeCobranca: 'São Paulo', logradouroCobranca: 'Rua Augusta' },
      ...{ cepCobranca: '01305000', idBlv: 0, clienteSincronizado: false, usuario: 'ana' },
      ...{ contatos, clienteContato: contatos, observacao: {}, clienteObservacao: [] },
      ...{ clienteRepresentante: [{ idRepresentante: 1 }], limiteCredito: {}, grupoCadastro: {} },
    })
    expect(guardado).toMatchObject({ clienteSincronizado: true, produtorRural: 1 })
    expect(empresa.servidor.empresa.busca('Cliente', { idCliente: guardado.idBlv })).toMatchObject({ razaoSocial })
  })

  it('is not stored when the server refuses him, and keeps what was typed', async () => {
    const cliente = await novo({ produtorRural: 1, contatos: [{ nome: 'Rita' }] })
    const antes = JSON.stringify(cliente)
    empresa.servidor.controle.falha({ requisicao: 'POST cliente', efeito: 'recusa', message: 'Sem crédito' })

    await expect(Cliente.gravar(cliente, perfil)).rejects.toMatchObject({ mensagem: 'Sem crédito', status: 400 })
    expect(await guardados(cliente.razaoSocial)).toEqual([])
    expect(JSON.stringify(cliente)).toBe(antes)
  })

  it.each<[Partial<ClienteModel>, string]>([
    [{ cnpjCpf: '07000000000100', inscEstadual: '12', cep: '' }, 'CNPJ/CPF inválido'],
    [{ tipoInscricao: 'F' }, 'CNPJ/CPF inválido'],
    [{ inscEstadual: '12', cep: '' }, 'Inscrição Estadual inválida'],
    [{ inscEstadual: 'ISENTO', cep: '' }, 'Campo cep é obrigatório!'],
  ])('is refused for the first of his faults: %o', async (dados, mensagem) => {
    await expect(Cliente.gravar(await novo(dados), perfil)).rejects.toMatchObject({ mensagem })
    expect(requisicoes()).toEqual([])
  })

  it('is not sent with a reference that the phone would refuse; his representative need not be there', async () => {
    await BaseDados.execute('DELETE FROM Representante WHERE id_Representante = 1')
    const cliente = await novo({ idListaPreco: 9999 })
    await expect(Cliente.gravar(cliente, perfil)).rejects.toThrow('Registro não encontrado! Entidade: ListaPreco')
    expect(requisicoes().filter(({ requisicao }) => requisicao === 'POST cliente')).toEqual([])

    const idCliente = await Cliente.gravar(Object.assign(cliente, { idListaPreco: undefined }), perfil)
    expect(await BaseDados.buscar('ClienteRepresentante', { idCliente })).toMatchObject([{ idRepresentante: 1 }])
  })

  it('may not have the document of a stored one, with or without its leading zero', async () => {
    online = false
    const { cnpjCpf } = await Cliente.carregar(await Cliente.gravar(await novo(), perfil))
    for (const documento of [Number(cnpjCpf), String(cnpjCpf).padStart(14, '0')]) {
      await expect(Cliente.gravar(await novo({ cnpjCpf: documento }), perfil)).rejects.toMatchObject({
        mensagem: 'Já existe um cadastro para o CNPJ/CPF inserido',
      })
    }
  })
})

it('tells a document that the server knows from a question that got no answer', async () => {
  const conhecido = await doServidor(10001)
  await expect(Cliente.validaCnjpCpf(conhecido, perfil)).rejects.toBeInstanceOf(DocumentoJaCadastrado)
  empresa.servidor.controle.falha({ efeito: 'recusa', status: 503 })
  await expect(Cliente.validaCnjpCpf(conhecido, perfil)).rejects.toBeInstanceOf(FalhaServidor)

  await Cliente.validaCnjpCpf({ cnpjCpf: '../../login?x' }, perfil)
  expect(requisicoes().at(-1)).toMatchObject({ requisicao: expect.stringContaining('existe/cnpj/'), consulta: {} })
})

describe('a change', () => {
  it('is sent under the server id and keeps contacts and credit limit', async () => {
    const cliente = await doServidor(10001)
    await Cliente.regravar(Object.assign(cliente, { bairro: 'Velha' }), perfil)

    expect(requisicoes().map(({ requisicao }) => requisicao)).toEqual(['POST cliente/10001'])
    const guardado = await doServidor(10001)
    expect(guardado).toMatchObject({ bairro: 'Velha', clienteSincronizado: true, limiteCredito: cliente.limiteCredito })
    expect(guardado.limiteCredito.limiteCredito).toBeGreaterThan(0)
    expect(guardado.contatos).toEqual(cliente.contatos)
  })

  it('is taken although the office has deleted the carrier to whom he is bound', async () => {
    await BaseDados.execute('UPDATE Cliente SET id_Transportador = 9999 WHERE id_Blv = 10003')
    await Cliente.regravar(Object.assign(await doServidor(10003), { bairro: 'Velha' }), perfil)
    expect(await doServidor(10003)).toMatchObject({ bairro: 'Velha', clienteSincronizado: true })
  })

  it('stays stored and waits when its sending fails', async () => {
    empresa.servidor.controle.falha({ requisicao: 'POST cliente/10005', efeito: 'nada' })
    const cliente = Object.assign(await doServidor(10005), { bairro: 'Garcia' })
    await expect(Cliente.regravar(cliente, perfil)).rejects.toMatchObject({ status: -1 })
    expect(await doServidor(10005)).toMatchObject({ bairro: 'Garcia', clienteSincronizado: false })

    const guardado = await doServidor(10005)
    await ClienteExport.gravaRetorno(guardado, await ClienteExport.exporta(perfil, guardado))
    expect(await doServidor(10005)).toMatchObject({ clienteSincronizado: true, produtorRural: 2 })
  })

  it('of a customer never sent goes as a new one, who is no duplicate of himself', async () => {
    online = false
    const idCliente = await Cliente.gravar(await novo(), perfil)
    online = true
    await Cliente.regravar(await Cliente.carregar(idCliente), perfil)

    expect(requisicoes().at(-1)?.requisicao).toBe('POST cliente')
    expect((await Cliente.carregar(idCliente)).idBlv).toBeGreaterThan(0)
  })
})

it('deletes only a customer that the server never had and that has no orders', async () => {
  online = false
  const idCliente = await Cliente.gravar(await novo({ contatos: [{ nome: 'Rita' }] }), perfil)
  await BaseDados.gravar('Pedido', { idCliente })
  await expect(Cliente.deletar(idCliente)).rejects.toThrow('já existem pedidos em seu nome')
  await BaseDados.excluirAll('Pedido', { idCliente })
  await Cliente.deletar(idCliente)
  for (const entidade of ['Cliente', 'ClienteContato', 'ClienteRepresentante'] as const) {
    expect(await BaseDados.buscar(entidade, { idCliente })).toEqual([])
  }

  const alterado = await doServidor(10008)
  await Cliente.regravar(alterado, perfil)
  await expect(Cliente.deletar(alterado.idCliente as number)).rejects.toThrow('clientes sincronizados')
})

it('lists active customers and those without a situation', async () => {
  await BaseDados.execute('UPDATE Cliente SET Situacao = NULL WHERE id_Blv = 10002')
  const ids = (await Cliente.busca()).map(({ idBlv }) => idBlv)
  expect(ids).toEqual(expect.arrayContaining([10001, 10002]))
  expect(ids).not.toContain(10004)
})

it('offers all available price lists, or those of them that the company names for new customers', async () => {
  await BaseDados.excluirAll('ListaPrecoCadastroClientes')
  const [primeira, ...outras] = await Cliente.buscaListaPreco()
  expect(outras).not.toEqual([])
  for (const idListaPrecoProduto of [primeira?.chave as number, 9999]) {
    await BaseDados.gravar('ListaPrecoCadastroClientes', { idListaPrecoProduto })
  }
  expect(await Cliente.buscaListaPreco()).toEqual([primeira])
})
