import { iniciaEmpresa } from '@testes/ferramentas/empresa'
import { afterAll, afterEach, beforeAll, beforeEach, describe, expect, it, vi } from 'vitest'
import { Sessao } from '@/base/sessao/Sessao'
import { CONFIG } from '@/config'
import type { PerfilModel } from '@/dados/model/PerfilModel'
import { WebServiceServidor } from '@/dados/model/perfis'
import { Perfil } from '@/empresa/perfil/Perfil'
import { http } from '@/plataforma/http'
import { trocaPorta } from '@/plataforma/porta'
import { rede } from '@/plataforma/rede'
import { requisicaoLogin } from './autenticacao'
import { WebServiceBelvani } from './WebServiceBelvani'

let empresa: Awaited<ReturnType<typeof iniciaEmpresa>>
let ana: PerfilModel
let rui: PerfilModel

beforeAll(async () => {
  empresa = await iniciaEmpresa()
  ana = Perfil.cria({ ...empresa.ana, idRepresentante: 1 })
  rui = Perfil.cria({ ...empresa.ana, usuario: 'rui', tipoUsuario: 2 })
})
afterAll(() => empresa.fecha())

beforeEach(() => {
  const { controle } = empresa.servidor
  Sessao.define(undefined)
  controle.expiraSessoes()
  controle.semFalhas()
  controle.esqueceRequisicoes()
})

/** What reached the server: request, its answer's status and the token that came with it. */
function recebidas() {
  return empresa.servidor.controle.requisicoes().map(({ requisicao, status, cabecalhos }) => ({
    requisicao,
    status,
    token: cabecalhos['vorn-token'],
  }))
}
const nomes = () => recebidas().map(({ requisicao }) => requisicao)
const versao = (perfil: PerfilModel) => WebServiceBelvani.get(perfil, 'liberado/versao')

it('a build without hosts opens its profiles, but sends their password nowhere', async ({ onTestFinished }) => {
  const envia = vi.fn()
  onTestFinished(trocaPorta(http, { envia }))
  const semHost = Perfil.cria({ ...empresa.ana, webServiceServidor: WebServiceServidor.PRODUCAO })
  Sessao.define(semHost)
  const recusa = { mensagem: 'O endereço do servidor não está configurado neste aplicativo!' }

  await expect(WebServiceBelvani.realizaVerificacaoLogin(semHost)).rejects.toMatchObject(recusa)
  await expect(WebServiceBelvani.executaLoginBelvani(semHost)).rejects.toMatchObject(recusa)
  await expect(versao(semHost)).rejects.toMatchObject(recusa)
  expect(envia).not.toHaveBeenCalled()
})

describe('after a 401', () => {
  it('three refused requests share one login and are sent again with its token', async () => {
    Sessao.define(ana)
    await versao(ana)
    empresa.servidor.controle.expiraSessoes()
    empresa.servidor.controle.esqueceRequisicoes()
    const respostas = await Promise.all([versao(ana), versao(ana), versao(ana)])

    expect(respostas.map(({ status }) => status)).toEqual([200, 200, 200])
    expect(nomes().filter((nome) => nome === 'POST auth/login')).toHaveLength(1)
    expect(recebidas().filter(({ status }) => status === 401)).toHaveLength(3)
    const repetidas = recebidas().filter(({ requisicao, status }) => requisicao.startsWith('GET') && status === 200)
    expect(repetidas).toHaveLength(3)
    expect(repetidas[0]?.token).toBeTruthy()
    expect(new Set(repetidas.map(({ token }) => token)).size).toBe(1)
  })

  it('a request is repeated once only, a logout never, and nothing without a logged profile', async () => {
    const falha = { efeito: 'recusa', status: 401, vezes: 9 } as const
    empresa.servidor.controle.falha({ ...falha, requisicao: 'GET liberado/versao' })
    empresa.servidor.controle.falha({ ...falha, requisicao: 'POST auth/logout' })

    await expect(versao(ana)).rejects.toMatchObject({ status: 401 })
    Sessao.define(ana)
    await expect(versao(ana)).rejects.toMatchObject({ status: 401 })
    await expect(WebServiceBelvani.logout(ana)).rejects.toMatchObject({ status: 401 })
    expect(nomes()).toEqual([
      'GET liberado/versao',
      'GET liberado/versao',
      'POST auth/login',
      'GET liberado/versao',
      'POST auth/logout',
    ])
  })

  it('a refused login gives its text to all who waited', async () => {
    Sessao.define(Perfil.cria({ ...ana, senha: 'errada' }))
    const resultados = await Promise.allSettled([versao(ana), versao(ana)])
    for (const resultado of resultados) {
      expect(resultado).toMatchObject({ reason: { status: 401, mensagem: 'Usuário ou senha inválidos!' } })
    }
    expect(nomes().filter((nome) => nome === 'POST auth/login')).toHaveLength(1)
  })
})

describe('when another profile is opened', () => {
  const dados = (perfil: PerfilModel) => WebServiceBelvani.buscaDadosUsuario(perfil)

  it('no request goes under the login of the one before, even if a public network took its logout', async () => {
    Sessao.define(ana)
    await dados(ana)
    const paginaDaRede = { status: 200, statusText: 'OK', cabecalhos: {}, data: '<html></html>' }
    const sai = trocaPorta(http, { envia: async () => paginaDaRede })
    await expect(WebServiceBelvani.logout(ana)).rejects.toBeDefined()
    sai()
    empresa.servidor.controle.esqueceRequisicoes()
    Sessao.define(rui)
    expect((await dados(rui)).data.tipo).toBe(2)
    expect(recebidas()[0]).toEqual({ requisicao: 'POST auth/login', status: 200, token: undefined })
  })

  it('a password changes for its own user, whosever cookie an earlier start of the app has left', async () => {
    await WebServiceBelvani.login(ana)
    await WebServiceBelvani.logout(ana)
    await http.envia(requisicaoLogin(ana))
    Sessao.define(rui)
    const troca = (senha = '') => WebServiceBelvani.alteraMeusDados(rui, { senhaNova: btoa(senha) })
    await troca('só do rui')
    await expect(WebServiceBelvani.login({ ...rui, senha: 'só do rui' })).resolves.toBeDefined()
    await troca(rui.senha)
    await expect(WebServiceBelvani.login(ana)).resolves.toBeDefined()
  })

  it('a login still under way for the one before is of no use to it', async () => {
    const { controle } = empresa.servidor
    controle.falha({ requisicao: 'POST auth/login', efeito: 'demora', espera: 100 })
    Sessao.define(ana)
    const antiga = dados(ana)
    await expect.poll(nomes).toContain('POST auth/login')
    Sessao.define(rui)
    await expect(antiga).rejects.toMatchObject({ status: 401 })
    expect((await dados(rui)).data.tipo).toBe(2)
  })
})

describe('idleness', () => {
  beforeEach(() => void vi.useFakeTimers({ toFake: ['setTimeout', 'clearTimeout'] }))
  afterEach(() => void vi.useRealTimers())
  const saidas = () => nomes().filter((nome) => nome === 'POST auth/logout').length

  it('logs out of the server once, a minute after the last request', async () => {
    Sessao.define(ana)
    await versao(ana)
    vi.advanceTimersByTime(59_000)
    await versao(ana)
    vi.advanceTimersByTime(59_999)
    expect(saidas()).toBe(0)
    vi.advanceTimersByTime(1)
    vi.useRealTimers()
    await expect.poll(saidas).toBe(1)
  })
})

const INDISPONIVEL = 'WebService está temporariamente indisponível. Tente novamente em alguns minutos!'

it.each([
  [
    { efeito: 'recusa', status: 400, code: 4, message: 'Já existe' },
    { status: 400, mensagem: 'Já existe' },
  ],
  [
    { efeito: 'recusa', status: 409, message: '' },
    { status: 409, mensagem: 'WebService indisponível!' },
  ],
  [
    { efeito: 'recusa', status: 503, message: 'Parado' },
    { status: 503, mensagem: INDISPONIVEL },
  ],
  [
    { efeito: 'recusa', status: 404 },
    { status: 404, mensagem: INDISPONIVEL },
  ],
  [{ efeito: 'nada' }, { status: -1, mensagem: INDISPONIVEL }],
  [{ efeito: 'semMarcador' }, { status: undefined, mensagem: expect.stringContaining('Erro de conexão.<br>') }],
] as const)('tells the user what became of a request: %o', async (falha, esperado) => {
  Sessao.define(ana)
  await versao(ana)
  empresa.servidor.controle.falha(falha)
  await expect(versao(ana)).rejects.toMatchObject(esperado)
})

it('asks for changes since the date that the server gave, also after a restart in another time zone', async () => {
  Sessao.define(ana)
  const dataUltimaSincronizacao = '2026-03-10T14:25:40'
  await WebServiceBelvani.get(ana, 'liberado/versao', dataUltimaSincronizacao)
  const { idPerfil } = await Perfil.gravar({ ...ana, dataUltimaSincronizacao })
  vi.stubEnv('TZ', 'America/Manaus')
  const [gravado] = await Perfil.buscaRegistros({ idPerfil })
  await WebServiceBelvani.get(ana, 'liberado/versao', gravado?.dataUltimaSincronizacao, 500)
  vi.unstubAllEnvs()
  const consultas = empresa.servidor.controle
    .requisicoes()
    .flatMap(({ consulta, status }) => (status === 200 && consulta.revisao ? [consulta] : []))
  const comum = { contexto: 'lojamodelo', dataUltimaAlteracao: '20260310142540', idRepresentante: '1', revisao: '6' }
  expect(consultas).toEqual([comum, { ...comum, pageSize: '500' }])
})

describe('the login check before a synchronisation', () => {
  const verifica = (perfil: PerfilModel) => WebServiceBelvani.realizaVerificacaoLogin(perfil)

  it('never sends a password whose key is gone, and the profile form asks for it again', async () => {
    const semChave = await Perfil.gravar({ ...ana, senha: `protegido1:${'A'.repeat(64)}` })
    await expect(verifica(semChave)).rejects.toThrow('informe a senha novamente')
    expect(nomes()).toEqual([])
    expect((await Perfil.carregar(semChave.idPerfil)).senha).toBeUndefined()
  })

  it('passes a good login and tells the others apart', async () => {
    await expect(verifica(ana)).resolves.toMatchObject({ data: { idRepresentante: 1 } })
    await expect(verifica(Perfil.cria({ ...ana, senha: 'x' }))).rejects.toThrow('Usuário ou senha inválidos!')

    const { controle } = empresa.servidor
    controle.falha({ requisicao: 'POST auth/login', efeito: 'nada' })
    await expect(verifica(ana)).rejects.toThrow(INDISPONIVEL)

    controle.exigeNovaSenha({ usuario: 'ana' })
    const troca = { mensagem: 'Você deve efetuar a alteração de senha do seu usuário!', trocaSenha: true }
    await expect(verifica(ana)).rejects.toMatchObject(troca)

    const religa = trocaPorta(rede, { conectada: () => false })
    controle.esqueceRequisicoes()
    await expect(verifica(ana)).rejects.toMatchObject({ semAcessoInternet: true })
    expect(nomes()).toEqual([])
    religa()
  })
})

it.each([
  [{}, 'https://knd/TVNKandoroWS/v2/', 'https://blv/'],
  [{ webServiceHost: 'meu:81' }, 'https://knd/TVNKandoroWS/v2/', 'https://blv/'],
  [{ webServiceHost: 'meu:81', webServiceServidor: 2 }, 'http://meu:81/TVNKandoroWS/v2/', 'http://meu:81/'],
  [{ webServiceServidor: 2 }, 'http://interno/TVNKandoroWS/v2/', 'http://interno/'],
  [{ nome: 'Zulm DEMO' }, 'https://knd/demo_TVNKandoroWS/v2/', 'https://blv/'],
  [{ nome: 'zulm demo e zulm test' }, 'https://knd/test_TVNKandoroWS/v2/', 'https://blv/'],
])('finds the servers of the profile %o', (perfil, knd, blv) => {
  const devolve = trocaPorta(CONFIG, {
    webServiceHostProducaoKnd: 'knd',
    webServiceHostProducaoBlv: 'blv',
    webServiceHostDesenvolvimentoInterno: 'interno',
    webServiceProtocoloProducao: 'https',
  })
  expect(WebServiceBelvani.getUrlKnd(perfil)).toBe(knd)
  expect(WebServiceBelvani.getUrlKnd(perfil, 'v2/consulta')).toBe(`${knd}consulta`)
  expect(WebServiceBelvani.getHostBlv(perfil)).toBe(blv)
  devolve()
})
