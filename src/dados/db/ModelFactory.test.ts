import { abreBanco } from '@testes/ferramentas/banco'
import { beforeEach, expect, it } from 'vitest'
import { AbstractModel } from './AbstractModel'
import { BaseDados } from './BaseDados'
import { MensagemValidacao } from './BaseDadosCampoValidador'
import { doServidor } from './Entidades'
import { ModelFactory, registraModelos } from './ModelFactory'

const passos: string[] = []
class VisitaModel extends AbstractModel {
  declare idVisita?: number
  declare nome?: string
  situacao = 1
  fotos: string[] = []

  override aoValidar() {
    passos.push('valida')
    if (!this.nome) throw MensagemValidacao.obrigatorio('nome')
  }
  override async antesGravar() {
    passos.push('antes')
    if (this.nome === 'falha') throw new Error('antes')
  }
  override async depoisGravar() {
    passos.push(`depois ${this.idVisita}`)
  }
}
registraModelos({ Visita: VisitaModel })

beforeEach(async () => {
  passos.length = 0
  await abreBanco([
    {
      nome: 'Visita',
      colunas: [
        { nome: 'id_Visita', tipo: 'INTEGER', pk: true, autoIncrement: true },
        { nome: 'id_Loja', tipo: 'INTEGER' },
        { nome: 'Nome', tipo: 'VARCHAR(60)' },
        { nome: 'Situacao', tipo: 'INTEGER' },
      ],
      foreignKey: [{ colunas: ['id_Loja'], reference: { tabela: 'Loja', colunas: ['id_Loja'] } }],
    },
    { nome: 'Loja', colunas: [{ nome: 'id_Loja', tipo: 'INTEGER', pk: true }] },
  ])
})

it.each([
  [undefined, 1],
  [{}, 1],
  // As a NULL column comes out of the database.
  [{ situacao: undefined }, 1],
  [{ situacao: null }, null],
  [{ situacao: 0 }, 0],
])('made from %o, the default 1 becomes %o', (dados, situacao) => {
  expect(ModelFactory.create(doServidor('Visita'), dados).situacao).toBe(situacao)
})

it('holds the columns and its own data, and nothing else when it is sent', () => {
  const modelo = ModelFactory.create(doServidor('Visita'), { idVisita: 1, nome: 'a', fotos: ['x'], outro: 1 })
  expect(JSON.parse(JSON.stringify(modelo))).toEqual({ idVisita: 1, nome: 'a', situacao: 1, fotos: [] })
  expect(Object.keys({ ...modelo }).sort()).toEqual(['fotos', 'idLoja', 'idVisita', 'nome', 'situacao'])
})

it.each([
  [{ nome: 'a' }, ['antes', 'valida', 'depois 1'], 'ok'],
  [{}, ['antes', 'valida'], 'Campo nome é obrigatório!'],
  [{ nome: 'falha' }, ['antes'], 'antes'],
  [{ nome: 'a', idLoja: 15 }, ['antes', 'valida'], 'Registro não encontrado! Entidade: Loja Chave: {"idLoja":15}'],
  [{ nome: 'a', idLoja: 0 }, ['antes', 'valida', 'depois 1'], 'ok'],
])('saving %o takes the steps %o and ends with: %s', async (dados, esperados, fim) => {
  const salva = ModelFactory.create(doServidor('Visita'), dados).gravar()
  expect(
    await salva.then(
      () => 'ok',
      (erro) => erro.message,
    ),
  ).toBe(fim)
  expect(passos).toEqual(esperados)
  expect(await BaseDados.buscar(doServidor('Visita'))).toHaveLength(fim === 'ok' ? 1 : 0)
})

it('a model made while integrity is off never checks', async () => {
  ModelFactory.validaIntegridadeNao()
  const modelo = ModelFactory.create(doServidor('Visita'), { idLoja: 15 })
  ModelFactory.validaIntegridadeSim()
  await modelo.gravar()
  await expect(ModelFactory.create(doServidor('Visita')).gravar()).rejects.toThrow('obrigatório')
})

it('loads by key, and says so when there is no such row', async () => {
  await BaseDados.gravar(doServidor('Visita'), { nome: 'a' })
  const modelo = ModelFactory.create(doServidor('Visita'), { nome: 'b' })
  await modelo.carregar({ idVisita: 1 })
  expect([modelo.nome, modelo.situacao, modelo.getPk()]).toEqual(['a', undefined, { idVisita: 1 }])
  await expect(modelo.carregar({ idVisita: 9 })).rejects.toThrow('Busca da entidade em processamento')
})
