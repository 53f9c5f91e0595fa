import { abreBanco } from '@testes/ferramentas/banco'
import { expect, it, vi } from 'vitest'
import { BaseDados } from './BaseDados'
import { doServidor } from './Entidades'
import { emTransacao } from './emTransacao'
import { gravaTodos } from './gravaTodos'

const CLIENTE = {
  nome: 'Cliente',
  colunas: [
    { nome: 'id_Cliente', tipo: 'INTEGER', pk: true, autoIncrement: true },
    { nome: 'Nome', tipo: 'VARCHAR(20)' },
    { nome: 'Data_Cadastro', tipo: 'DATE' },
  ],
}

it('replaces the records that have a number and gives the others theirs, after what was queued before', async () => {
  await abreBanco([CLIENTE])
  await BaseDados.gravar(doServidor('Cliente'), { nome: 'Ana' })
  const clientes = [{ nome: 'Bia' }, { idCliente: 1, nome: 'Ana Maria' }, { idCliente: 0, nome: 'Caio' }]
  await emTransacao(async (conexao) => {
    const antes = BaseDados.gravar(doServidor('Cliente'), { idCliente: 7, nome: 'Davi' }, conexao)
    await gravaTodos('Cliente', clientes, conexao)
    await antes
  })
  expect(await BaseDados.buscar('Cliente')).toMatchObject([
    { idCliente: 1, nome: 'Ana Maria' },
    { idCliente: 7, nome: 'Davi' },
    { idCliente: 8, nome: 'Bia' },
    { idCliente: 9, nome: 'Caio' },
  ])
  expect(clientes).toMatchObject([{ idCliente: 8 }, { idCliente: 1 }, { idCliente: 9 }])
})

it('names the record that stopped the others', async () => {
  await abreBanco([CLIENTE])
  const log = vi.spyOn(console, 'error').mockImplementation(() => {})
  const clientes = [{ nome: 'Ana' }, { nome: 'Bia', dataCadastro: '31/02/2026' }]
  await expect(emTransacao((conexao) => gravaTodos('Cliente', clientes, conexao))).rejects.toThrow('Data inválida')
  expect(JSON.stringify(log.mock.calls)).toContain('Bia')
  expect(await BaseDados.buscar('Cliente')).toEqual([])
  log.mockRestore()
})
