/** A new customer whom the company has stored without the phone learning his id. */

import type { Falha, OpcoesServidor } from '@servidor/index'
import { gravaClienteNovo, SUCESSO, semConexao, sincroniza } from '@testes/ferramentas/envios'
import { gravaPedido, iniciaVendas } from '@testes/ferramentas/pedidos'
import { describe, expect, it, onTestFinished } from 'vitest'
import { type PerfilLogado, Sessao } from '@/base/sessao/Sessao'
import { BaseDados } from '@/dados/db/BaseDados'
import { Cliente } from '@/modulos/cliente/Cliente'
import { trocaPorta } from '@/plataforma/porta'
import { rede } from '@/plataforma/rede'

/** The customer and his order wait on the phone. */
async function prepara(opcoes: OpcoesServidor = {}) {
  const { servidor, fecha } = await iniciaVendas({ produtos: 20, ...opcoes })
  onTestFinished(fecha)
  const { controle, empresa } = servidor
  const cliente = await gravaClienteNovo({ contatos: [{ nome: 'Rita' }] })
  await semConexao(() => gravaPedido([{ idProduto: 2 }], { idCliente: cliente.idCliente }))
  controle.esqueceRequisicoes()
  const naEmpresa = () => empresa.linhas('Cliente').filter(({ razaoSocial }) => razaoSocial === cliente.razaoSocial)
  return {
    controle,
    cliente,
    naEmpresa,
    pedidos: () => empresa.linhas('Pedido').filter(({ idCliente }) => idCliente === naEmpresa()[0]?.idCliente),
    pedidas: (nome: string) => controle.requisicoes().filter(({ requisicao }) => requisicao === nome),
  }
}

describe('a run that closes', () => {
  /** What a web view hears when it repeats the request by itself. */
  const REPETIDO = { status: 400, code: 5, message: 'Já existe um cliente cadastrado com este CNPJ/CPF!' }
  it.each<[string, boolean, Partial<Falha>, ('falha' | 'sem rede')?]>([
    ['a repeated request, dated at its start', false, REPETIDO],
    ['a repeated request, dated at its end', true, REPETIDO],
    ['a failure of the server, dated at its end', true, { status: 500 }],
    ['the same, with no answer about his document', true, { status: 500 }, 'falha'],
    ['the same, with the phone offline for a moment', true, { status: 500 }, 'sem rede'],
  ])('after %s leaves him and his order to the next one', async (_titulo, dataNoFim, resposta, consulta) => {
    const { controle, cliente, naEmpresa, pedidos, pedidas } = await prepara({ dataNoFim })
    controle.falha({ requisicao: 'POST cliente', efeito: 'recusaDepois', ...resposta })
    if (consulta === 'falha') {
      controle.falha({ requisicao: `GET cliente/existe/cnpj/${cliente.cnpjCpf}`, vez: 2, efeito: 'nada' })
    }
    const religa = trocaPorta(rede, { conectada: () => consulta !== 'sem rede' || !pedidas('POST cliente').length })
    expect(await sincroniza().finally(religa)).toMatch(/^Sincronização teminada com inconsistências/)

    expect(await sincroniza()).toBe(SUCESSO)
    expect(naEmpresa()).toHaveLength(1)
    expect(pedidos()).toHaveLength(1)
  })

  it('finds him who arrived only after the company had said that it lacks him', async () => {
    const { controle, cliente, naEmpresa, pedidos } = await prepara({ dataNoFim: true })
    controle.falha({ requisicao: 'POST cliente', efeito: 'perdeResposta' })
    controle.falha({ requisicao: `GET cliente/existe/cnpj/${cliente.cnpjCpf}`, vez: 2, efeito: 'responde', corpo: '' })
    expect(await sincroniza()).toContain(`Cliente: ${cliente.razaoSocial}`)
    expect(await sincroniza()).toBe(SUCESSO)
    expect([naEmpresa().length, pedidos().length]).toEqual([1, 1])
  })

  it('finds him who arrived only after its download, when nobody answered about his document', async () => {
    const { controle, cliente, naEmpresa, pedidos } = await prepara({ dataNoFim: true })
    controle.falha({ requisicao: 'POST cliente', efeito: 'perdeResposta' })
    controle.falha({ requisicao: `GET cliente/existe/cnpj/${cliente.cnpjCpf}`, vez: 2, vezes: 2, efeito: 'nada' })
    expect(await sincroniza()).toMatch(/^Falhou/)
    controle.falha({ requisicao: 'GET Cliente', efeito: 'responde', corpo: [] })
    expect(await sincroniza()).toContain(`Cliente: ${cliente.razaoSocial}`)
    expect(await sincroniza()).toBe(SUCESSO)
    expect([naEmpresa().length, pedidos().length]).toEqual([1, 1])
  })

  it('loses no title that the office gives him before the next one', async () => {
    const { controle, cliente, naEmpresa } = await prepara({ dataNoFim: true })
    controle.falha({ requisicao: 'POST cliente', efeito: 'recusaDepois', ...REPETIDO })
    await sincroniza()
    const titulo = { numero: '900', desdobramento: '1', parcela: '1/1', sigla: 'DUP', tipo: 'O', valor: 80 }
    controle.grava({
      entidade: 'TitulosAbertos',
      registro: { ...titulo, idCliente: Number(naEmpresa()[0]?.idCliente) },
    })

    expect(await sincroniza()).toBe(SUCESSO)
    expect(await BaseDados.buscar('TitulosAbertos', { idCliente: cliente.idCliente })).toMatchObject([{ valor: 80 }])
  })

  it('after a refusal of one of his fields costs no download of all customers', async () => {
    const { controle, pedidas } = await prepara()
    controle.falha({ requisicao: 'POST cliente', efeito: 'recusa', message: 'CEP inválido', vezes: 2 })
    for (const _ of [1, 2]) expect(await sincroniza()).toContain('CEP inválido')
    expect(pedidas('GET Cliente').filter(({ consulta }) => !consulta.dataUltimaAlteracao)).toEqual([])
  })
})

it.each([
  ['stays, and reaches the company, where this user has registered him', 'ana', 'Rua Nova', 'Caio'],
  ['gives way where the office has', 'escritorio', 'Rua da Praia', 'Rita'],
])('a change saved meanwhile %s', async (_titulo, usuario, logradouro, nome) => {
  const { controle, cliente, naEmpresa, pedidos } = await prepara()
  controle.falha({ requisicao: 'POST cliente', efeito: 'perdeResposta' })
  await sincroniza()
  controle.grava({ entidade: 'Cliente', registro: { ...naEmpresa()[0], usuario, fantasia: 'Do Escritório' } })
  Object.assign(cliente, { logradouro: 'Rua Nova', contatos: [{ nome: 'Caio' }] })
  await semConexao(() => Cliente.regravar(cliente, Sessao.perfil as PerfilLogado))

  expect(await sincroniza()).toBe(SUCESSO)
  const dados = { logradouro, fantasia: 'Do Escritório' }
  expect(naEmpresa()).toMatchObject([{ ...dados, ClienteContato: [{ nome }] }])
  expect(await Cliente.carregar(cliente.idCliente)).toMatchObject({
    ...dados,
    contatos: [{ nome }],
    idBlv: naEmpresa()[0]?.idCliente,
    clienteSincronizado: true,
  })
  expect(pedidos()).toHaveLength(1)
})
