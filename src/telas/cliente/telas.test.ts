/*
 * Runs the controllers of the customer screens without their views, against a test company with
 * its own server and a local database filled by a real synchronisation. One company, one login and
 * one dialog responder serve all tests, so rows and settings that a test writes are still there
 * for the next ones. Before each test the recorded dialogs and requests are forgotten and the
 * history starts anew at the customer list. A test queues the answers to the dialogs first, then
 * calls the controller, and afterwards checks the texts shown, the requests sent, the stored rows
 * or the current screen.
 */
import { respondeDialogos } from '@testes/ferramentas/dialogos'
import { iniciaEmpresa } from '@testes/ferramentas/empresa'
import { configura } from '@testes/ferramentas/tabelas'
import { afterAll, afterEach, beforeAll, beforeEach, describe, expect, it, onTestFinished, vi } from 'vitest'
import { Telefone } from '@/base/aparelho/Telefone'
import { Loading } from '@/base/mensagem/Loading'
import { navegacao } from '@/base/navegacao/navegacao'
import { type PerfilLogado, Sessao } from '@/base/sessao/Sessao'
import { BaseDados } from '@/dados/db/BaseDados'
import { BaseDadosEntidade } from '@/dados/db/BaseDadosEntidade'
import type { DefinicaoEntidade } from '@/dados/db/Definicao'
import type { ClienteModel } from '@/dados/model/ClienteModel'
import { Cliente } from '@/modulos/cliente/Cliente'
import { trocaPorta } from '@/plataforma/porta'
import { posicao } from '@/plataforma/posicao'
import { Sincronizador } from '@/sincronizacao/Sincronizador'
import { estadosCliente, type MolduraCliente } from './estados'
import { ClienteListagemController } from './lista/ClienteListagemController'
import { ClienteController } from './manutencao/ClienteController'
import { ClienteManutencaoFormularioController } from './manutencao/ClienteManutencaoFormularioController'
import { ClienteManutencaoContatoController } from './manutencao/contatos'
import { ClienteMapaClientesProximosController } from './mapa/ClienteMapaClientesProximosController'

let empresa: Awaited<ReturnType<typeof iniciaEmpresa>>
let dialogos: ReturnType<typeof respondeDialogos>

// The order matters: the screens must be registered before anything navigates, and the login must
// stand before the synchronisation that fills the local tables the tests read.
beforeAll(async () => {
  navegacao.registra({ ...estadosCliente, 'home-menu-lateral.home-menu-botoes': { raiz: true } })
  empresa = await iniciaEmpresa({ clientes: 20, produtos: 30 })
  await empresa.entra({ tipoUsuario: 1 })
  dialogos = respondeDialogos()
  await Sincronizador.sincronizar()
})
beforeEach(() => {
  dialogos.recomeca()
  empresa.servidor.controle.esqueceRequisicoes()
  navegacao.vai('home-menu-lateral.cliente-listagem', {}, { novaHistoria: true })
})
// The spies on the shared profile must go, or a later test would still run as a supervisor.
afterEach(() => vi.restoreAllMocks())
afterAll(async () => {
  dialogos.desfaz()
  await empresa.fecha()
})

/**
 * The tests name customers by idBlv, while the screens want the local idCliente, which is looked
 * up here.
 */
const idLocal = async (idBlv: number) => (await BaseDados.buscarPrimeiro('Cliente', { idBlv }))?.idCliente as number
/**
 * The requests that post a customer, told by the start of their method and path; others, such as
 * the look-up of a document, are left out.
 */
const envios = () => empresa.servidor.controle.requisicoes().filter(({ requisicao }) => /^POST cli/.test(requisicao))

/**
 * Opens the form as the screen does, and waits for the customer because the controllers return
 * before he has been read.
 */
async function abreFormulario(parametros: MolduraCliente = { action: 'incluir' }) {
  const manutencao = ClienteController(parametros)
  const tela = ClienteManutencaoFormularioController(manutencao)
  const cliente = (await vi.waitUntil(() => manutencao.cliente.value)) as ClienteModel
  // Merges the entries of that name in their order, so a later one wins: the lock of a stored
  // customer lies over the field's normal entry. The computed list is read anew at each call, so
  // options loaded meanwhile are seen.
  const campo = (nome: string) => Object.assign({}, ...tela.campos.value.filter(({ name }) => name === nome))
  async function escolhe(nome: keyof ClienteModel, valor: unknown) {
    // The value is set before the handler runs, because the handler compares the customer with the
    // value it saw last.
    Object.assign(cliente, { [nome]: valor })
    await campo(nome).onChange()
  }
  return { ...tela, manutencao, cliente, campo, escolhe }
}

describe('the form', () => {
  it('empties state registration, city and price list only when the user changes what they depend on', async () => {
    const { cliente, campo, escolhe } = await abreFormulario()
    // The preset arrives after an awaited setting. Going on earlier would let the test pass or
    // fail by timing.
    await expect.poll(() => cliente.inscEstadual).toBe('ISENTO')
    // No legal entity any more, so the registration is emptied and the exemption isn't put back.
    await escolhe('tipoInscricao', 'F')
    expect(cliente.inscEstadual).toBeUndefined()

    await escolhe('estado', 'SC')
    expect(campo('cidade').valores).toContainEqual({ chave: 'Blumenau', valor: 'Blumenau' })
    cliente.cidade = 'Blumenau'
    // The same state again is no change, so the city stays; the step to SP below empties it.
    await escolhe('estado', 'SC')
    expect(cliente.cidade).toBe('Blumenau')
    await escolhe('estado', 'SP')
    expect(cliente.cidade).toBeUndefined()

    await BaseDados.gravar('GrupoCadastro', { idGrupoCadastro: 71, idListaPadrao: 2 })
    // This group has no default list. Choosing it must clear the 2 that group 71 brought, not
    // leave it behind.
    await BaseDados.gravar('GrupoCadastro', { idGrupoCadastro: 72 })
    await escolhe('idGrupoCadastro', 71)
    expect(cliente.idListaPreco).toBe(2)
    await escolhe('idGrupoCadastro', 72)
    expect(cliente.idListaPreco).toBeUndefined()
  })

  it("shows a city that its state's list spells otherwise, and takes none along into another state", async () => {
    const { cliente, campo, escolhe } = await abreFormulario()
    await escolhe('estado', 'SP')
    // Spelt unlike the list of the state, so the field has to add it as an option of its own.
    cliente.cidade = 'SAO PAULO'
    expect(campo('cidade').valores).toContainEqual({ chave: 'SAO PAULO', valor: 'SAO PAULO' })
    // An emptied state leaves SP remembered as the last one. Picking SP again is therefore no
    // change and keeps the city, while the same detour to SC further down loses it.
    await escolhe('estado', undefined)
    await escolhe('estado', 'SP')
    expect(cliente.cidade).toBe('SAO PAULO')
    await escolhe('estado', undefined)
    await escolhe('estado', 'SC')
    expect(cliente.cidade).toBeUndefined()
  })

  it('leaves a stored customer as he is, and locks all but his address, phone and e-mail', async () => {
    const idCliente = await idLocal(10011)
    const { cliente, campo } = await abreFormulario({ action: 'alterar', idCliente })
    // Waits until the cities have been loaded, so that the comparison with the stored row comes
    // after the form's own start and would show anything it overwrote.
    await expect.poll(() => campo('cidade').valores).not.toEqual([])
    const { inscEstadual, cidade, idListaPreco } = (await BaseDados.buscarPrimeiro('Cliente', { idCliente })) ?? {}
    expect(cliente).toMatchObject({ inscEstadual, cidade, idListaPreco })
    const nomes = ['cnpjCpf', 'razaoSocial', 'idListaPreco', 'cidade', 'email']
    expect(nomes.filter((nome) => !campo(nome).disabled)).toEqual(['cidade', 'email'])
    // Locked and empty, a required field would refuse every change.
    expect(nomes.filter((nome) => campo(nome).required === false)).toEqual(['cnpjCpf', 'razaoSocial', 'idListaPreco'])
  })

  it('fills itself from the look-up, whose city outlasts the change of state; a known document fills nothing', async () => {
    const { cliente, campo, escolhe } = await abreFormulario()
    await escolhe('estado', 'SP')
    // The document of a customer who is already stored: the look-up must leave the name empty.
    cliente.cnpjCpf = (await BaseDados.buscarPrimeiro('Cliente', { idBlv: 10001 }))?.cnpjCpf
    await campo('cnpjCpf').acao()
    expect(cliente.razaoSocial).toBeUndefined()

    cliente.cnpjCpf = '04252011000110'
    await campo('cnpjCpf').acao()
    // The look-up has already moved the remembered state from SP to SC, so this choice is no
    // change. Were SP still remembered, Blumenau would be emptied here.
    await escolhe('estado', 'SC')
    expect(cliente).toMatchObject({ razaoSocial: 'Comercial 0425 Ltda', estado: 'SC', cidade: 'Blumenau' })
    // No dialog in the whole run, so the known document was passed over without a message, and the
    // overlay is gone.
    expect([dialogos.textos(), Loading.visivel]).toEqual([[], false])
  })

  it.each([
    ['(47) 3333-4444 / (47) 99999-8888', 4733334444],
    ['+55 (47) 3333-4444', 4733334444],
    ['não informado', undefined],
  ])('takes the telephone "%s" of the look-up as %s', async (telefone1, esperado) => {
    const { cliente, campo } = await abreFormulario()
    // The old number 1 makes the last case count: an unusable telephone must overwrite it with no
    // value, not merely leave the field alone.
    Object.assign(cliente, { cnpjCpf: '04252011000110', telefone: 1 })
    const requisicao = 'GET consulta/receitaws/04252011000110/J'
    // Replaces the server's answer to this one request with a body that holds nothing but the
    // telephone.
    empresa.servidor.controle.falha({ requisicao, efeito: 'responde', corpo: { telefone1 } })
    await campo('cnpjCpf').acao()
    expect(cliente.telefone).toBe(esperado)
  })

  it('saves once however often it is tapped, and only with a contact where the company wants one', async () => {
    await configura({ 'config.obrigaClienteContato': '1' })
    const { cliente, manutencao, prosseguir } = await abreFormulario()
    const endereco = { estado: 'SC', cidade: 'Lages', logradouro: 'Rua A', cep: '88501364' }
    Object.assign(cliente, { tipoInscricao: 'F', cnpjCpf: '52998224725', razaoSocial: 'Rita' }, endereco)
    // One answer is enough, for the question whether to save; the second text is then the refusal
    // for want of a contact.
    dialogos.recomeca('Sim')
    await prosseguir()
    expect(dialogos.textos()[1]).toBe('É necessário incluir ao menos um contato para o cliente')

    const contato = ClienteManutencaoContatoController(manutencao)
    contato.prosseguir()
    // The second call finds the contact already in the list and doesn't add him again, which the
    // single contact in the request below confirms.
    contato.prosseguir()
    dialogos.recomeca('Sim', 'Sim')
    // Both calls start before either has ended. Two answers are queued for one question and one
    // message, so a second save would show up in the texts and in the requests.
    await Promise.all([prosseguir(), prosseguir()])
    expect(dialogos.textos()).toEqual(['Deseja salvar o cliente?', 'Cliente gravado com sucesso!'])
    // The first contact of a customer who is no legal entity gets this role without being asked.
    expect(envios()).toMatchObject([{ corpo: { contatos: [{ cargo: 'PAI/MÃE' }] } }])
    // Going on led back to the list that was already in the history instead of putting another on
    // top.
    expect(navegacao.historia.telas.map(({ estado }) => estado)).toEqual(['home-menu-lateral.cliente-listagem'])
  })

  it("doesn't save a customer that it couldn't load", async () => {
    // Built by hand, because abreFormulario would wait for a customer who doesn't come.
    const { prosseguir } = ClienteManutencaoFormularioController(
      ClienteController({ action: 'alterar', idCliente: 999 }),
    )
    dialogos.recomeca('Sim')
    await prosseguir()
    expect(dialogos.textos()[1]).toBe('Não foi possível carregar o cliente selecionado!')
    // Nothing was sent, and the overlay was closed although the save threw.
    expect([envios(), Loading.visivel]).toEqual([[], false])
  })

  it("keeps a customer's stored contacts when one is added", async () => {
    const idCliente = await idLocal(10001)
    const { cliente, manutencao, prosseguir } = await abreFormulario({ action: 'alterar', idCliente })
    // Noted before the new contact joins, so that the stored rows can be compared with the old
    // names and Caio after them.
    const nomes = cliente.contatos.map(({ nome }) => nome)
    const novo = ClienteManutencaoContatoController(manutencao)
    novo.contato.nome = 'Caio'
    novo.prosseguir()
    dialogos.recomeca('Sim')
    await prosseguir()
    expect((await BaseDados.buscar('ClienteContato', { idCliente })).map(({ nome }) => nome)).toEqual([
      ...nomes,
      'Caio',
    ])
  })
})

describe('going back', () => {
  const FORMULARIO = 'home-menu-lateral.cliente-manutencao.cliente-manutencao-formulario'
  /** Whether the user is asked; he stays then, and else the screen is left. */
  async function pergunta(voltar: () => Promise<void>): Promise<boolean> {
    // Puts the form on top of the list, so that there is a screen to go back from and one to
    // return to.
    navegacao.vai(FORMULARIO, { action: 'incluir' })
    // With the question declined he stays on the form. The check below ties the two together: one
    // dialog and still there, or no dialog and gone.
    dialogos.recomeca('Não')
    await voltar()
    expect(navegacao.atual?.estado === FORMULARIO).toBe(dialogos.abertos.length === 1)
    return dialogos.abertos.length > 0
  }

  // Empty strings count as nothing typed. A postal code of 0130 does count, since 130 is left of
  // it without the leading zero, and so do changes within contacts and remarks.
  it.each<[Partial<ClienteModel>, boolean]>([
    [{}, false],
    [{ bairro: '', cep: '' }, false],
    [{ bairro: 'Centro' }, true],
    [{ cep: '0130' }, true],
    [{ contatos: [{ nome: 'Rita' }] }, true],
    [{ observacao: { observacao: 'Cedo' } }, true],
  ])('from a new customer with %j asks first: %s', async (digitado, esperado) => {
    const { cliente, voltar } = await abreFormulario()
    // The exemption written by the form has to be there, to show that it isn't taken for something
    // the user typed.
    await expect.poll(() => cliente.inscEstadual).toBe('ISENTO')
    Object.assign(cliente, digitado)
    expect(await pergunta(voltar)).toBe(esperado)
  })

  it("from a change asks only while it isn't stored, whatever became of its sending", async () => {
    const idCliente = await idLocal(10002)
    // A postal code stored without its leading zero. Both 1305000 and the 01305000 set below are
    // compared as 1305000, so going back asks nothing.
    await BaseDados.execute("UPDATE Cliente SET Cep = '1305000' WHERE id_Cliente = ?", [idCliente])
    const { cliente, voltar, prosseguir } = await abreFormulario({ action: 'alterar', idCliente })
    // As the field does.
    cliente.cep = '01305000'
    expect(await pergunta(voltar)).toBe(false)
    cliente.addClienteContato({ nome: 'Caio' })
    expect(await pergunta(voltar)).toBe(true)

    // The server refuses the customer after he has been stored on the phone. The user sees the
    // reason, yet going back asks nothing more, because the change itself is kept.
    empresa.servidor.controle.falha({ requisicao: 'POST cliente/10002', efeito: 'recusa', message: 'Em balanço' })
    dialogos.recomeca('Sim')
    await prosseguir()
    expect(dialogos.textos()[1]).toBe('Em balanço')
    expect(await pergunta(voltar)).toBe(false)
  })

  it('from a contact asks only for a new one that was typed into, and once for a double tap', async () => {
    const { manutencao } = await abreFormulario()
    // A contact handed in counts as one of the list: he is edited in place, so there is nothing to
    // lose by going back.
    const existente = ClienteManutencaoContatoController(manutencao, { nome: 'Rita' })
    existente.contato.nome = 'Rita Lee'
    expect(await pergunta(existente.voltar)).toBe(false)
    expect(existente.contato.nome).toBe('Rita Lee')
    // The emptied name returns to Rita, the one he had when this controller was made, while the
    // role that was typed stays.
    Object.assign(existente.contato, { nome: '', cargo: 'SÓCIA' })
    expect(await pergunta(existente.voltar)).toBe(false)
    expect(existente.contato).toEqual({ nome: 'Rita', cargo: 'SÓCIA' })
    const { contato, voltar } = ClienteManutencaoContatoController(manutencao)
    // The role preset for a first contact is set before the comparison starts, so an untouched new
    // contact isn't asked about.
    expect(await pergunta(voltar)).toBe(false)

    contato.nome = 'Caio'
    navegacao.vai(FORMULARIO, { action: 'incluir' })
    dialogos.recomeca('Sim', 'Sim')
    // The second tap comes while the first still waits for its answer. One question and one step
    // back must result, though two answers are queued.
    await Promise.all([voltar(), voltar()])
    expect(dialogos.textos()).toEqual([expect.stringContaining('Deseja realmente voltar?')])
    expect(navegacao.atual?.estado).toBe('home-menu-lateral.cliente-listagem')
  })
})

describe('the list', () => {
  // The form opens only for a customer marked false and a user who is no supervisor. An undefined
  // mark isn't taken as waiting to be sent, so it leads to the detail.
  it.each([
    [false, false, 'formulario'],
    [true, false, 'detalhe'],
    [undefined, false, 'detalhe'],
    [false, true, 'detalhe'],
  ])('opens a customer synchronised: %s, for a supervisor: %s, in the %s', (clienteSincronizado, supervisor, tela) => {
    vi.spyOn(Sessao.perfil as PerfilLogado, 'isSupervisor').mockReturnValue(supervisor)
    ClienteListagemController().acaoCliente({ idCliente: 1, clienteSincronizado })
    expect(navegacao.atual?.estado).toMatch(new RegExp(`${tela}$`))
  })

  it('offers neither creation nor deletion where nothing tells which customers wait to be sent', async () => {
    const comColuna = ClienteListagemController()
    // First the normal case, so that the false further down is known to come from the column and
    // not from the company's setting.
    await expect.poll(() => comColuna.permiteManutencaoClientes.value).toBe(true)

    const { entidades } = empresa.servidor.empresa.dicionario
    const cliente = entidades.find(({ nome }) => nome === 'Cliente') as DefinicaoEntidade
    const colunas = cliente.colunas?.filter(({ nome }) => nome !== 'Cliente_Sincronizado')
    // Registers the entity again without that column. The full definition is put back when the
    // test ends, since the database is shared with the tests after it.
    BaseDadosEntidade.add({ ...cliente, colunas }, BaseDados.getConexao())
    onTestFinished(() => BaseDadosEntidade.add(cliente, BaseDados.getConexao()))
    // Needs a controller of its own, as the column is looked up once when the controller is made.
    const semColuna = ClienteListagemController()
    await expect.poll(() => semColuna.permiteManutencaoClientes.value).toBe(false)
    expect(Cliente.isExcluivel({ idCliente: 1 })).toBe(false)
  })

  it('lets a supervisor create, change and delete nothing', async () => {
    vi.spyOn(Sessao.perfil as PerfilLogado, 'isSupervisor').mockReturnValue(true)
    const tela = ClienteListagemController()
    tela.novoCliente()
    tela.alteraCliente({ idCliente: 1 })
    await tela.removeCliente({ idCliente: 1 })
    // One refusal for each of the three actions. The deletion stops at it too, before it asks for
    // a confirmation.
    expect(dialogos.textos()).toEqual(Array(3).fill(expect.stringContaining('usuário supervisor')))
    expect(navegacao.historia.telas).toHaveLength(1)
  })
})

it('the radius map leaves out customers without a position, and keeps its map when the own one is lost', async () => {
  // First no customer has a usable latitude, then two get one back. At -10.01 a customer is about
  // 1.1 km from the position used below, within the starting 5 km; the one at 0 must not appear.
  await BaseDados.execute("UPDATE Cliente SET Latitude = 'x', Longitude = -60")
  await BaseDados.execute("UPDATE Cliente SET Latitude = '-10.01' WHERE id_Blv = 10004")
  await BaseDados.execute('UPDATE Cliente SET Latitude = 0 WHERE id_Blv = 10001')
  const tela = ClienteMapaClientesProximosController()
  const desfaz = trocaPorta(posicao, { atual: async () => ({ latitude: -10, longitude: -60 }) })
  await tela.entra()
  const { mapa } = tela.estado
  // The own position is the first marker. The latitude stored as text comes out as a number.
  expect(mapa?.getMarkers().map(({ options }) => options.position.latitude)).toEqual([-10, -10.01])

  // Now the position can't be had. The call goes past entra, so the customers are kept and this
  // failure alone decides the outcome.
  trocaPorta(posicao, { atual: () => Promise.reject(new Error('timeout')) })
  await tela.exibeClientesProximos()
  desfaz()
  // The very same map object is still shown, and the overlay is gone although the work failed.
  expect([tela.estado.mapa === mapa, Loading.visivel]).toEqual([true, false])
})

// Digits and a plus in front are kept. In the second case the plus stands after other characters
// and is dropped with them, and a number of 0 gives no link.
it.each([
  ['+55 (47) 3333-4444', 'tel:+554733334444'],
  ['*#06#;+1', 'tel:061'],
  [0, undefined],
])('dials %s as %s', (telefone, link) => {
  expect(Telefone.montaLink(telefone)).toBe(link)
})
