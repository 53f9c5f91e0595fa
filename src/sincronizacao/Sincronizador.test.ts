import type { Registro } from '@servidor/empresa'
import { respondeDialogos } from '@testes/ferramentas/dialogos'
import { iniciaEmpresa } from '@testes/ferramentas/empresa'
import { afterEach, beforeEach, expect, it } from 'vitest'
import { Loading } from '@/base/mensagem/Loading'
import { navegacao } from '@/base/navegacao/navegacao'
import { Sessao } from '@/base/sessao/Sessao'
import { Desistencia } from '@/base/utils/Falha'
import { BaseDados } from '@/dados/db/BaseDados'
import { ConexaoConfiguracaoMobile } from '@/dados/db/ConexaoConfiguracaoMobile'
import { emTransacao } from '@/dados/db/emTransacao'
import { ModelFactory } from '@/dados/db/ModelFactory'
import type { Cliente } from '@/dados/model/clientes'
import { Configuracoes } from '@/empresa/configuracoes/Configuracoes'
import { ConfiguradorGrid } from '@/empresa/configurador/ConfiguradorGrid'
import { VisaoDinamica } from '@/empresa/configurador/VisaoDinamica'
import { Perfil } from '@/empresa/perfil/Perfil'
import { trocaPorta } from '@/plataforma/porta'
import { sistema } from '@/plataforma/sistema'
import { Sincronizador } from './Sincronizador'

const SUCESSO = 'Sincronização realizada com sucesso!'
/** What the server is only told, or a desktop browser doesn't need: the run goes on without. */
const DISPENSAVEIS = ['POST dispositivo/ambiente', 'POST auth/logout']
const EFEITOS = ['recusa', 'metade', 'perdeResposta', 'semMarcador'] as const

let empresa: Awaited<ReturnType<typeof iniciaEmpresa>>
let dialogos: ReturnType<typeof respondeDialogos>

beforeEach(async () => {
  navegacao.registra({ 'home-menu-lateral.login-login': {}, 'home-menu-lateral.home-menu-botoes': { raiz: true } })
  empresa = await iniciaEmpresa({ clientes: 20, produtos: 30 })
  await empresa.entra({ tipoUsuario: 1 })
  dialogos = respondeDialogos()
})
afterEach(async () => {
  dialogos.desfaz()
  await empresa.fecha()
})

const conta = async (tabela: string) => (await BaseDados.execute(`SELECT count(*) AS total FROM ${tabela}`))[0]?.total
const descricoes = () => BaseDados.execute('SELECT id_Produto, Descricao FROM Produto ORDER BY 1')

/** Everything that a failed run must leave alone. */
async function retrato() {
  const tabelas = await BaseDados.execute("SELECT name FROM sqlite_master WHERE type = 'table' ORDER BY name")
  const dados: Record<string, string[]> = {}
  for (const { name } of tabelas) {
    const linhas = await BaseDados.execute(`SELECT * FROM ${name}`)
    // What has to be downloaded in full is noted before the download.
    if (name === 'Entidade') for (const linha of linhas) Object.assign(linha, { Status: 0, Data_Ultima_Alteracao: 0 })
    dados[String(name)] = linhas.map((linha) => JSON.stringify(linha)).sort()
  }
  const [gravado] = await Perfil.buscaRegistros({ usuario: 'ana' })
  const listagem = JSON.stringify(ConfiguradorGrid.get('Produto'))
  const dias = await Configuracoes.getLimiteDiasSemSincronizar()
  return { dados, datas: [gravado?.dataUltimaSincronizacao, Sessao.perfil?.dataUltimaSincronizacao], listagem, dias }
}

it('fills an empty phone, then brings what changed and takes away what was deleted', async () => {
  await Sincronizador.sincronizar()
  expect(await conta('Cliente')).toBe(20)
  expect(await conta('Produto')).toBe(30)
  expect(await VisaoDinamica.buscar('Produto')).toHaveLength(30)
  expect(await Configuracoes.getLimiteDiasSemSincronizar()).toBe('7')
  expect(Sessao.perfil?.dataUltimaSincronizacao).toMatch(/^\d{4}-\d\d-\d\dT/)
  expect(Loading.visivel).toBe(false)

  const { controle, empresa: casa } = empresa.servidor
  const [primeiro, segundo] = casa.linhas('Produto')
  controle.grava({ entidade: 'Produto', registro: { ...primeiro, descricao: 'Camisa nova' } as never })
  controle.exclui({ entidade: 'Produto', chave: { idProduto: segundo?.idProduto as number } })
  controle.esqueceRequisicoes()
  await Sincronizador.sincronizar()
  expect(await conta('Produto')).toBe(29)
  expect((await descricoes())[0]?.Descricao).toBe('Camisa nova')
  expect(controle.requisicoes().map(({ requisicao }) => requisicao)).not.toContain('GET Cliente')
  expect(dialogos.textos()).toEqual([SUCESSO, SUCESSO])
})

it('a run broken off at any request of its download leaves everything as it was; then a whole one brings it all', async () => {
  await Sincronizador.sincronizar()
  const { controle, empresa: casa } = empresa.servidor
  const [conhecido] = await BaseDados.buscar('Cliente')
  await criaSemConexao(conhecido as Cliente)
  await BaseDados.regravar('Cliente', { ...conhecido, email: 'novo@cliente.exemplo', clienteSincronizado: false })
  // Both go on waiting.
  const recusaClientes = () => {
    controle.falha({ requisicao: 'POST cliente', efeito: 'recusa' })
    controle.falha({ requisicao: `POST cliente/${conhecido?.idBlv}`, efeito: 'recusa' })
  }

  /** In the office, the customer changed on the phone as well. */
  function mudaEmpresa(dias: number) {
    const muda = (entidade: string, chave: Registro, mudanca: Registro) => {
      const registro = casa.busca(entidade, chave) as Registro
      controle.grava({ entidade, registro: { ...registro, ...mudanca } })
    }
    controle.configura({ 'config.sistema.mobile.qtdDiasSemSincronizar': dias })
    muda('ConfiguradorMobileListagem', { nome: 'Produto' }, { quantidadeLinhasGrid: dias })
    muda('Cliente', { idCliente: conhecido?.idBlv as number }, { email: 'velho@cliente.exemplo' })
    muda('Produto', { idProduto: 1 }, { descricao: `Camisa ${dias}` })
    controle.exclui({ entidade: 'Produto', chave: { idProduto: dias } })
  }
  mudaEmpresa(8)
  recusaClientes()
  controle.esqueceRequisicoes()
  await Sincronizador.sincronizar()
  const requisicoes = controle.requisicoes().map(({ requisicao }) => requisicao)
  expect(requisicoes.at(-1)).toBe('POST sincronizacao/fim')

  mudaEmpresa(9)
  const antes = await retrato()
  const primeiroEnvio = requisicoes.findIndex((requisicao) => / cliente\//.test(requisicao))
  for (const [i, requisicao] of requisicoes.slice(0, primeiroEnvio).entries()) {
    if (DISPENSAVEIS.includes(requisicao)) continue
    controle.falha({ vez: i + 1, efeito: EFEITOS[i % EFEITOS.length] as 'recusa', status: 500 })
    await expect(Sincronizador.sincronizar(), requisicao).rejects.toMatchObject({ mensagem: expect.any(String) })
    expect(await retrato(), requisicao).toEqual(antes)
    expect(Loading.visivel).toBe(false)
  }

  recusaClientes()
  await Sincronizador.sincronizar()
  const depois = await retrato()
  expect(depois.dias).toBe('9')
  expect(JSON.parse(depois.listagem)).toMatchObject({ quantidadeLinhasGrid: 9 })
  expect(depois.datas).not.toEqual(antes.datas)
  expect((await descricoes())[0]?.Descricao).toBe('Camisa 9')
  expect(await conta('Produto')).toBe(28)
  // What waits on the phone has come through all of it.
  const semCarimbo = (linhas: string[] = []) =>
    linhas.map((linha) => ({ ...JSON.parse(linha), Data_Ultima_Alteracao: 0 }))
  expect(semCarimbo(depois.dados.Cliente)).toEqual(semCarimbo(antes.dados.Cliente))
  expect(dialogos.textos().slice(1)).toEqual(Array(2).fill(expect.stringContaining('Cliente: Cliente da estrada')))
})

async function criaSemConexao(modelo: Cliente) {
  const novo = ModelFactory.create('Cliente', { ...modelo, idCliente: undefined, idBlv: 0 })
  Object.assign(novo, { razaoSocial: 'Cliente da estrada', cnpjCpf: 11_222_333_000_181, clienteSincronizado: false })
  novo.setIdRepresentante(1)
  await emTransacao((conexao) => novo.gravar(conexao))
}

it('runs once, however often it is started meanwhile, and lets the phone sleep again at its end', async () => {
  let acesos = 0
  const devolve = trocaPorta(sistema, {
    mantemAceso() {
      acesos++
      return () => acesos--
    },
  })
  const corridas = [Sincronizador.sincronizar(), Sincronizador.sincronizar(), Sincronizador.sincronizarImagens()]
  expect([acesos, Loading.visivel]).toEqual([1, true])
  await Promise.all(corridas)
  expect([acesos, Loading.visivel]).toEqual([0, false])
  expect(dialogos.textos()).toEqual([SUCESSO])
  devolve()
})

it.each([
  ['Não', 'stays closed to this phone', 30, 'ana'],
  ['Sim', 'moves here and starts anew', undefined, undefined],
])('a login of another phone, answered "%s", %s without another word', async (resposta, _titulo, produtos, usuario) => {
  await Sincronizador.sincronizar()
  dialogos.recomeca(resposta)
  empresa.servidor.controle.registraDispositivo({ usuario: 'ana', hash: 'outrotelefone123' })
  empresa.servidor.controle.esqueceRequisicoes()
  await Sincronizador.sincronizar()
  expect(dialogos.abertos).toHaveLength(1)
  expect(Sessao.perfil?.usuario).toBe(usuario)
  expect(empresa.servidor.controle.requisicoes().map(({ requisicao }) => requisicao)).not.toContain(
    'GET dicionario/estrutura',
  )
  ConexaoConfiguracaoMobile.setConexaoPerfil({ contexto: 'lojamodelo', usuario: 'ana' })
  expect(await conta('Produto').catch(() => undefined)).toBe(produtos)
})

it('ends as a withdrawal when the user himself refuses the adjustment of the database', async () => {
  await Sincronizador.sincronizar()
  await BaseDados.execute("UPDATE Configuracoes SET Valor = '12' WHERE Chave = 'config.sistema.mobile.revisao'")
  dialogos.recomeca('Não')
  await expect(Sincronizador.sincronizar()).rejects.toBeInstanceOf(Desistencia)
  expect(Loading.visivel).toBe(false)
})
