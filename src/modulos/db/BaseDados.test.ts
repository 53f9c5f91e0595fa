/*
 * Checks that a record saved through its model comes back from `BaseDados.buscar` with its date
 * and boolean as the same JavaScript values.
 */
import { expect, it } from 'vitest'
import { abreBanco } from '../../../testes/ferramentas/banco'
import { BaseDados } from './BaseDados'
import { ModelFactory } from './ModelFactory'

it('saves and reads back a record', async () => {
  await abreBanco([
    {
      nome: 'Visita',
      colunas: [
        { nome: 'id_Visita', tipo: 'INTEGER', pk: true, autoIncrement: true },
        { nome: 'Data_Inicial', tipo: 'DATE' },
        { nome: 'Ativo', tipo: 'TINYINT' },
      ],
    },
  ])
  const visita = ModelFactory.create<{ idVisita: number }>('Visita', { dataInicial: new Date(5), ativo: true })
  await visita.gravar()
  // No `idVisita` was given at creation, so the search relies on the save having put the generated
  // key, 1 for the first row, on `visita`.
  expect(await BaseDados.buscar('Visita', { idVisita: visita.idVisita })).toEqual([
    { idVisita: 1, dataInicial: new Date(5), ativo: true },
  ])
})
