import { respondeDialogos } from '@testes/ferramentas/dialogos'
import { iniciaEmpresa } from '@testes/ferramentas/empresa'
import { afterEach, beforeAll, beforeEach, describe, expect, it } from 'vitest'
import { Loading } from '@/base/mensagem/Loading'
import { navegacao } from '@/base/navegacao/navegacao'
import { AppCarregado } from '@/base/sessao/AppCarregado'
import { Sessao } from '@/base/sessao/Sessao'
import { BaseDados } from '@/dados/db/BaseDados'
import { ConexaoConfiguracaoMobile, ConexaoGenerica } from '@/dados/db/ConexaoConfiguracaoMobile'
import type { PerfilModel } from '@/dados/model/PerfilModel'
import { ControleTrocaDispositivo } from '@/empresa/perfil/ControleTrocaDispositivo'
import { Login } from '@/empresa/perfil/Login'
import { Perfil } from '@/empresa/perfil/Perfil'
import { PrimeiroAcessoVersao } from '@/empresa/perfil/PrimeiroAcessoVersao'
import { aparelho } from '@/plataforma/aparelho'
import { ficha } from '@/plataforma/ficha'
import { trocaPorta } from '@/plataforma/porta'
import { rede } from '@/plataforma/rede'
import { relogio } from '@/plataforma/relogio'
import { LoginController } from './LoginController'
import { PerfilDetalheController } from './PerfilDetalheController'
import { PerfilListagemController } from './PerfilListagemController'

const LOGIN = 'home-menu-lateral.login-login'
const INICIO = 'home-menu-lateral.home-menu-botoes'

let empresa: Awaited<ReturnType<typeof iniciaEmpresa>>
let dialogos: ReturnType<typeof respondeDialogos>

beforeAll(() => {
  navegacao.registra({ [LOGIN]: {}, [INICIO]: { raiz: true } })
  AppCarregado.avisa()
})
beforeEach(async () => {
  empresa = await iniciaEmpresa()
})
afterEach(async () => {
  dialogos?.desfaz()
  await empresa.fecha()
})

/** Types into the profile form and presses its button. */
async function preenche(campos: object, idPerfil?: number) {
  const tela = PerfilDetalheController({ idPerfil })
  await tela.aoCriar()
  Object.assign(tela.estado.perfil as object, campos)
  await tela.salvaPerfil()
  return tela
}
const gravados = () => Perfil.buscaRegistros()

describe('a new profile', () => {
  it('is verified by the server, opens, and opens again with the server switched off', async () => {
    dialogos = respondeDialogos('Sim')
    await preenche({ ...empresa.ana, contexto: 'LojaModelo' })
    expect(dialogos.textos()).toEqual(['Deseja salvar o perfil?'])
    expect(navegacao.atual?.estado).toBe(INICIO)
    expect(Sessao.perfil).toMatchObject({ contexto: 'lojamodelo', idRepresentante: expect.any(Number), tipoUsuario: 1 })
    expect(ConexaoConfiguracaoMobile.getNomeConexao()).toBe('kn_lojamodelo_ana.db')
    expect(Loading.visivel).toBe(false)
    expect(await ControleTrocaDispositivo.isTrocaDispositivo(Sessao.perfil as PerfilModel)).toBe(false)

    Login.logout()
    await empresa.servidor.fecha()
    const desliga = trocaPorta(rede, { conectada: () => false })
    const tela = LoginController()
    void tela.aoEntrar()
    await tela.login()
    expect(tela.estado.perfil?.nome).toBe('Ana')
    expect(navegacao.atual?.estado).toBe(INICIO)
    expect(Sessao.perfil?.senha).toBe('campo123')
    desliga()
  })

  it('leaves its password nowhere in the database file', async () => {
    dialogos = respondeDialogos('Sim')
    await preenche(empresa.ana)
    const conexao = BaseDados.criaConexao(ConexaoGenerica)
    const paginas = await BaseDados.execute<{ dados: string }>(
      'SELECT hex(data) AS dados FROM sqlite_dbpage',
      [],
      conexao,
    )
    const arquivo = Buffer.from(paginas.map(({ dados }) => dados).join(''), 'hex').toString('latin1')
    expect(arquivo).toContain('lojamodelo')
    expect(arquivo).not.toContain('campo123')
    expect(arquivo).not.toContain(btoa('campo123'))
  })

  it.each([
    [{ senha: 'errada' }, 'Usuário ou senha inválidos!'],
    [{ contexto: 'outra' }, 'Contexto não encontrado!'],
    [{ senha: '10€' }, expect.stringMatching(/^A senha contém um caractere/)],
  ])('is refused with %o', async (campos, texto) => {
    const antes = await gravados()
    dialogos = respondeDialogos('Sim')
    await preenche({ ...empresa.ana, ...campos })
    expect(dialogos.textos().at(-1)).toEqual(texto)
    expect(await gravados()).toEqual(antes)
    expect(Sessao.perfil).toBeUndefined()
  })

  it('stays closed, but stored, when the device check fails; its user gets no second one', async () => {
    empresa.servidor.controle.registraDispositivo({ usuario: 'ana', hash: 'curto' })
    dialogos = respondeDialogos('Sim', 'OK', 'Sim')
    const tela = await preenche(empresa.ana)
    expect(dialogos.textos()[1]).toBe('Não foi possível executar o login!')
    expect(Sessao.perfil).toBeUndefined()
    expect(Loading.visivel).toBe(false)

    await tela.salvaPerfil()
    expect(dialogos.textos().at(-1)).toBe('Perfil de usuário já existente!')
    expect((await gravados()).filter(({ usuario }) => usuario === 'ana')).toHaveLength(1)
  })
})

describe('a changed profile', () => {
  const dia = '2026-03-10T14:25:40'
  const datas = { dataUltimaSincronizacao: dia, dataUltimaSincronizacaoImagem: dia }

  it.each([
    ['keeps the dates of its synchronisations', 1, { nome: 'Ana Lima' }, datas],
    ['starts without them on the database of another user', 1, { usuario: 'rui' }, { tipoUsuario: 2 }],
    ['starts without them when its login has passed to another representative', 3, {}, { idRepresentante: 1 }],
  ])('%s', async (_titulo, idRepresentante, campos, esperado) => {
    const { idPerfil } = await Perfil.gravar({ ...empresa.ana, ...datas, idRepresentante })
    dialogos = respondeDialogos('Sim')
    await preenche(campos, idPerfil)
    const [registro] = await Perfil.buscaRegistros({ idPerfil })
    expect(registro).toMatchObject({ ...campos, ...esperado })
    for (const data of ['dataUltimaSincronizacao', 'dataUltimaSincronizacaoImagem'] as const) {
      expect(registro?.[data]).toBe(esperado === datas ? dia : undefined)
    }
  })

  it('asks before another login hides what was never sent, which is there again once changed back', async () => {
    const { idPerfil } = await Perfil.gravar({ ...empresa.ana, idRepresentante: 1 })
    const conexao = BaseDados.criaConexao('kn_lojamodelo_ana.db')
    await BaseDados.deleteDB('kn_lojamodelo_ana.db')
    await BaseDados.execute('CREATE TABLE Pedido (id_Pedido INTEGER, Posicao INT)', [], conexao)
    await BaseDados.execute('INSERT INTO Pedido VALUES (1, 1), (2, 2)', [], conexao)
    const usuarioGravado = async () => (await Perfil.buscaRegistros({ idPerfil }))[0]?.usuario

    dialogos = respondeDialogos('Não', 'Sim', 'Sim', 'Sim')
    const tela = await preenche({ usuario: 'bruno' }, idPerfil)
    expect(dialogos.textos()).toEqual([expect.stringMatching(/^O usuário ana \(lojamodelo\) .* aparelho: 1 pedido\./)])
    expect(await usuarioGravado()).toBe('ana')

    await tela.salvaPerfil()
    expect([await usuarioGravado(), navegacao.atual?.estado]).toEqual(['bruno', INICIO])
    await preenche({ usuario: 'ana' }, idPerfil)
    expect(dialogos.textos().slice(2)).toEqual(['Deseja salvar o perfil?'])
    expect(await BaseDados.execute('SELECT count(*) AS total FROM Pedido')).toEqual([{ total: 2 }])
  })

  it('is refused where it would share the database file of another user', async () => {
    await Perfil.gravar({ ...empresa.ana, contexto: 'loja', usuario: 'a_b', idRepresentante: 1 })
    const { idPerfil } = await Perfil.gravar({ ...empresa.ana, idRepresentante: 1 })
    dialogos = respondeDialogos('Sim')
    await preenche({ contexto: 'LOJA_A', usuario: 'b' }, idPerfil)
    expect(dialogos.textos().at(-1)).toBe('Perfil de usuário já existente!')
  })
})

it('the form goes to the development server for the reserved name, and nowhere offline', async () => {
  const religa = trocaPorta(rede, { conectada: () => false })
  dialogos = respondeDialogos('Sim')
  const { estado } = await preenche({ webServiceHost: empresa.servidor.host, nome: 'ZULM' })
  expect(estado.perfil?.url).toBe(`http://${empresa.servidor.host}/`)
  expect(dialogos.textos().at(-1)).toBe('É necessário estar Online para incluir um novo perfil!')
  expect(empresa.servidor.controle.requisicoes()).toEqual([])
  religa()
})

it('a stored profile that the reserved name takes to that server has its password typed again', async () => {
  const { idPerfil } = await Perfil.gravar({ ...empresa.ana, idRepresentante: 1, webServiceServidor: 1 })
  const { estado, aoCriar } = PerfilDetalheController({ idPerfil })
  await aoCriar()
  const perfil = estado.perfil as PerfilModel
  expect(perfil.senha).toBe('campo123')
  perfil.nome = 'Zulm'
  expect(perfil.senha).toBeUndefined()
})

describe('the profiles of the phone', () => {
  async function lista() {
    const tela = PerfilListagemController()
    tela.aoEntrar()
    await tela.lista.carrega()
    const nomes = () => tela.lista.visiveis.map(({ nome }) => nome)
    const abre = (nome: string) => tela.lista.visiveis.find((linha) => linha.nome === nome)?.perfil() as PerfilModel
    return { tela, nomes, abre }
  }
  beforeEach(async () => {
    for (const nome of ['Bia', 'Caio']) {
      await Perfil.gravar({ ...empresa.ana, nome, usuario: nome.toLowerCase(), idRepresentante: 1 })
    }
  })

  it('are searched by name, user and context, never by password', async () => {
    const { tela, nomes } = await lista()
    for (const [pesquisa, achados] of Object.entries({
      BIA: ['Bia'],
      aio: ['Caio'],
      modelo: ['Bia', 'Caio'],
      campo: [],
    })) {
      tela.lista.pesquisa = pesquisa
      await expect.poll(nomes).toEqual(achados)
    }
  })

  it('are switched off and deleted; the login screen offers the last one opened all the same', async () => {
    const { tela, nomes, abre } = await lista()
    dialogos = respondeDialogos()
    await tela.login(abre('Caio'))
    Login.logout()
    await tela.changeStatusPerfil(abre('Caio'))
    expect(nomes()).toEqual(['Bia'])
    tela.onChangeExibePerfisInativos()
    expect(nomes()).toEqual(['Bia', 'Caio'])

    const inicio = LoginController()
    await inicio.aoEntrar()
    await inicio.login()
    expect(dialogos.textos()).toEqual(['O perfil Caio selecionado está inativo!<br>Por favor, selecione outro.'])
    expect(Sessao.perfil).toBeUndefined()

    dialogos.recomeca('Sim')
    await tela.apagaPerfil(abre('Caio'))
    expect(nomes()).toEqual(['Bia'])
    await inicio.carregaPerfil()
    expect(inicio.estado.perfil?.nome).toBe('Bia')
  })
})

it('remembers the first opening with each version of the app and reports it', async () => {
  const { idPerfil } = await Perfil.gravar({ ...empresa.ana, idRepresentante: 1 })
  const portas = [trocaPorta(aparelho, { noTelefone: true, plataforma: 'android' })]
  async function abreCom(versao: string, dia: string) {
    const agora = () => new Date(`${dia}T08:00:00`)
    portas.push(trocaPorta(ficha, { versaoAplicativo: async () => versao }), trocaPorta(relogio, { agora }))
    await Login.login((await Perfil.buscaRegistros({ idPerfil }))[0] as object)
    const lido = async () => (await Perfil.buscaRegistros({ idPerfil }))[0]
    await expect.poll(async () => (await lido())?.primeiroAcessoVersao).toBe(versao)
    return (await lido())?.dataPrimeiroAcessoVersao
  }
  await abreCom('2.5.3', '2026-03-01')
  expect(await abreCom('2.5.3', '2026-03-02')).toEqual(new Date('2026-03-01T08:00:00'))
  expect(await abreCom('2.5.2', '2026-03-03')).toEqual(new Date('2026-03-03T08:00:00'))

  PrimeiroAcessoVersao.sincroniza(Sessao.perfil as PerfilModel)
  const relato = { requisicao: 'POST dispositivo/atualizacao', status: 200 }
  await expect.poll(empresa.servidor.controle.requisicoes).toContainEqual(expect.objectContaining(relato))
  for (const desfaz of portas.reverse()) desfaz()
})
