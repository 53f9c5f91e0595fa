import { expect, it } from 'vitest'
import { BaseDados } from './BaseDados'
import { BaseDadosEntidade } from './BaseDadosEntidade'
import { BaseDadosLocalStorage } from './BaseDadosLocalStorage'
import { ConexaoConfiguracao } from './ConexaoConfiguracao'
import { doServidor } from './Entidades'

it('keeps records without SQLite when that access mode was chosen', async () => {
  ConexaoConfiguracao.setModoAcessoLocalStorage()
  ConexaoConfiguracao.setNomeConexao('chaves.db')
  const nota = {
    nome: 'Nota',
    colunas: [
      { nome: 'id_Nota', tipo: 'INTEGER', pk: true },
      { nome: 'Data', tipo: 'DATE' },
    ],
  }
  BaseDadosEntidade.add(nota, BaseDados.getConexao())
  await BaseDadosLocalStorage.createTable(BaseDadosEntidade.create(nota))
  await expect(BaseDadosLocalStorage.createTable(BaseDadosEntidade.create(nota))).rejects.toThrow(
    'Entidade já existente!',
  )

  for (const texto of ['a', 'b', 'c'])
    await BaseDados.gravar(doServidor('Nota'), { texto, data: '2026-05-17T03:00:00.000Z' })
  await BaseDados.gravar(doServidor('Nota'), { idNota: 2, texto: 'novo' })
  await BaseDados.excluir(doServidor('Nota'), { idNota: 3 })

  expect(await BaseDados.buscarPrimeiro(doServidor('Nota'), { idNota: '1' })).toEqual({
    idNota: 1,
    texto: 'a',
    data: new Date('2026-05-17T03:00:00Z'),
  })
  expect(await BaseDados.buscar(doServidor('Nota'))).toMatchObject([{ texto: 'a' }, { texto: 'novo' }])
  expect(await BaseDados.buscar(doServidor('Nota'), { texto: 5 })).toEqual([])
  expect(() => BaseDados.isPossuiRegistro(doServidor('Nota'))).toThrow("Função 'isPossuiRegistro' não implementada")
})
