import { iniciaEmpresa } from '@testes/ferramentas/empresa'
import { contaInstrucoes, falhaNaInstrucao } from '@testes/ferramentas/instrucoes'
import { configura } from '@testes/ferramentas/tabelas'
import { afterEach, beforeEach, describe, expect, it } from 'vitest'
import { type ConteudoDialogo, dialogos } from '@/base/mensagem/dialogos'
import { Loading } from '@/base/mensagem/Loading'
import { navegacao } from '@/base/navegacao/navegacao'
import { Sessao } from '@/base/sessao/Sessao'
import { SEM_INTERNET, textoDaFalha } from '@/base/utils/Falha'
import { Texto } from '@/base/utils/Texto'
import { BaseDados } from '@/dados/db/BaseDados'
import { AcaoRegistro, AtividadeStatus } from '@/dados/model/atividades'
import type { Cliente } from '@/dados/model/clientes'
import type { PerfilModel } from '@/dados/model/PerfilModel'
import { criaAtividade } from '@/modulos/atividade/AtividadeEmEdicao'
import { ImportadorAtividade } from '@/modulos/atividade/ImportadorAtividade'
import type { RegistroVisita } from '@/modulos/atividade/registro'
import { trocaPorta } from '@/plataforma/porta'
import { rede } from '@/plataforma/rede'
import { relogio } from '@/plataforma/relogio'
import { Sincronizador } from '@/sincronizacao/Sincronizador'
import { AtividadeAceitacao } from './AtividadeAceitacao'
import { AtividadeCalendario } from './AtividadeCalendario'
import { AtividadeClienteBrowserSelecaoController } from './AtividadeClienteBrowserSelecaoController'
import { AtividadeController } from './AtividadeController'
import { AtividadeListagemController } from './AtividadeListagemController'
import { estadosAtividade } from './estados'

const NAO_SINCRONIZADA = 'Não foi possível sincronizar a atividade com o módulo de Belvani!'
const SEM_CLIENTE = 'O cliente ainda não foi sincronizado!'
const CLIENTE_AUSENTE = 'O cliente desta atividade não está mais neste aparelho!'
const JA_PROCESSADA = 'Esta atividade já foi processada no módulo de Belvani!'
const REGISTRAR = 'Deseja registrar a atividade?'
const em = (quando: string) => new Date(`2031-${quando}`)

/** The answer to a question, or what is typed into the pop-up before "Confirmar"; alerts take none. */
type Resposta = boolean | AcaoRegistro | Partial<RegistroVisita> | (() => boolean)
let respostas: Resposta[]
/** The texts of the messages, and the titles of the pop-ups. */
let vistos: string[]
let online: boolean
let empresa: Awaited<ReturnType<typeof iniciaEmpresa>>
let clientes: Cliente[]
let desfaz: (() => void)[]

async function responde({ titulo, corpo, botoes, propriedades }: ConteudoDialogo): Promise<unknown> {
  expect(Loading.visivel).toBe(false)
  if (corpo ?? titulo) vistos.push(Texto.removeTagsHtml(corpo ?? titulo) as string)
  if (botoes?.length === 1) return undefined
  const resposta = respostas.shift()
  if (typeof resposta !== 'object') return typeof resposta === 'function' ? resposta() : resposta
  const popup = propriedades as { aceita(): boolean; propriedades: { registro: RegistroVisita } }
  Object.assign(popup.propriedades.registro, resposta)
  try {
    return popup.aceita()
  } catch (erro) {
    vistos.push(Texto.removeTagsHtml(textoDaFalha(erro)))
    return false
  }
}

async function entra(perfil = {}) {
  await empresa.entra(perfil)
  await Sincronizador.sincronizar()
  await BaseDados.excluirAll('Atividade')
  clientes = await BaseDados.buscar('Cliente')
  empresa.servidor.controle.esqueceRequisicoes()
  vistos = []
}

beforeEach(async () => {
  ;[respostas, vistos, online] = [[], [], true]
  navegacao.registra({ ...estadosAtividade, 'home-menu-lateral.home-menu-botoes': { raiz: true } })
  empresa = await iniciaEmpresa()
  desfaz = [trocaPorta(dialogos, { abre: responde }), trocaPorta(rede, { conectada: () => online })]
  await entra()
  desfaz.push(trocaPorta(relogio, { agora: () => em('03-31T23:59:10') }))
  navegacao.vai('home-menu-lateral.atividade-listagem', {}, { novaHistoria: true })
})
afterEach(async () => {
  for (const porta of desfaz) porta()
  await empresa.fecha()
})

const guardadas = () => BaseDados.buscar('Atividade')
const envios = () =>
  empresa.servidor.controle.requisicoes().filter(({ requisicao }) => requisicao.includes('atividade'))
const cortaRede = () => {
  online = false
  return true
}

async function planeja(inicio = '03-10T09:00', fim = inicio, usuario?: string): Promise<number> {
  const dados = { descricao: 'Vitrine', usuario, dataPrevistaInicial: em(inicio), dataPrevistaFinal: em(fim) }
  const atividade = criaAtividade({ ...dados, idCliente: clientes[0].idCliente }, clientes[0])
  await ImportadorAtividade.gravaEntidade(atividade)
  empresa.servidor.controle.esqueceRequisicoes()
  return atividade.idAtividade as number
}

describe('the form', () => {
  async function preenche() {
    navegacao.vai('home-menu-lateral.atividade-manutencao', { action: 'incluir' })
    const tela = AtividadeController('incluir')
    await tela.carrega()
    Object.assign(tela.atividade, { idCliente: clientes[1].idCliente, dataPrevistaInicial: em('03-10T22:30') })
    await tela.loadCliente()
    tela.onChangeDataPrevistaInicial()
    return tela
  }
  const isAberto = () => navegacao.atual?.estado === 'home-menu-lateral.atividade-manutencao'

  it("sends the server's customer and wall-clock dates, and stores the phone's under the server's id", async () => {
    const { idCliente, idBlv } = clientes[1]
    respostas = [true, true]
    await (await preenche()).prosseguir()
    const [{ idAtividade, ...guardada }] = await guardadas()
    expect(guardada).toMatchObject({ idAtividadeBlv: idAtividade, idCliente, dataPrevistaFinal: em('03-10T22:30') })
    expect(isAberto()).toBe(false)

    const alteracao = AtividadeController('alterar', idAtividade)
    await alteracao.carrega()
    alteracao.atividade.descricao = 'Levar amostras'
    await alteracao.prosseguir()
    const comum = { idCliente: idBlv, dataPrevistaInicial: '2031-03-10T22:30:00.000Z', usuario: 'ana' }
    expect(envios()).toMatchObject([
      { requisicao: 'POST atividade', corpo: { ...comum, usuarioCriador: 'ana', status: 1, tipo: 1 } },
      { requisicao: `POST atividade/${idAtividade}`, corpo: { ...comum, idClienteKnd: idCliente } },
    ])
    expect(envios()[1].corpo).not.toHaveProperty('dataRealizadaInicial')
    expect(await guardadas()).toMatchObject([{ idAtividade, idCliente, descricao: 'Levar amostras' }])
  })

  it('is left at once while unchanged, and else only after a question', async () => {
    const idAtividade = await planeja()
    navegacao.vai('home-menu-lateral.atividade-listagem')
    const nova = await preenche()
    respostas = [false]
    await nova.voltar()
    expect([isAberto(), vistos]).toEqual([true, [expect.stringContaining('Deseja realmente voltar?')]])

    const guardada = AtividadeController('alterar', idAtividade)
    await guardada.carrega()
    await guardada.voltar()
    expect([isAberto(), vistos.length]).toEqual([false, 1])
  })

  it.each([
    [{ idCliente: undefined }, 'É necessário selecionar o cliente!'],
    [{ cliente: {} }, CLIENTE_AUSENTE],
    [{ dataPrevistaInicial: undefined }, 'É necessário a data prevista inicial!'],
    [{ dataPrevistaFinal: undefined }, 'É necessário a data prevista final!'],
    [{ dataPrevistaFinal: em('03-10T22:29') }, 'A data prevista inicial deve ser anterior a data prevista final!'],
  ])('refuses %o', async (dados, texto) => {
    const tela = await preenche()
    Object.assign(tela.atividade, dados)
    await tela.prosseguir()
    expect(vistos).toEqual([texto])
  })

  it.each<[string, () => unknown, string, number]>([
    ['offline', cortaRede, SEM_INTERNET, 0],
    ['for a customer that the server lacks', () => BaseDados.execute('UPDATE Cliente SET id_Blv = 0'), SEM_CLIENTE, 0],
    ['when the server refuses', () => empresa.servidor.controle.falha({ efeito: 'recusa' }), NAO_SINCRONIZADA, 1],
  ])('stays as typed and stores nothing %s', async (_, estraga, texto, enviados) => {
    const tela = await preenche()
    await estraga()
    respostas = [true]
    await tela.prosseguir()
    expect(vistos.slice(1)).toEqual([texto])
    expect([isAberto(), tela.atividade.idCliente]).toEqual([true, clientes[1].idCliente])
    expect([envios().length, await guardadas()]).toEqual([enviados, []])
  })

  it('lets an empty end follow the start while that is typed, and no longer', async () => {
    const tela = await preenche()
    const digita = (quando: string) => {
      tela.atividade.dataPrevistaInicial = em(quando)
      tela.onChangeDataPrevistaInicial()
    }
    digita('03-10T22:45')
    tela.onBlurDataPrevistaInicial()
    digita('03-10T21:00')
    expect(tela.atividade.dataPrevistaFinal).toEqual(em('03-10T22:45'))
  })

  it('reads the whole record of the chosen customer alone', async () => {
    const { atividade, estado } = await preenche()
    expect(atividade.cliente).toEqual(clientes[1])
    expect(estado.clientes.map(({ cnpjCpf }) => cnpjCpf)).toEqual(clientes.map(({ cnpjCpf }) => cnpjCpf))
    expect(estado.clientes[1]).not.toHaveProperty('telefone')
  })

  it('takes a failed commit for a failed save, and gives the server no second visit when saved again', async () => {
    const tela = await preenche()
    respostas = [true, true]
    await falhaNaInstrucao(1, tela.prosseguir, /^COMMIT/)
    expect([vistos.length, isAberto(), await guardadas()]).toEqual([2, true, []])

    tela.atividade.descricao = 'Levar amostras'
    await tela.prosseguir()
    expect(isAberto()).toBe(false)
    const [{ idAtividade, descricao }] = await guardadas()
    expect(envios().map(({ requisicao }) => requisicao)).toEqual(['POST atividade', `POST atividade/${idAtividade}`])
    const noServidor = empresa.servidor.empresa.busca('Atividade', { idAtividade })
    expect([descricao, noServidor?.descricao]).toEqual(['Levar amostras', 'Levar amostras'])
  })

  it('writes nothing for a demonstration profile, and goes back', async () => {
    ;(Sessao.perfil as PerfilModel).setTipoDemonstracao()
    respostas = [true]
    await (await preenche()).prosseguir()
    expect([isAberto(), envios(), await guardadas()]).toEqual([false, [], []])
  })
})

describe('the registration', () => {
  const remarcada = {
    dataPrevistaInicial: em('04-02T10:00'),
    dataPrevistaFinal: em('04-02T11:00'),
    observacao: 'Ausente',
  }
  const duas = [
    { status: AtividadeStatus.NAO_REALIZADO, observacao: 'Ausente', dataPrevistaInicial: em('03-10T09:00') },
    { status: AtividadeStatus.PENDENTE, ...remarcada, observacao: undefined, descricao: 'Vitrine', usuario: 'ana' },
  ]

  it('keeps what was typed through "Não" and through a connection lost between the two writes', async () => {
    const id = await planeja()
    empresa.servidor.controle.falha({ requisicao: 'POST atividade', efeito: 'nada' })
    respostas = [AcaoRegistro.NAO_REALIZADO, remarcada, false, {}, true, {}, true]
    expect(await AtividadeAceitacao.registar(id)).toBe(true)
    expect(vistos.slice(3)).toEqual([REGISTRAR, NAO_SINCRONIZADA, 'Registro', REGISTRAR])
    expect(await guardadas()).toMatchObject(duas)

    expect(await AtividadeAceitacao.registar(id)).toBe(false)
    expect(vistos.at(-1)).toBe('A atividade já foi registrada anteriormente!')
  })

  it.each([
    ['as it was', {}],
    ['with another observation', { observacao: 'Loja fechada' }],
  ])('after a lost answer, plans the new visit when the outcome is sent again %s', async (_, mudanca) => {
    const id = await planeja()
    empresa.servidor.controle.falha({ efeito: 'perdeResposta' })
    respostas = [AcaoRegistro.NAO_REALIZADO, remarcada, true, mudanca, true]
    await AtividadeAceitacao.registar(id)
    expect(vistos.slice(2)).toEqual([NAO_SINCRONIZADA, 'Registro', REGISTRAR])
    expect(await guardadas()).toMatchObject([{ ...duas[0], ...mudanca }, duas[1]])
  })

  it.each([
    [2, 'bruno', "a supervisor leaves the follow-up to the visit's own user"],
    [1, 'ana', 'a renamed login takes the follow-up of its old name'],
  ])('of user type %i plans the new visit for %s: %s', async (tipoUsuario, usuario) => {
    const id = await planeja(undefined, undefined, 'bruno')
    Object.assign(Sessao.perfil as PerfilModel, { tipoUsuario })
    respostas = [AcaoRegistro.NAO_REALIZADO, remarcada, true]
    await AtividadeAceitacao.registar(id)
    expect((await guardadas()).map((cada) => cada.usuario)).toEqual(['bruno', usuario])
  })

  it('after a lost answer, takes no other outcome and no other visit for accepted', async () => {
    const [perdida, alheia] = [await planeja(), await planeja()]
    const registro = { ...empresa.servidor.empresa.busca('Atividade', { idAtividade: alheia }), status: 4 }
    empresa.servidor.controle.grava({ entidade: 'Atividade', registro })
    empresa.servidor.controle.falha({ efeito: 'perdeResposta' })
    respostas = [AcaoRegistro.NAO_REALIZADO, remarcada, true, false]
    await AtividadeAceitacao.registar(perdida)
    for (const [id, acao] of [
      [perdida, AcaoRegistro.CANCELADO],
      [alheia, AcaoRegistro.NAO_REALIZADO],
    ] as const) {
      respostas = [acao, remarcada, true]
      await AtividadeAceitacao.registar(id)
      expect(vistos.at(-1)).toBe(JA_PROCESSADA)
    }
    expect(await guardadas()).toMatchObject([
      { status: AtividadeStatus.PENDENTE },
      { status: AtividadeStatus.PENDENTE },
    ])
  })

  it('plans the new visit at the second try when the phone was full', async () => {
    const id = await planeja()
    respostas = [AcaoRegistro.NAO_REALIZADO, remarcada, true]
    await falhaNaInstrucao(1, () => AtividadeAceitacao.registar(id), /^UPDATE Atividade/)
    respostas = [AcaoRegistro.NAO_REALIZADO, remarcada, true]
    await AtividadeAceitacao.registar(id)
    expect(await guardadas()).toMatchObject(duas)
  })

  it.each(['NULL', '99999'])('refuses at once a visit whose customer (%s) is not on the phone', async (idCliente) => {
    const id = await planeja()
    await BaseDados.execute(`UPDATE Atividade SET id_Cliente = ${idCliente}`)
    respostas = [AcaoRegistro.NAO_REALIZADO, remarcada, true]
    await AtividadeAceitacao.registar(id)
    expect([vistos, envios()]).toEqual([[CLIENTE_AUSENTE], []])
    expect(await guardadas()).toMatchObject([{ status: AtividadeStatus.PENDENTE }])
  })

  it('ends when the server has the outcome already', async () => {
    const idAtividade = await planeja()
    const registro = { ...empresa.servidor.empresa.busca('Atividade', { idAtividade }), status: 4 }
    empresa.servidor.controle.grava({ entidade: 'Atividade', registro })
    respostas = [AcaoRegistro.REALIZADO, {}, true]
    await AtividadeAceitacao.registar(idAtividade)
    expect(vistos).toEqual(['Registro', REGISTRAR, JA_PROCESSADA])
    expect(await guardadas()).toMatchObject([{ status: AtividadeStatus.PENDENTE }])
  })

  it('cancels after one question where the company takes no observation', async () => {
    await configura({ 'config.aceitaObservacaoAtividadeCancelamento': '1' })
    const id = await planeja()
    respostas = [AcaoRegistro.CANCELADO, true]
    await AtividadeAceitacao.registar(id)
    expect(vistos).toEqual([REGISTRAR])
    expect(await guardadas()).toMatchObject([{ status: AtividadeStatus.CANCELADO }])
  })
})

describe('the visit after an order', () => {
  it('is stored as done today, also at the second try after the network dropped', async () => {
    const digitado = {
      observacao: 'Pedido tirado',
      get checkinRealizado() {
        return cortaRede()
      },
    }
    const voltaRede = () => {
      online = true
      return true
    }
    respostas = [digitado, voltaRede]
    await AtividadeAceitacao.selecaoAposPedido(clientes[0].idCliente)
    expect(vistos).toEqual(['Atividade', SEM_INTERNET, 'Atividade'])
    const hoje = em('03-31T00:00')
    expect(await guardadas()).toMatchObject([
      { status: 2, observacao: 'Pedido tirado', dataPrevistaInicial: hoje, dataRealizadaFinal: hoje, usuario: 'ana' },
    ])
  })

  it('lets the order go on when the server refuses it', async () => {
    empresa.servidor.controle.falha({ efeito: 'recusa' })
    respostas = [{}]
    await AtividadeAceitacao.selecaoAposPedido(clientes[0].idCliente)
    expect(vistos).toEqual(['Atividade', NAO_SINCRONIZADA])
  })

  it.each<[string, () => unknown]>([
    ['offline', cortaRede],
    ['without the setting', () => configura({ 'config.sistema.mobile.incluiAtividadeAposPedido': '2' })],
    ['for a customer that the server lacks', () => BaseDados.execute('UPDATE Cliente SET id_Blv = NULL')],
  ])('is not offered %s', async (_, prepara) => {
    await prepara()
    await AtividadeAceitacao.selecaoAposPedido(clientes[0].idCliente)
    expect(vistos).toEqual([])
  })
})

it('plans several visits a minute apart, and after a failure only those that are missing', async () => {
  navegacao.vai('home-menu-lateral.atividade-cliente-browser-selecao')
  const tela = AtividadeClienteBrowserSelecaoController()
  await tela.clientes.carrega()
  await tela.prosseguir()
  tela.estado.dataReferencia = em('03-10T00:00')
  tela.selecao.selecionarItens()
  empresa.servidor.controle.falha({ requisicao: 'POST atividade', vez: 3, efeito: 'recusa' })
  respostas = [true, true]
  await tela.prosseguir()
  expect(vistos).toEqual(['Selecione pelo menos 1 cliente!', 'Deseja incluir as atividades?', NAO_SINCRONIZADA])
  expect((await guardadas()).map((cada) => cada.dataPrevistaFinal)).toEqual([
    em('03-10T23:59:10'),
    em('03-11T00:00:10'),
  ])

  await tela.prosseguir()
  expect((await guardadas()).map((cada) => cada.idCliente)).toEqual(tela.clientes.linhas?.map((cada) => cada.idCliente))
  expect(navegacao.atual?.estado).toBe('home-menu-lateral.atividade-listagem')
})

it('plans several visits once each when the phone was full, on the day and at the time of the second try', async () => {
  const tela = AtividadeClienteBrowserSelecaoController()
  await tela.clientes.carrega()
  tela.selecao.selecionarItens()
  const antes = empresa.servidor.empresa.linhas('Atividade').length
  respostas = [true, true]
  await falhaNaInstrucao(2, tela.prosseguir, /^COMMIT/)
  expect(await guardadas()).toHaveLength(1)

  tela.estado.dataReferencia = em('04-07T00:00')
  await tela.prosseguir()
  const noTelefone = await guardadas()
  const noServidor = empresa.servidor.empresa.linhas('Atividade').slice(antes)
  expect(noServidor.map((cada) => cada.idAtividade)).toEqual(noTelefone.map((cada) => cada.idAtividade))
  expect(noTelefone.map((cada) => cada.idCliente)).toEqual(tela.clientes.linhas?.map((cada) => cada.idCliente))
  expect([noServidor[1].dataPrevistaInicial, noTelefone[1].dataPrevistaInicial]).toEqual([
    '2031-04-07T23:59:10',
    em('04-07T23:59:10'),
  ])
})

it("lists the week by the stored UTC date, and reads the rows' customers at once", async () => {
  for (const quando of ['04-05T22:00', '04-05T09:00', '04-05T08:00', '03-29T22:00', '03-29T09:00'])
    await planeja(quando)
  const tela = AtividadeListagemController()
  expect(await contaInstrucoes(tela.loadAtividade)).toHaveLength(2)
  const [sabado, outroSabado] = [em('03-29T00:00').getTime(), em('04-05T00:00').getTime()]
  tela.exibeAtividadesDia(outroSabado)
  tela.exibeAtividadesDia(sabado)
  expect(tela.lista.linhas).toMatchObject([
    { dia: sabado, quantidade: 1 },
    { atividade: { cliente: clientes[0] } },
    { dia: outroSabado, quantidade: 2 },
  ])
})

it('shows a visit in its local month, and steps from the 31st month by month within the year', async () => {
  await planeja('03-31T22:00', '03-31T23:00')
  await planeja('03-31T08:00')
  await planeja('03-31T10:00', '04-01T10:00')
  await planeja('02-28T22:00')
  const tela = AtividadeCalendario()
  const contagem = () =>
    tela.listaDias.value.flatMap((dia) => (dia.quantidadeAtividades ? [[dia.data, dia.quantidadeAtividades]] : []))
  await tela.carregaAtividadesPeriodo()
  expect(contagem()).toEqual([[31, 2]])
  expect(tela.atividadesDia.linhas?.map((cada) => cada.dataPrevistaInicial.getHours())).toEqual([8, 22])

  await tela.mesPrevious()
  expect([contagem(), tela.atividadesDia.linhas]).toEqual([[[28, 1]], []])
  await Promise.all([tela.mesPrevious(), tela.mesPrevious()])
  expect([tela.estado.mes, Loading.visivel]).toEqual([em('12-01T00:00'), false])
})

it("a supervisor plans for a representative, and finds his visits by login or by the representative's id", async () => {
  await entra({ usuario: 'rui', idRepresentante: 10, tipoUsuario: 2 })
  await planeja('03-31T08:00', undefined, 'ana')
  await planeja('03-31T09:00', undefined, '2')
  const formulario = AtividadeController('incluir')
  await formulario.carrega()
  const { atividade, estado } = formulario
  expect(estado.representantes.map(({ chave }) => chave)).toEqual(expect.arrayContaining([undefined, 1, 2, 3, 4]))
  Object.assign(atividade, { idRepresentante: 2, idCliente: clientes[0].idCliente })
  await formulario.recarregaClientesRepresentante()
  expect(atividade.idCliente).toBeUndefined()
  const dia = em('03-31T10:00')
  Object.assign(atividade, {
    idCliente: estado.clientes[0].idCliente,
    dataPrevistaInicial: dia,
    dataPrevistaFinal: dia,
  })
  await formulario.loadCliente()
  respostas = [true]
  await formulario.prosseguir()
  expect(envios()[0].corpo).toMatchObject({ usuario: 'bruno', usuarioCriador: 'rui' })
  expect(envios()[0].corpo).not.toHaveProperty('representante')

  const calendario = AtividadeCalendario()
  calendario.filtro.filtroUsuario = { representante: 2 }
  await calendario.aplicaFiltro()
  expect(calendario.atividadesDia.linhas?.map((cada) => cada.descricaoUsuario)).toEqual(['2', 'bruno - Bruno Cavalli'])
})
