import { afterAll, beforeAll, describe, expect, it } from 'vitest'
import type { Registro } from './empresa'
import { EXEMPLO } from './empresa/geracao/exemplos'
import { iniciaServidor } from './index'
import { percorre } from './percorre'
import { base64, entra, formulario, type Visita } from './visita'

let servidor: Awaited<ReturnType<typeof iniciaServidor>>
let visita: Visita
const acesso = () => ({ endereco: servidor.endereco, contexto: 'lojamodelo', usuario: 'ana', senha: 'campo123' })

beforeAll(async () => {
  servidor = await iniciaServidor({ controle: true })
  visita = await entra(acesso())
})
afterAll(() => servidor.fecha())

const estadoDe = (idCliente: number) => servidor.empresa.busca('Cliente', { idCliente })?.estado
const carimbo = (data: string) => data.replace(/\D/g, '')

async function recusa(caminho: string, corpo: unknown) {
  const resposta = await visita.pede(caminho, {
    method: 'POST',
    headers: { 'content-type': 'application/json' },
    body: JSON.stringify(corpo),
  })
  return { status: resposta.status, code: (await resposta.json()).code }
}

function pedidoDoTelefone(mudancas: object = {}) {
  const { idCliente } = servidor.empresa.linhas('Cliente', visita.dados.idRepresentante)[0]
  const { idProduto } = servidor.empresa.linhas('Produto')[0]
  return {
    idPedido: 1,
    idCliente,
    usuario: 'ana',
    dataInclusao: '2026-03-10T17:25:40.123Z',
    dataEntrega: '2026-03-20T03:00:00.000Z',
    valorTotal: 100,
    itens: [
      {
        idPedido: 1,
        sequencia: 1,
        idProduto,
        tipoTransacao: 1,
        quantidade: 4,
        valorUnitarioPadrao: 25,
        valorUnitario: 25,
        valorTotalLiquido: 100,
        valor: 100,
        itensGrade: [{ itemGrade: 2, quantidade: 4 }],
        itensDesconto: [{ desconto: 3, percentual: 5 }],
      },
    ],
    listaDescontoAcrescimo: [{ sequencia: 1, percentual: 10 }, {}, {}, {}, {}, {}],
    listaCondicaoPagamento: [{}, {}, {}, {}, {}, {}],
    ...mudancas,
  }
}

describe('an order from a phone', () => {
  it('comes back with its children and its number in the back office, and moves on from run to run', async () => {
    const { dataUltimaSincronizacao } = await percorre(acesso())
    const { idPedido } = await visita.envia('pedido', pedidoDoTelefone())

    const segunda = await percorre(acesso(), carimbo(dataUltimaSincronizacao))
    expect(segunda.problemas).toEqual([])
    const linha = (entidade: string) =>
      segunda.linhas.get(entidade)?.find((linha) => [linha.idPedido, linha.pedidoBlv].includes(idPedido))
    expect(linha('Pedido')).toMatchObject({
      dataInclusao: '2026-03-10T14:25:40',
      dataEntrega: '2026-03-20T00:00:00',
      PedidoDescontoAcrescimo: [{ percentual: 10 }],
    })
    expect(linha('ItemPedido')).toMatchObject({ sequencia: 1, valor: 100, possuiDadosTributacao: false })
    expect(linha('ItemPedidoGrade')).toMatchObject({ itemGrade: 2, quantidade: 4 })
    expect(linha('ItemPedidoDesconto')).toMatchObject({ desconto: 3, percentual: 5 })
    const numero = linha('ViewVinculacaoPedidoBlv')?.pedidoDravik
    expect(segunda.linhas.get('PedidoDravik')).toContainEqual(expect.objectContaining({ numero, valorTotal: 100 }))

    const posicoes = await visita.json(`pedido?${visita.consulta(carimbo(segunda.dataUltimaSincronizacao))}`)
    const liberado = { idPosicaoPedido: 32, idPosicaoBloqueio: 43 }
    expect(linha('Pedido')).toMatchObject({ idPosicaoPedido: 32, idPosicaoBloqueio: 41 })
    expect(posicoes).toContainEqual({ idPedido, ...liberado, ItemPedido: [{ sequencia: 1, ...liberado }] })

    await percorre(acesso())
    const ultima = await percorre(acesso())
    expect(ultima.problemas).toEqual([])
    const vinculo = ultima.linhas.get('ViewVinculacaoPedidoBlv')?.find(({ pedidoBlv }) => pedidoBlv === idPedido)
    const nota = ultima.linhas.get('NotaFiscal')?.find(({ numero }) => numero === vinculo?.numeroNota)
    expect(nota).toMatchObject({ valorFatura: 100, ItemNotaFiscal: [{ quantidadeVendida: 4, valorFatura: 100 }] })
  })

  it.each([
    ['sent twice is known', {}, 4],
    ['of a customer who has no number yet is refused', { idPedido: 2, idCliente: 0 }, 1],
    ['without items is refused', { idPedido: 3, itens: [] }, 1],
    ['with an unknown product is refused', { idPedido: 4, itens: [{ idProduto: 99_999_999 }] }, 1],
  ])('%s', async (_, mudancas, code) => {
    await recusa('pedido', pedidoDoTelefone())
    expect(await recusa('pedido', pedidoDoTelefone(mudancas))).toEqual({ status: 400, code })
  })

  it('sent again under its number replaces the first version', async () => {
    const pedido = pedidoDoTelefone({ idPedido: 5 })
    const { idPedido } = await visita.envia('pedido', pedido)
    const itens = [{ ...pedido.itens[0], itensGrade: [], valor: 50 }]
    expect(await visita.envia('pedido', { ...pedido, idPedidoBlv: idPedido, itens })).toEqual({ idPedido })

    expect(servidor.empresa.busca('Pedido', { idPedido })?.ItemPedido).toEqual([expect.objectContaining({ valor: 50 })])
    expect(servidor.empresa.linhas('ItemPedidoGrade').filter((grade) => grade.idPedido === idPedido)).toEqual([])
  })

  it("moves its representative's flexible balance, by its last version alone", async () => {
    const saldo = async () => (await visita.json(`ControleFlex?${visita.consulta()}`))[0].saldoBlv
    const inicial = await saldo()
    const pedido = pedidoDoTelefone({ idPedido: 7 })
    const por = (valor: number) => ({ ...pedido, itens: [{ ...pedido.itens[0], valor }] })
    const { idPedido } = await visita.envia('pedido', por(93))
    await recusa('pedido', por(93))
    expect(await saldo()).toBeCloseTo(inicial - 7)
    await visita.envia('pedido', { ...por(105), idPedidoBlv: idPedido })
    expect(await saldo()).toBeCloseTo(inicial + 5)
  })
})

it.each([
  ['inside the state', EXEMPLO.SEM_PROBLEMAS, {}, { valorIcms: 17, valorIcmsSt: 0, descontoConveniosEstaduais: 0 }],
  ['far away', EXEMPLO.SUFRAMA_VENCIDA, {}, { valorIcms: 7, valorIcmsSt: 18.2, descontoConveniosEstaduais: 0 }],
  [
    'in the free-trade zone',
    EXEMPLO.ZONA_FRANCA,
    { zonaFranca: true },
    { valorIcms: 0, valorIcmsSt: 0, descontoConveniosEstaduais: 7, descontoIsencaoIcms: 7 },
  ],
])('an item of 100 is taxed for a customer %s', async (_, idCliente, pedido, impostos) => {
  const configuracoes = { estado: idCliente === EXEMPLO.SEM_PROBLEMAS ? estadoDe(idCliente) : 'RS' }
  const item = await visita.envia('tributacao/item/inicializar', { idProduto: 1, idCliente, configuracoes, ...pedido })
  const totais = { valorTotalPedidoBruto: '100.00', valorTotal: '100.00', valorTotalBruto: '100.00' }
  expect(await visita.envia('tributacao/item/calcular', { ...item, ...totais, ipiSuspenso: 1 })).toMatchObject(impostos)
})

describe('a new customer', () => {
  const cliente = () => ({
    cnpjCpf: 11222333000181,
    tipoInscricao: 'J',
    razaoSocial: 'Loja Nova Ltda',
    telefone: '(47) 1234-5678',
    estado: 'SC',
    cidade: 'Blumenau',
    logradouro: 'Rua XV',
    cep: '89010000',
    clienteContato: [{ sequencia: 1, nome: 'Zé', ativo: true }],
    clienteObservacao: [],
    clienteRepresentante: [{ idRepresentante: visita.dados.idRepresentante }],
  })
  const recusaDaPagina = async (documento: unknown) =>
    (await fetch(`${servidor.endereco}/lojamodelo/cliente/existe/cnpj/${documento}`)).text()

  it('reaches the representative who made him, and his document is taken even when the answer was lost', async () => {
    servidor.controle.falha({ requisicao: 'POST cliente', efeito: 'perdeResposta' })
    await expect(visita.envia('cliente', cliente())).rejects.toThrow('fetch failed')
    expect(await recusaDaPagina(11222333000181)).not.toBe('')
    expect(await recusa('cliente', cliente())).toEqual({ status: 400, code: 5 })
    const idCliente = servidor.empresa.linhas('Cliente').at(-1)?.idCliente

    const dele = (entidade: string) =>
      servidor.empresa.linhas(entidade, visita.dados.idRepresentante).filter((linha) => linha.idCliente === idCliente)
    expect(dele('Cliente')).toMatchObject([{ telefone: 4712345678, ClienteContato: [{ idCliente, nome: 'Zé' }] }])
    expect(dele('ClienteRepresentante')).toHaveLength(1)
    expect(servidor.empresa.linhas('Cliente').filter(({ cnpjCpf }) => cnpjCpf === 11222333000181)).toHaveLength(1)
  })

  it('is refused when the company or a colleague has him already', async () => {
    const { cnpjCpf } = servidor.empresa.linhas('Cliente')[0]
    expect(await recusaDaPagina(cnpjCpf)).not.toBe('')
    expect(await recusa('cliente', { ...cliente(), cnpjCpf })).toEqual({ status: 400, code: 5 })
    const colega = await entra({ ...acesso(), usuario: 'bruno' })
    await expect(colega.envia('cliente', cliente())).rejects.toThrow('400')
  })
})

it("a visit keeps the phone's wall clock, and once done it is final", async () => {
  const { idCliente } = servidor.empresa.linhas('Cliente', visita.dados.idRepresentante)[0]
  const visitada = { idCliente, tipo: 1, status: 1, dataPrevistaInicial: '2026-03-10T09:30:00.000Z' }
  const { idAtividade } = await visita.envia('atividade', visitada)
  expect(servidor.empresa.busca('Atividade', { idAtividade })?.dataPrevistaInicial).toBe('2026-03-10T09:30:00')

  await visita.envia(`atividade/${idAtividade}`, { ...visitada, status: 2 })
  expect(await recusa(`atividade/${idAtividade}`, visitada)).toEqual({ status: 400, code: 6 })
})

it('a replaced picture comes once more, a deleted one is named by its key', async () => {
  const pede = async (caminho: string, desde?: string) =>
    visita.json(`${caminho}${caminho.includes('?') ? '&' : '?'}${visita.consulta(desde)}`)
  const todas = await pede('imagem?tabela=Produto')
  const [primeira, segunda] = todas
  const { dataUltimaSincronizacaoImagens } = await visita.envia('sincronizacaoimagens/fim', {})
  const nomeDe = ({ url }: { url: string }) => url.slice(url.lastIndexOf('/') + 1)
  servidor.controle.trocaImagem({ nome: nomeDe(primeira) })
  servidor.controle.excluiImagem({ nome: nomeDe(segunda) })

  const desde = carimbo(dataUltimaSincronizacaoImagens)
  const ultima = todas.at(-1).sequenciaTabela
  const novas = await pede(`imagem?tabela=Produto&sequenciaUltimaTentativaSincronizacaoImagem=${ultima}`, desde)
  expect(novas).toEqual([{ ...primeira, sequenciaTabela: expect.any(Number) }])
  const chave = String(segunda.chave.idProduto)
  expect(await pede('imagem/excluidos', desde)).toEqual([{ entidade: 'PRODUTO', chave, nome: nomeDe(segunda) }])
  expect((await fetch(primeira.url)).headers.get('content-type')).toBe('image/png')
})

describe('access', () => {
  const usuario = `usuario/${base64('ana')}`
  const pedeCom = (cabecalho: Record<string, string>) =>
    visita.pede(usuario, { headers: { 'vorn-token': '', ...cabecalho } })

  it('opens with the token or the cookie of a login, and closes with the logout', async () => {
    const login = await fetch(
      `${servidor.endereco}/TVNKandoroWS/v2/auth/login?contexto=lojamodelo`,
      formulario({ usuario: 'ana', senha: base64('campo123') }),
    )
    const cookie = login.headers.get('set-cookie')?.split(';')[0] ?? ''
    expect((await pedeCom({})).status).toBe(401)
    expect((await pedeCom({ cookie })).status).toBe(200)
    expect((await pedeCom({ 'vorn-token': login.headers.get('vorn-token') ?? '' })).status).toBe(200)

    await visita.pede('auth/logout', { method: 'POST', headers: { 'vorn-token': '', cookie } })
    expect((await pedeCom({ cookie })).status).toBe(401)
    expect((await visita.pede(usuario)).status).toBe(200)
  })

  it('stays limited to the own representative', async () => {
    const consulta = visita.consulta()
    const outro = servidor.empresa
      .linhas('Representante')
      .find(
        (r) => r.idRepresentante !== visita.dados.idRepresentante && r.idSupervisor !== visita.dados.idRepresentante,
      )
    consulta.set('idRepresentante', String((outro as Registro).idRepresentante))
    expect((await visita.pede(`Cliente?${consulta}`)).status).toBe(403)
  })
})

describe('control', () => {
  const controla = (operacao: string, dados: object) =>
    fetch(`${servidor.endereco}/controle/${operacao}`, {
      method: 'POST',
      headers: { 'content-type': 'application/json' },
      body: JSON.stringify(dados),
    })

  it('loses the answer of an order that was stored', async () => {
    await controla('falha', { requisicao: 'POST pedido', efeito: 'perdeResposta' })
    const pedido = pedidoDoTelefone({ idPedido: 6 })
    await expect(visita.envia('pedido', pedido)).rejects.toThrow('fetch failed')
    expect(await recusa('pedido', pedido)).toEqual({ status: 400, code: 4 })
  })

  it('breaks off at the n-th request, without an answer or within it', async () => {
    const pede = () => visita.json(`Produto?${visita.consulta()}`).then(Array.isArray, () => 'interrompida')
    await controla('falha', { vez: 2, efeito: 'metade' })
    await controla('falha', { requisicao: 'GET Produto', vez: 3, efeito: 'nada' })
    expect([await pede(), await pede(), await pede(), await pede()]).toEqual([
      true,
      'interrompida',
      'interrompida',
      true,
    ])
  })

  it('demands a new password until it was set', async () => {
    await controla('exigeNovaSenha', { usuario: 'ana' })
    const vencida = async () => (await visita.json(`usuario/${base64('ana')}`)).alterarSenhaProximoLogin
    expect(await vencida()).toBe(true)
    await visita.enviaFormulario('auth/alterarsenha', { senhaNova: base64('maçã') })
    expect(await vencida()).toBe(false)
    await expect(entra(acesso())).rejects.toThrow('401')
    await entra({ ...acesso(), senha: 'maçã' })
  })

  it('is closed unless asked for', async () => {
    const fechado = await iniciaServidor()
    expect((await fetch(`${fechado.endereco}/controle/semFalhas`, { method: 'POST' })).status).toBe(404)
    await fechado.fecha()
  })
})
