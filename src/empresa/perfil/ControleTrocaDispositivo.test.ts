import { respondeDialogos } from '@testes/ferramentas/dialogos'
import { iniciaEmpresa } from '@testes/ferramentas/empresa'
import { afterAll, afterEach, beforeAll, beforeEach, describe, expect, it } from 'vitest'
import { navegacao } from '@/base/navegacao/navegacao'
import { Sessao } from '@/base/sessao/Sessao'
import { BaseDados } from '@/dados/db/BaseDados'
import { ConexaoConfiguracaoMobile } from '@/dados/db/ConexaoConfiguracaoMobile'
import type { PerfilModel } from '@/dados/model/PerfilModel'
import { TipoPerfilUsuario } from '@/dados/model/perfis'
import { Dispositivo } from '@/empresa/integracao/Dispositivo'
import { aparelho } from '@/plataforma/aparelho'
import { ficha } from '@/plataforma/ficha'
import { trocaPorta } from '@/plataforma/porta'
import { rede } from '@/plataforma/rede'
import { ControleTrocaDispositivo } from './ControleTrocaDispositivo'
import { Perfil } from './Perfil'

const OUTRO = '0123456789abcdef'
const BASE = 'kn_lojamodelo_ana.db'

let empresa: Awaited<ReturnType<typeof iniciaEmpresa>>
let perfil: PerfilModel
let dialogos: ReturnType<typeof respondeDialogos>

beforeAll(async () => {
  navegacao.registra({ 'home-menu-lateral.login-login': {} })
  empresa = await iniciaEmpresa()
  const dataUltimaSincronizacao = new Date('2026-03-01T10:00:00')
  perfil = await Perfil.gravar({ ...empresa.ana, idRepresentante: 1, dataUltimaSincronizacao })
})
afterAll(() => empresa.fecha())

beforeEach(async () => {
  empresa.servidor.controle.semFalhas()
  empresa.servidor.controle.registraDispositivo({ usuario: 'ana', hash: OUTRO })
  await BaseDados.deleteDB(BASE)
  const conexao = BaseDados.criaConexao(BASE)
  await BaseDados.execute('CREATE TABLE Pedido (id_Pedido INTEGER, Posicao INT)', [], conexao)
  await BaseDados.execute('INSERT INTO Pedido VALUES (1, 1), (2, 2), (3, 3)', [], conexao)
  await BaseDados.execute(
    // The letter case is the company's.
    'CREATE TABLE Cliente (ID_CLIENTE INTEGER, ID_BLV INT, CLIENTE_SINCRONIZADO TINYINT)',
    [],
    conexao,
  )
  await BaseDados.execute('INSERT INTO Cliente VALUES (1, 10, 1), (2, NULL, 0), (3, 11, 0)', [], conexao)
  const [registro] = await Perfil.buscaRegistros({ idPerfil: perfil.idPerfil })
  Sessao.define(Perfil.cria(registro))
})
afterEach(() => dialogos?.desfaz())

const logado = () => Sessao.perfil as PerfilModel
const tabelas = () => BaseDados.execute('SELECT name FROM sqlite_master', [], BaseDados.criaConexao(BASE))
const dataGravada = async () => (await Perfil.buscaRegistros({ usuario: 'ana' }))[0]?.dataUltimaSincronizacao

describe('when another device synchronised this login last', () => {
  it('"Não" changes nothing, and the question names what was never sent from here', async () => {
    dialogos = respondeDialogos('Não')
    expect(await ControleTrocaDispositivo.isTrocaDispositivo(logado())).toBe(true)
    expect(await ControleTrocaDispositivo.confirmaAcessoUsuario(logado())).toBe(false)

    expect(dialogos.textos()[0]).toMatch(/serão perdidos: 2 pedidos, 1 cliente novo e 1 cliente alterado\.$/)
    expect(await tabelas()).toHaveLength(2)
    expect(await dataGravada()).toBeDefined()
    expect(await ControleTrocaDispositivo.isTrocaDispositivo(logado())).toBe(true)
  })

  it('closes the profile when its data are gone and the server refuses this phone', async () => {
    dialogos = respondeDialogos('Sim')
    empresa.servidor.controle.falha({ requisicao: 'POST dispositivo/hash', efeito: 'recusa', status: 500 })
    await expect(ControleTrocaDispositivo.confirmaAcessoUsuario(logado())).rejects.toMatchObject({ status: 500 })
    expect(Sessao.perfil).toBeUndefined()
    expect(ConexaoConfiguracaoMobile.isConexaoGenerica()).toBe(true)
  })

  it('"Sim" deletes what is here, forgets the last synchronisation and registers this phone', async () => {
    dialogos = respondeDialogos('Sim')
    expect(await ControleTrocaDispositivo.confirmaAcessoUsuario(logado())).toBe(true)
    expect(await tabelas()).toEqual([])
    expect(await dataGravada()).toBeUndefined()
    expect(await ControleTrocaDispositivo.isTrocaDispositivo(logado())).toBe(false)
  })
})

it.each([
  ['', undefined],
  ['0123456789abcd', true],
  ['0123456789abcdef0123456789abcdef', true],
  ['0123456789abc', 'Não foi possível executar o login!'],
  ['0123456789 abcdef', 'Não foi possível executar o login!'],
])('judges the registered id "%s": %s', async (hash, esperado) => {
  empresa.servidor.controle.registraDispositivo({ usuario: 'ana', hash })
  const resposta = await ControleTrocaDispositivo.isTrocaDispositivo(logado()).catch(({ mensagem }) => mensagem)
  expect(resposta).toBe(esperado)
})

it('asks nothing offline, for the demonstration, or while this phone has no valid id of its own', async () => {
  const { controle } = empresa.servidor
  controle.esqueceRequisicoes()
  const religa = trocaPorta(rede, { conectada: () => false })
  expect(await ControleTrocaDispositivo.isTrocaDispositivo(logado())).toBe(false)
  religa()
  const demonstracao = Perfil.cria({ ...empresa.ana, tipo: TipoPerfilUsuario.DEMONSTRACAO })
  expect(await ControleTrocaDispositivo.isTrocaDispositivo(demonstracao)).toBe(false)

  trocaPorta(aparelho, { noTelefone: true, plataforma: 'android' })
  trocaPorta(ficha, { aparelho: () => Promise.reject(new Error('recusado')) })
  await Dispositivo.carregaDados()
  expect(await ControleTrocaDispositivo.isTrocaDispositivo(logado())).toBe(false)
  expect(controle.requisicoes()).toEqual([])
})
